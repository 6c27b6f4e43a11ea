/*
 * Sends the figure in the goal to the x it is given at a random speed, until it arrives, gets
 * another x or is taken out.
 */
#include "minigames/Karrow21_FootBallGatekeeper.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void Karrow21_FootBallGatekeeper::OnStart() {
    if (gateKeeperSocket) gateKeeperSocket->onRemovedHandlerBase.Add(this, &Karrow21_FootBallGatekeeper::KeeperRemoved);
}

void Karrow21_FootBallGatekeeper::DefendGate(float x) {
    if (!gateKeeperSocket || !gateKeeperSocket->GetCount()) return;
    // The last run may not be over yet, and two tweens would pull at the same x.
    _run.Kill();
    _run = TweenX(gateKeeperSocket->ElementAt(0)->GetTransform(), x, 0)
               .SetSpeed(World::Get().random.Between(keeperRangeSpeed.x, keeperRangeSpeed.y));
}

}  // namespace Framework::Custom
