#pragma once

#include "pets/DefaultPet.h"

namespace Framework::Custom {

/// Never hisses by itself: only when it is tapped.
class PetSnake : public DefaultPet {
protected:
    void CreateSpecificBehaviours() override { HasAnimator(); }
};

}  // namespace Framework::Custom
