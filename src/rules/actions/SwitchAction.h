#pragma once

#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"

namespace Framework::Actions {

/// What both tell, in code first and then to designers.
class SwitchAction : public ActionBase {
public:
    Event<> ExecuteStart, ExecuteEnd, RevertStart, RevertEnd, ToggleStart, ToggleEnd;
    FrameworkEvent OnExecuteStart, OnExecuteEnd, OnRevertStart, OnRevertEnd, OnToggleStart, OnToggleEnd;

    WIRED virtual void Toggle() = 0;

protected:
    static void Tell(const Event<>& event, const FrameworkEvent& wired) {
        event();
        wired.Invoke();
    }
};

}  // namespace Framework::Actions
