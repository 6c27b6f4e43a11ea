#pragma once

#include "engine/core/Component.h"
#include "touch/InputData.h"

namespace Framework::Custom {

/// Follows the finger between two corners and stays where it is let go: a magnet on the fridge.
class Magnets : public Behaviour {
public:
    Ref<Transform> min, max;

    void OnStart() override;

private:
    void HandleHold(HoldInputData data);
};

}  // namespace Framework::Custom
