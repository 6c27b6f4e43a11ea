#include "menus/MenuCollectLater.h"

#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/tween/TransformTweens.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "framework/sound/SoundManager.h"
#include "menus/MenuManager.h"

namespace Framework::Custom {

void MenuCollectLater::OnStart() {
    _ground = GetTransform().GetLocalPosition();
    if (auto* gifts = FindManager<DailyGiftManagerBase>()) {
        gifts->OnCollectLater.Add(this, &MenuCollectLater::Show);
        gifts->OnCollected.Add(this, &MenuCollectLater::Collected);
        gifts->OnCollectTry.Add(this, &MenuCollectLater::Collected);
    }
    if (auto* runner = ManagerRunner::FindManagerRunner()) runner->OnUnfocus.Add(this, &MenuCollectLater::Rest);
    if (auto* menus = FindManager<MenuManager>())
        if (auto* drawer = menus->GetMenuCharacter()) {
            drawer->OnOpened.Add(this, &MenuCollectLater::DrawerOpened);
            drawer->OnClosed.Add(this, &MenuCollectLater::DrawerClosed);
        }
    Hide();
}

void MenuCollectLater::Show() {
    BaseMenuItem::Show();
    WasShown = true;
    Rest();
    const float pause = World::Get().random.Between(JUMP_TWEEN_MIN_DELAY, JUMP_TWEEN_MAX_DELAY);
    CallAnew(&MenuCollectLater::Jump, pause, pause);
}

void MenuCollectLater::FlyFrom(Vector2 pixel) {
    const Camera* camera = Camera::GetMain();
    if (!camera) return;
    const Vector3 start = camera->ScreenToWorldPoint(pixel);
    Transform& transform = GetTransform();
    transform.SetPosition({start.x, start.y, transform.GetPosition().z});
    transform.SetLocalScale({FLIGHT_SCALE, FLIGHT_SCALE, 1});
    TweenLocalPosition(transform, _ground, FLIGHT_DURATION).SetEase(Ease::QuadInOut);
    TweenScale(transform, Vector3(1, 1, 1), FLIGHT_DURATION).SetEase(Ease::BackIn);
}

void MenuCollectLater::Hide() {
    CancelCalls(&MenuCollectLater::Jump);
    Rest();
    BaseMenuItem::Hide();
}

void MenuCollectLater::Rest() {
    KillTweens(GetTransform());
    GetTransform().SetLocalScale({1, 1, 1});
    GetTransform().SetLocalPosition(_ground);
}

void MenuCollectLater::Jump() {
    TweenScale(GetTransform(), Vector3(MINIMUM_SCALE_VALUE, MAXIMUM_SCALE_VALUE, 1), JUMP_TWEEN_DURATION)
        .SetLoops(2, LoopMode::BackAndForth);
    TweenLocalY(GetTransform(), _ground.y + JUMP_TWEEN_MAX_Y, JUMP_TWEEN_DURATION).SetLoops(2, LoopMode::BackAndForth);
}

void MenuCollectLater::Collected() {
    WasShown = false;
    Hide();
}

void MenuCollectLater::DrawerOpened(int32_t) {
    if (!GetGameObject().IsActiveSelf()) return;
    Hide();
    _hiddenByMenuCharacter = true;
}

void MenuCollectLater::DrawerClosed(int32_t) {
    if (std::exchange(_hiddenByMenuCharacter, false) && WasShown) Show();
}

void MenuCollectLater::OnPointerDown(const PointerEvent&) {
    Rest();
    GetTransform().SetLocalScale({MINIMUM_SCALE_VALUE, MINIMUM_SCALE_VALUE, 1});
}

void MenuCollectLater::OnPointerUp(const PointerEvent&) {
    PlayEverywhere(giftPointerUpSound);
    if (auto* gifts = FindManager<DailyGiftManagerBase>()) gifts->ShowCurrentDayGiftWindow();
    Hide();
}

}  // namespace Framework::Custom
