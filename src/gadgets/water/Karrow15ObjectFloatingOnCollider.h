#pragma once

#include "engine/math/AnimationCurve.h"
#include "engine/tween/Tween.h"
#include "touch/Draggable.h"

namespace Framework::Core {
class PlacementCollider;
}

namespace Framework::Custom {

class Karrow15FishHandler;

/// Water that carries whatever falls onto it: the thing dips in, comes up and bobs until somebody takes it. Things
/// float with a quarter of their height under water, people up to their hips, and pets stand still.
///
/// It needs a solid edge on the waterline, where the object's own point lies, and a `PlacementCollider`. What floats is
/// its child. Things that a scene puts there float from the start.
class Karrow15ObjectFloatingOnCollider : public Behaviour {
public:
    /// A floating thing, with the settings that it was let into the water with.
    struct RECORD DraggableTween {
        Ref<Draggable> draggable;
        /// Where it was when it last came into the water.
        float collisionYOffset = 0;
        AnimationCurve animationCurve;
        float fallYClamp = 0;
        /// How fast it fell: that deepens the dip.
        float velocityValue = 0;
        /// Where it rests, and the lower end of its bobbing.
        float colliderQuarterValue = 0, colliderHalfValue = 0;
        float floatingSpeed = 0, fallSpeed = 0;
        Ref<Karrow15ObjectFloatingOnCollider> objectFloating;
        UNSAVED Tween tween;
    };
    /// A thing that rolls on land: its `kinematicWhenDown` is on while it floats, and off again afterwards.
    struct RECORD SaveKinematicWhenDown {
        Ref<Draggable> draggable;
        Ref<Karrow15ObjectFloatingOnCollider> objectFloating;
    };

    /// Fish don't float: it sends them back to the others.
    Ref<Karrow15FishHandler> fishHandler;
    /// One stroke of the bobbing, from the resting line (0) to the lower end (1) and back.
    AnimationCurve animationCurve;
    /// What never floats.
    std::vector<Ref<KeyTag>> exceptionKeyTags;
    // Units a second: of the dip, and of the bobbing.
    float fallSpeed = 0;
    float floatingSpeed = 0;
    /// No dip is deeper.
    float fallYClamp = 0;
    /// How far people bob.
    float characterFloatingSubstractionValue = 0.4f;
    Ref<AudioClip> characterInWaterSound, itemInWaterSound;
    Ref<PlacementCollider> placementCollider;
    std::vector<SaveKinematicWhenDown> savedKinematicWhenDown;
    std::vector<DraggableTween> draggablesTween;
    /// With a `Karrow15CheckDraggableVelocity`, just above the water: what falls faster dips deeper.
    Ref<Collider2D> velocityCollider;

    bool CheckIfException(const Draggable& thing) const;

    void OnStart() override;
    void OnCollisionEnter(const Collision2D& collision) override;
    void OnChildrenChanged() override;

private:
    DraggableTween* Find(const IInput* thing);
    bool IsInWater(const Draggable& thing) const;
    DraggableTween& AddFloating(Draggable& thing);
    /// Where it rests and how far it bobs, by its height, or by that of a person's hips.
    void FindLines(DraggableTween& floating) const;
    void MakeRest(Draggable& thing);
    void Calm(Draggable& thing);
    void KeepPetsStanding();
    void Listen(Draggable& thing);

    void Dip(DraggableTween& floating);
    void Rise(DraggableTween& floating);
    void Bob(DraggableTween& floating);
    void Move(DraggableTween& floating, float end, float speed,
              void (Karrow15ObjectFloatingOnCollider::*next)(DraggableTween&));
    void PlaySound(const Draggable& thing) const;

    void Touched(DownInputData data);
    void LetGo(UpInputData data);
    /// Forgets whatever has left the water.
    void LetLeave();
    void RestartFloating();

    bool _hasStarted = false;
};

}  // namespace Framework::Custom
