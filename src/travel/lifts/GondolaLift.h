#pragma once

#include "engine/tween/Tween.h"
#include "framework/sound/AudioController.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "touch/Clickable.h"
#include "touch/IKeepThings.h"

namespace Framework::Core {
class ManagerRunner;
}
namespace Framework::Core::Managers {
class AppManager;
class RoomManager;
class SaveManager;
}  // namespace Framework::Core::Managers
namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::Custom {

/// The front cabin of a cable car. It glides away into the distance, followed by the view, and takes whoever sits in it
/// to a room at the other end: one of this app, or of its sibling in the mountains.
class GondolaLift final : public Behaviour, public IKeepThings {
public:
    /// The app that has the room at the other end.
    static constexpr int32_t TARWICK_GAME_ID = 2012;

    /// How it rises and gets smaller, and how the view follows.
    AnimationCurve frontCabinMovementCurve;
    Vector2 frontCabineEndLocalPosition;
    float animationDuration = 10;
    float cabinEndScaleValue = 0.3f;
    std::string goToRoomName;
    /// In front of everything while it is on its way.
    Ref<Clickable> blockerClickable;
    Ref<Actions::ActionGameObjectAnimator> doorAnimator;
    Ref<AudioClip> workingSoundAudioClip;
    FrameworkEvent OnReset;

    WIRED void StartMovingFrontCabin();
    WIRED void OpenCabin();
    /// Back to its station at once.
    WIRED void ResetCabin();

    bool IsKeeping(const Draggable& thing) const override;

    void OnStart() override;

private:
    void HandleTweenComplete();
    /// The child has stayed here after all.
    void StayHere();
    void LetRidersOut();
    void RoomManager_OnRoomBeforeSave(Rooms::Room* room);
    void SetBlocking(bool isBlocking);

    Ref<ManagerRunner> _managerRunner;
    Ref<RoomManager> _roomManager;
    Ref<SaveManager> _saveManager;
    Ref<AppManager> _appManager;
    Ref<AudioController> _workingAudioController;
    bool _doNotDiscardCharacters = false;
    bool _isRiding = false;
    Tween _cameraTween;
    float _heightBefore = 0;  // of the view
};

}  // namespace Framework::Custom
