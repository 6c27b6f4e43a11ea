/*
 * Switches menus and input around the opening and closing of a book. DisableInputs starts the
 * opening and SetupBook completes it; CloseBook ends it in the normal way, and ComeToRest cuts it
 * short at any stage when the daily gift window appears. _isOpening marks the time in between,
 * when input is still locked.
 */
#include "travel/BubbleRoomHelper.h"

#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "framework/input/InputManager.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "framework/managers/MenuManagerBase.h"

namespace Framework::Custom {

void BubbleRoomHelper::OnStart() {
    if (auto* gifts = FindManager<DailyGiftManagerBase>()) gifts->OnWindowShow.Add(this, &BubbleRoomHelper::ComeToRest);
}

void BubbleRoomHelper::DisableInputs() {
    if (auto* inputs = FindManager<InputManager>()) inputs->ToggleInputs(false, true);
    _isOpening = true;
}

void BubbleRoomHelper::SetupBook() {
    if (auto* menus = FindManager<MenuManagerBase>()) menus->ChangeToDisabled();
    CenterBook();
    if (auto* inputs = FindManager<InputManager>()) inputs->ToggleInputs(true, true);
    _isOpening = false;
}

void BubbleRoomHelper::CenterBook() {
    const Camera* camera = Camera::GetMain();
    if (!camera || !bigBook) return;
    // Half the view is rounded down to a whole pixel, 1125 giving 562, and the near clip plane
    // supplies the depth.
    const Rect view = camera->GetPixelRect();
    bigBook->SetPosition(
        camera->ScreenToWorldPoint({std::floor(view.width / 2), std::floor(view.height / 2), camera->nearClipPlane}));
}

void BubbleRoomHelper::OnUpdate() {
    if (Input::Get().IsBackHeld()) CloseBook();
}

void BubbleRoomHelper::CloseBook() {
    if (!IsOpen()) return;
    if (smallBook) smallBook->Revert();
    bigBook->GetGameObject().SetActive(false);
    ResetBook();
}

void BubbleRoomHelper::ComeToRest() {
    // Read before the book is deactivated below, since that may change what IsOpen() answers. A
    // book still on its way counts too, because its input lock has to be lifted.
    const bool wasOpen = IsOpen() || _isOpening;
    if (smallBook) {
        smallBook->ResetAnimation(true);
        // Otherwise it would open by itself at the next visit.
        smallBook->lastCommand = Actions::ActionBaseAnimator::LastCommand::None;
    }
    if (bigBook) bigBook->GetGameObject().SetActive(false);
    if (wasOpen) ResetBook();
}

void BubbleRoomHelper::ResetBook() {
    if (auto* menus = FindManager<MenuManagerBase>()) menus->ChangeToGamePlay();
    // Input is handed back only if the opening was interrupted. After SetupBook the flag is
    // already clear, so a lock set by something else stays untouched.
    if (!std::exchange(_isOpening, false)) return;
    if (auto* inputs = FindManager<InputManager>()) inputs->ToggleInputs(true, true);
}

}  // namespace Framework::Custom
