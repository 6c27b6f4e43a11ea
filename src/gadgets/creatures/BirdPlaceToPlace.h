#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/math/AnimationCurve.h"
#include "framework/core/ComeToRest.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/sound/AudioController.h"
#include "touch/Clickable.h"

namespace Framework::Actions {
class ActionTransform;
class DataHolderBool;
}  // namespace Framework::Actions

namespace Framework::Custom {

/// A bird that sits on a perch. Touched, it flies to another one. Several may share their perches: each of these then
/// has a `DataHolderBool`, which says that somebody sits there or is on the way.
class BirdPlaceToPlace final : public Behaviour, public IComeToRest {
public:
    std::vector<Ref<Transform>> places;
    /// The bird. It hangs below its perch, and below this object while it flies.
    Ref<Clickable> clickable;
    /// Of the height. The way to the side is steady.
    AnimationCurve curve;
    Ref<AudioClip> birdSound;
    /// Whoever comes into the room sees it fly.
    bool startOnAwake = true;
    bool multipleBirds = false;
    FrameworkEvent onFlyingStarted, onFlyingEnd;

    /// Stays where it is if there is no free perch.
    WIRED void FlyToNewPlace();

    void OnCreate() override;
    void OnStart() override;
    /// It has landed.
    void ComeToRest() override;

private:
    void Clickable_onPointerDown() { FlyToNewPlace(); }
    /// -1 where there is none.
    int GenerateRandomIndex(int lastIndex) const;
    void HandleComplete();
    void FindPerch();
    bool IsOnItsWayTo(const Transform& perch) const { return _isFlying && places[_lastIndex] == &perch; }
    static Actions::DataHolderBool* GetFlag(const Ref<Transform>& perch);
    static void SetTaken(const Ref<Transform>& perch, bool isTaken);

    int _lastIndex = -1;  // where it sits or flies
    bool _isFlying = false;
    Ref<AudioController> _birdSoundAC;
    Ref<Actions::ActionTransform> _actionTransform;  // flaps its wings
};

}  // namespace Framework::Custom
