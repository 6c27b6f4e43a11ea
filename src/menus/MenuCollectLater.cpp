#include "menus/MenuCollectLater.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "framework/sound/SoundManager.h"
#include "menus/MenuManager.h"

namespace Framework::Custom {

void MenuCollectLater::OnStart() {
    _groundY = GetTransform().GetLocalPosition().y;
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
    CancelCalls(&MenuCollectLater::Jump);
    CallRepeatedly(&MenuCollectLater::Jump, pause, pause);
}

void MenuCollectLater::Hide() {
    CancelCalls(&MenuCollectLater::Jump);
    Rest();
    BaseMenuItem::Hide();
}

void MenuCollectLater::Rest() {
    KillTweens(GetTransform());
    GetTransform().SetLocalScale({1, 1, 1});
    GetTransform().SetLocalY(_groundY);
}

void MenuCollectLater::Jump() {
    TweenScale(GetTransform(), Vector3(MINIMUM_SCALE_VALUE, MAXIMUM_SCALE_VALUE, 1), JUMP_TWEEN_DURATION)
        .SetLoops(2, LoopMode::BackAndForth);
    TweenLocalY(GetTransform(), _groundY + JUMP_TWEEN_MAX_Y, JUMP_TWEEN_DURATION).SetLoops(2, LoopMode::BackAndForth);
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
    if (SoundManager* sounds = FindManager<SoundManager>()) sounds->Play(giftPointerUpSound.Get());
    if (auto* gifts = FindManager<DailyGiftManagerBase>()) gifts->ShowCurrentDayGiftWindow();
    Hide();
}

}  // namespace Framework::Custom
