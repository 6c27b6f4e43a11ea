#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// The arrow, its first child, that circles while the reset button is held.
class MenuResetButton : public Behaviour {
public:
    /// Seconds of a whole turn.
    UNSAVED float duration = 1;

    void BeginPress();
    /// The arrow springs back.
    void EndPress();

private:
    Transform* GetArrow() const;
};

}  // namespace Framework::Custom
