#include "phone/screens/GoToStoreScreen.h"

#include "framework/sound/SoundManager.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"

namespace Framework::Custom {

void GoToStoreScreen::Show(int32_t gameId, const std::string& taskId) {
    PhoneScreen::Show(taskId);
    if (unlockText) unlockText->SetEnabled(false);
    if (okText) okText->SetEnabled(true);
    StartRoutine(LoadIcon(gameId));
    if (!button) return;
    button->OnClick.Clear();
    button->OnClick.Add(this, &GoToStoreScreen::GoToStoreButton_OnClick);
}

Routine GoToStoreScreen::LoadIcon(int32_t gameId) {
    if (!_iconLoader) _iconLoader = std::make_unique<App::AppIconLoader>(FindManager<AppManager>());
    const Task<Sprite*> icon = _iconLoader->LoadIconAsync(gameId);
    while (!icon.IsDone()) co_await NextFrame{};
    if (gameIcon && icon.GetResult()) gameIcon->sprite = icon.GetResult();
}

void GoToStoreScreen::GoToStoreButton_OnClick() {
    PlaySoundAt(*this, audioClip);
    if (!phoneUI) return;
    if (phoneSystemManager && phoneSystemManager->GetCurrentlyStartedTask())
        phoneUI->ShowCustomScreen(ScreenType::InstalledGames);
    else
        phoneUI->ShowDefaultScreen();
}

}  // namespace Framework::Custom
