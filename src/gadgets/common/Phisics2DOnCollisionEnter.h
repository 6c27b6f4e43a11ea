#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/core/ComeToRest.h"
#include "framework/events/FrameworkEvent.h"
#include "parts/ParticleSystemEntity.h"
#include "touch/IKeepThings.h"
#include "touch/InputData.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Throws up what lands on it: a trampoline. What is wider than it slips off. Something that jumps on and on is heard less
/// and less, until a finger takes it.
class Phisics2DOnCollisionEnter : public Behaviour, public IComeToRest, public IKeepThings {
public:
    enum class PhysicActionType { AddForce = 0, AddVelocity = 1 };

    PhysicActionType physicActionType = PhysicActionType::AddForce;
    Vector2 forceValue;
    /// So long after the push a thing comes to rest again where it lands.
    float timeToResetKinematicWhenDown = 0.1f;
    /// It must also land with its whole width on it.
    bool insideCollider = false;
    // What slips off may leave its parent, and be drawn at this place in the order then.
    bool setNullParentWhenFalling = false;
    int32_t draggableSortingOrderWhenFalling = 0;
    Ref<ParticleSystemEntity> psOnCollision;
    Ref<AudioClip> sound;
    /// Takes in the pets that land well.
    Ref<Socket> socketForReceive;
    FrameworkEvent OnExecuteForce;
    FrameworkEventTransform OnExecuteForceTarget;

    void OnCollisionEnter(const Collision2D& collision) override;
    void ComeToRest() override { ResetKinematicWhenDown(); }
    /// What is above it jumps until somebody takes it.
    bool IsKeeping(const Draggable& thing) const override;

private:
    bool Fits(const Draggable& thing) const;
    void PlaySound(Draggable& thing);
    void HandleTaken(DownInputData data);
    Routine Push(Ref<Draggable> thing);
    Routine Drop(Ref<Draggable> thing);
    Routine Receive(Ref<GameObject> pet);
    void ResetKinematicWhenDown();

    /// What was pushed a moment ago and doesn't rest yet where it lands.
    std::vector<Ref<Draggable>> _pushed;
    /// How often each thing has landed since a finger had it.
    std::vector<std::pair<Ref<Draggable>, int>> _landings;
};

}  // namespace Framework::Custom
