#include "phone/screens/GoToStoreScreen.h"

#include "framework/sound/SoundManager.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"

namespace Framework::Custom {

void GoToStoreScreen::Show(int32_t gameId, const std::string& taskId) {
    PhoneScreen::Show(taskId);
    if (unlockText) unlockText->SetEnabled(false);
    if (okText) okText->SetEnabled(true);
    if (!_iconLoader) _iconLoader = std::make_unique<App::AppIconLoader>(FindManager<AppManager>());
    App::ShowIcon(gameIcon, _iconLoader->LoadIconAsync(gameId));
    if (!button) return;
    button->OnClick.Clear();
    button->OnClick.Add(this, &GoToStoreScreen::GoToStoreButton_OnClick);
}

void GoToStoreScreen::GoToStoreButton_OnClick() {
    PlayEverywhere(audioClip);
    if (!phoneUI) return;
    if (phoneSystemManager && phoneSystemManager->GetCurrentlyStartedTask())
        phoneUI->ShowCustomScreen(ScreenType::InstalledGames);
    else
        phoneUI->ShowDefaultScreen();
}

}  // namespace Framework::Custom
