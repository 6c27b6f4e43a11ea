#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Base of views that are busy now and then, such as while a picture is on its way.
class WorkingBehaviour : public Behaviour {
public:
    /// Tells on changes whether it is busy now.
    Event<WorkingBehaviour*, bool> StateChanged;

    bool IsWorking() const { return _isWorking; }
    void SetIsWorking(bool working) {
        if (std::exchange(_isWorking, working) != working) StateChanged(this, working);
    }

private:
    bool _isWorking = false;
};

}  // namespace Framework::UI
