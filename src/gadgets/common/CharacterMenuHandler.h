#pragma once

#include "characters/CharacterController.h"

namespace Framework::Custom {

/// Lets designers say who is offered in the character drawer.
class CharacterMenuHandler : public Behaviour {
public:
    WIRED void ShowCharacterInMenu(CharacterController* character, bool show) {
        if (character) character->showInMenu = show;
    }
};

}  // namespace Framework::Custom
