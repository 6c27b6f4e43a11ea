#include "parts/movers/SwimmingFish.h"

namespace Framework::Custom {

void SwimmingFish::OnStart() {
    if (!smoothMovement) return;
    smoothMovement->OnMovementEnded.Add(this, &SwimmingFish::StartSwimming);
    if (swimOnStart) StartSwimming();
}

void SwimmingFish::StartSwimming() {
    if (smoothMovement) smoothMovement->StartMovement();
}

void SwimmingFish::StopSwimming() {
    if (smoothMovement) smoothMovement->StopMovement();
}

}  // namespace Framework::Custom
