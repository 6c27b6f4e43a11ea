#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/core/ComeToRest.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/sound/AudioController.h"
#include "touch/DraggableBase.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Lets something on wheels roll on when it is put down on the floor or lands there: a skateboard, a toy car. It rolls
/// the way it was carried last, until it comes to the end of the floor or somebody takes it.
class DraggableSlideOnCollider : public Behaviour, public IComeToRest {
public:
    Ref<AudioClip> slidingSound;
    std::vector<Ref<Transform>> wheels;
    /// Units in a thirtieth of a second.
    float speed = 0.05f;
    /// Its front, which has to stay on the floor.
    Ref<Transform> detection;
    /// The size of its picture when it looks to the left.
    Vector3 mainScale{1, 1, 1};
    FrameworkEvent SlideStarted, SlideStopped;
    Event<> OnSlideStarted, OnSlideStopped;

    bool IsSliding() const { return isSliding; }
    bool IsGoingLeft() const { return goingLeft; }
    WIRED void StartSlide();
    WIRED void StopSlide();
    void ToggleSound(bool turnOn);
    /// Looks the way it is carried.
    virtual void FlipX();
    /// Looks to the left again.
    virtual void ResetScale();

    void OnStart() override;
    void OnDestroy() override;
    void OnTriggerEnter(Collider2D& other) override;
    void OnTriggerExit(Collider2D& other) override;
    void ComeToRest() override { StopSlide(); }

protected:
    /// Its pictures, which look to either side.
    Transform* GetSpritesTransform() const { return _spritesTransform.Get(); }

private:
    void HandleDown();
    void HandleDrag();
    void HandlePlaced(PlacementCollider* placement);
    void HandleFell(const Collision2D& collision, DraggableBase*);
    Routine Slide();
    bool IsOnSurface() const;
    /// Between which places it can roll.
    Vector2 GetEnds() const;
    /// It may have stopped behind a bus.
    void ComeOut();

    SAVED bool isSliding = false;
    SAVED bool goingLeft = false;
    Ref<Draggable> _draggable;
    Ref<Transform> _spritesTransform;
    Ref<AudioController> _audioController;
    /// The area, or the edge, that it rolls on.
    Ref<Collider2D> _surface;
    Vector2 _previousPosition;
    RoutineHandle _slide;
    bool _isUnderEffector = false;
};

}  // namespace Framework::Custom
