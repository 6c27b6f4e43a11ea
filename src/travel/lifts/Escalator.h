#pragma once

#include "engine/content/Guid.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Moving stairs. Who is put at their foot waits for the next step and rides up on it.
class Escalator final : public Behaviour {
public:
    /// At the foot. It is closed while somebody waits there.
    Ref<Socket> mainSocket;
    /// One step: a `Socket` with an `ActionTransform` that carries it up.
    Ref<GameObject> socketToSpawn;
    /// Holds the steps that are on their way.
    Ref<Transform> socketsParent;
    /// Where a step begins, in the world.
    Vector2 spawnPosition;
    /// Has the animator of the stairs. Whenever that comes back to its first state, a step leaves.
    GuidReference animatorReference;

    void OnStart() override;

private:
    void OnReceivedInMainSocket() { SetOpen(false); }
    void OnRemovedInMainSocket() { SetOpen(true); }
    void AnimatorOnAnimationChange(Actions::ActionBaseAnimator* sender, int index);
    GameObject& SpawnNewSocket();
    void ListenTo(Socket& step);
    void M_transform_OnExecuteEnd(Socket& step);
    void SetOpen(bool isOpen);

    Ref<Actions::ActionBaseAnimator> _animator;
};

}  // namespace Framework::Custom
