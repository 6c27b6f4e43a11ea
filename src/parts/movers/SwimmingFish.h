#pragma once

#include "parts/movers/SmoothTransformMovement.h"

namespace Framework::Custom {

/// Roams without end: where one road is over, the next one begins.
class SwimmingFish : public Behaviour {
public:
    Ref<SmoothTransformMovement> smoothMovement;
    bool swimOnStart = true;

    WIRED void StartSwimming();
    WIRED void StopSwimming();

    void OnStart() override;
};

}  // namespace Framework::Custom
