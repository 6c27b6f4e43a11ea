#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/math/AnimationCurve.h"
#include "engine/tween/Ease.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::Custom {

/// One move of a helicopter, and how loud its engine is on the way.
struct RECORD MoveAnimation {
    int32_t sortingOrder = 0;
    /// The identifier of a layer.
    int32_t sortingLayer = 0;
    Vector2 StartPosition, EndPosition;
    float MovementTime = 0;
    Ease TransformEase = Ease::Linear;
    /// Before it moves. It grows or shrinks at once.
    float StartMoveDelay = 0;
    Vector2 StartScale{1, 1}, EndScale{1, 1};
    float ScaleTime = 0;
    Ease ScaleEase = Ease::Linear;
    /// Over the share of the time: 0 to 1.
    AnimationCurve soundCurve;
};

/// A small helicopter that takes off, flies one move after another, and lands when it is told to. Whoever comes into the
/// room finds it where it takes off.
class SimpleHelicopterControl final : public Behaviour {
public:
    enum class FlyghtStates { NONE = 0, TAKEOFF = 1, LAND = 2, FLYGHTS = 3 };

    Ref<Transform> helicopter;
    Ref<AudioSource> helicopterAudioSource;
    MoveAnimation takeOffAnimation, landAnimation;
    /// Any of them comes next.
    std::vector<MoveAnimation> flyAnimations;
    FrameworkEvent onEngineStart, onEngineStop, onTakeOff, onLand, onReset;

    // Both wait for the end of the present move.
    WIRED void TakeOff();
    WIRED void Land();
    WIRED void TurnOnEngine();
    WIRED void TurnOffEngine();

    void OnStart() override;

private:
    void ExecuteAnimation();
    void DoAnimation(const MoveAnimation& move);
    void SetSorting(const MoveAnimation& move);
    void ExecuteNextanimation();
    Routine UpdateVolumeOverTime(float seconds, AnimationCurve curve, float delay);
    void RoomManager_OnRoomLoaded(Rooms::Room*);

    bool _isAnimationOn = false;
    Ref<SortingGroup> _sortingGroup;
    FlyghtStates _flyghtStates = FlyghtStates::NONE;     // what is asked for
    FlyghtStates _lastFlyghtState = FlyghtStates::NONE;  // what the present move is for
    RoutineHandle _volume;
};

}  // namespace Framework::Custom
