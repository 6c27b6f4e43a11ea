#pragma once

#include "engine/graphics/Camera.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "framework/input/InputManager.h"

namespace Framework::Custom {

class PhoneMiniGameUI;

/// The way from the phone's screen into a game, and back. The phone turns and grows until the game fills the view, which
/// a camera of its own shows; the room with all its menus is gone for as long. The games hang below this component, far
/// from all rooms.
class PhoneMiniGameAnimation : public Behaviour {
public:
    static constexpr int32_t CONST_CULLING_MASK_NOTHING = 0, CONST_CULLING_MASK_EVERYTHING = -1;

    /// The game is seen; the phone lies over the room again.
    Event<> OnOpeningAnimationEnded, OnClosingAnimationEnded;

    // How large the phone is, as it lies over the room and when its screen fills the view.
    float originalPhoneCanvasUniformScale = 0.45333f, scaledPhoneCanvasUniformScale = 1.5f;
    /// Stands for the phone on the way.
    Ref<Transform> canvasTransform;
    Ref<Camera> miniGameCamera;
    /// What lies over all games.
    Ref<PhoneMiniGameUI> phoneMiniGameUI;

    void StartOpening();
    void StartClosing();
    /// At once, and without the phone: the room is about to be saved or left.
    void ForceCloseMiniGame(const std::string& taskId);

    void OnStart() override;
    void OnDestroy() override;

private:
    void SwitchToGameCamera();
    void SwitchToMainCamera();
    void ShowPhone(bool isShown);
    void HideRoomMenus();
    void GiveBackRoom();
    void FinishOpening();
    void FinishClosing();

    Ref<InputManager> _inputManager;
    Ref<Canvas> _uiCanvas;  // that the phone lies on
    Ref<Camera> _mainCamera;
    Tween _sequence;
    bool _isRoomHidden = false;
};

}  // namespace Framework::Custom
