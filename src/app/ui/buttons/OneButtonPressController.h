#pragma once

#include "app/ui/buttons/ButtonBase.h"

namespace Framework::UI {

/// Lets only one of its buttons be tapped at a time.
class OneButtonPressController : public Behaviour {
public:
    std::vector<Ref<ButtonBase>> buttons;

    void OnStart() override;

private:
    void CancelOthers(ButtonBase* pressed);

    bool _isPressed = false;
};

}  // namespace Framework::UI
