#pragma once

#include "engine/graphics/Camera.h"
#include "framework/core/ComeToRest.h"
#include "parts/modules/ModuleCameraMovement.h"
#include "rooms/Room.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Lets the child look at a second part of the room, usually the floor above. A button that shows only at the right
/// place takes the view there, and another one takes it back.
class RoomVerticalSlider : public Behaviour, public IComeToRest {
public:
    /// On which side of the trigger the way up is.
    enum class Position { Left = 0, Center = 1, Right = 2 };

    bool ignoreRoomLimits = true;
    /// Up there fingers don't pan the room.
    bool disableSlideOnToggle = true;
    // Where the view goes; 0 leaves that direction alone.
    float gotoX = 0, goToY = 0;
    float originalX = 0, originalY = 0;
    Position position = Position::Left;
    float xTrigger = 0;
    // Each with a `Clickable` and a picture.
    Ref<GameObject> upButton, downButton;

    // Kept for saves; they have no effect.
    float tweenDuration = 0, fadeDuration = 0, centerTriggerOffset = 0;

    bool IsUp() const { return _isUp; }
    void ToggleCamera(float duration);
    bool CheckCameraPosition(float x) const;
    void Fade(const Ref<GameObject>& button, bool fadeIn);

    void OnCreate() override;
    void OnDestroy() override;
    /// The view is down again.
    void ComeToRest() override;

private:
    void HandleCameraMoved(float x);
    void HandleRoomLoaded(Room*);
    void HandleTap(DownInputData);
    void EndFading();
    void HandleArrived();
    /// The view is down again, by whomever.
    void NoteThatItIsDown();
    void SetSwipeLock(bool isLocked);

    Ref<RoomManager> _roomManager;
    Ref<Room> _roomToChangeValue;
    Ref<Camera> _gameCamera;
    std::optional<ModuleCameraMovement> _movementModule;
    bool _originalDisableSlideValue = false;
    bool _fading = false;
    bool _isUp = false;
};

}  // namespace Framework::Custom
