#include "menus/MenuManager.h"

#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "framework/managers/PhoneSystemManagerBase.h"
#include "framework/sound/SoundManagerData.h"
#include "rooms/MainCameraController.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

constexpr float kPaleButton = 0.5f;

namespace {
template <class T>
T* FindMenu() {
    return FindComponent<T>([](const T&) { return true; });
}
}  // namespace

void MenuManager::HandleAwake(ManagerRunner& runner) {
    MenuManagerBase::HandleAwake(runner);
    runner.FillManager(_saveManager);
    runner.FillManager(_soundManager);
    if (auto* environment = runner.GetManager<EnvironmentManager>()) {
        environment->onDaytimeChanging.Add(this, &MenuManager::DaytimeChanged);
        environment->OnWeatherChanged.Add(this, &MenuManager::WeatherChanged);
    }
    if (runner.FillManager(_roomManager)) {
        _roomManager->OnBeforeRoomLoaded.Add(this, [this](Room*) { ChangeMenuToPreset(MenuPreset::Disabled); });
        _roomManager->OnRoomLoaded.Add(this, &MenuManager::RoomLoaded);
    }
    runner.OnFocus.Add(this, &MenuManager::Focus);
}

void MenuManager::HandleStart(ManagerRunner& runner) {
    MenuManagerBase::HandleStart(runner);
    FindMenus();
    if (_roomManager) {
        auto& camera = _roomManager->GetGameCameraController();
        camera.OnCameraTweenStarted.Add(this, &MenuManager::ChangeToDisabled);
        camera.OnCameraTweenEnded.Add(this, &MenuManager::ChangeToGamePlay);
    }
    // The drawer closes with the fan, and brings the view back to where it was: not while that goes to the gift.
    if (auto* gifts = FindManager<DailyGiftManagerBase>())
        gifts->OnWindowShow.Add(this, [this] {
            if (_menuMain) _menuMain->Close(0, true, true);
        });
    if (!_soundManager || !_soundManager->soundManagerData) return;
    if (std::exchange(_isGameStart, false)) {
        AudioController* jingle = PlayEverywhere(_soundManager->soundManagerData->gameStartSound);
        if (!jingle) {
            Debug::LogWarning(GetType().fullName + " no game start sound defined!");
            return;
        }
        jingle->DestroyWhenFinished = true;
    }
    PlayMainMusic(0);
}

void MenuManager::FindMenus() {
    _menuMain = FindMenu<MenuMain>();
    _menuReset = FindMenu<MenuReset>();
    _menuPrivacyPolicy = FindMenu<MenuPrivacyPolicy>();
    _menuCollectLater = FindMenu<MenuCollectLater>();
    _menuCharacter = FindMenu<MenuCharacterBase>();
    if (_menuReset) _menuReset->OnResetEnd.Add(this, &MenuManager::StopMainMusic);
    if (!menuManagerData) {
        Debug::LogError("<color=red>No <b>MenuManager</b> Data was given to the Menu Manager!</color>");
        return;
    }
    if (_menuMain) {
        _menuMain->Init(*this);
        menuManagerData->SetupMainMenu(*_menuMain);
        _menuMain->Hide();
        _menuGift = menuManagerData->SetupGiftMenu(*_menuMain);
    } else {
        Debug::LogError("<color=red>No <b>MenuMain</b> found on the Scene for the MenuManager!</color>");
    }
    if (!_menuReset) Debug::LogError("<color=red>No <b>MenuReset</b> found on the Scene for the MenuManager!</color>");
    if (_menuCharacter) {
        _menuCharacter->favOnSprite = menuManagerData->favOnSprite;
        _menuCharacter->favOffSprite = menuManagerData->favOffSprite;
        _menuCharacter->Init(*this);
    }
}

// Which menus there are -----------------------------------------------------------------------------------------------

void MenuManager::ChangeMenuToPreset(MenuPreset preset) {
    switch (preset) {
        case MenuPreset::GamePlay:
            return ChangeToGamePlay();
        case MenuPreset::ResetOnly:
            return ChangeToResetOnly();
        case MenuPreset::OptionsOnly:
            return ChangeToOptionsOnly();
        case MenuPreset::Disabled:
            return ChangeToDisabled();
    }
    Debug::LogWarning(GetType().fullName + " " + std::to_string(static_cast<int>(preset)) + " not defined!");
}

void MenuManager::SetShown(BaseMenuItem* menu, bool shown) {
    if (!menu) return;
    if (shown)
        menu->Show();
    else
        menu->Hide();
}

void MenuManager::ChangeToDisabled() {
    SetShown(_menuReset.Get(), false);
    SetShown(_menuPrivacyPolicy.Get(), false);
    SetShown(_menuCollectLater.Get(), false);
    if (!_menuMain) return;
    _menuMain->Close(0, true, true);
    _menuMain->Hide();
}

void MenuManager::ChangeToGamePlay() {
    SetShown(_menuReset.Get(), false);
    SetShown(_menuPrivacyPolicy.Get(), false);
    if (_menuCollectLater && _menuCollectLater->WasShown) _menuCollectLater->Show();
    if (!_menuMain) return;
    _menuMain->Show();
    _menuMain->Enable();
    if (_menuMain->IsOpen()) _menuMain->Open();  // an open fan closes
}

void MenuManager::ChangeToOptionsOnly() {
    SetShown(_menuReset.Get(), false);
    SetShown(_menuPrivacyPolicy.Get(), false);
    SetShown(_menuCollectLater.Get(), false);
    if (!_menuMain) return;
    _menuMain->Show();
    _menuMain->Disable();
}

void MenuManager::ChangeToResetOnly() {
    SetShown(_menuReset.Get(), true);
    SetShown(_menuPrivacyPolicy.Get(), true);
    SetShown(_menuCollectLater.Get(), false);
    if (_menuCharacter) _menuCharacter->HideInstant(true);
    if (!_menuMain) return;
    _menuMain->Enable();
    _menuMain->Close(0, true, true);
    _menuMain->Hide();
}

void MenuManager::SaveAndHideAll() {
    SaveMenusState();
    SetShown(_menuReset.Get(), false);
    SetShown(_menuPrivacyPolicy.Get(), false);
    SetShown(_menuCollectLater.Get(), false);
}

void MenuManager::SaveMenusState() { _wasResetShown = _menuReset && _menuReset->GetGameObject().IsActiveSelf(); }

void MenuManager::LoadMenusStates() {
    if (_menuReset) _menuReset->GetGameObject().SetActive(_wasResetShown);
}

void MenuManager::SetActiveBottomRightButtons(bool active) {
    if (_menuCollectLater) _menuCollectLater->GetTransform().GetParent()->GetGameObject().SetActive(active);
}

// What happens in the town --------------------------------------------------------------------------------------------

void MenuManager::RoomLoaded(Room* room) {
    const auto* phone = FindManager<PhoneSystemManagerBase>();
    if (room->RoomType == Room::RoomTypes::MainMenu) {
        PlayMainMusic(0);
    } else {
        if (_mainMusicController && _mainMusicController->IsPlaying()) {
            _mainMusicController->DestroyWhenFinished = true;
            _mainMusicController->FadeOut(1);
        }
        if (phone && room->RoomType == Room::RoomTypes::Entrance &&
            _saveManager->uniqueJson.showMainMenuPhoneNotification) {
            const auto& tasks = phone->GetNotificationTaskIds();
            const auto& called = _saveManager->commonJson.phoneTaskVehiclesCalled;
            const bool isAllKnown = std::all_of(tasks.begin(), tasks.end(), [&](const std::string& task) {
                return std::find(called.begin(), called.end(), task) != called.end();
            });
            if (!isAllKnown) ShowPhoneNotification();
        }
    }
    // Something that was called waits for the street. Whoever looks after the phone enables it again.
    if (!_saveManager->uniqueJson.queuedTaskId.empty()) DisablePhoneButton();
    ChangeMenuToPreset(room->menuPreset);
}

void MenuManager::Focus() {
    if (const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr)
        ChangeMenuToPreset(room->menuPreset);
}

void MenuManager::DaytimeChanged(bool) {
    const auto* environment = FindManager<EnvironmentManager>();
    if (_menuMain && menuManagerData)
        _menuMain->SetPicture(MenuMain::Item::DayNight, environment->IsDaytime() ? menuManagerData->darkSprite.Get()
                                                                                 : menuManagerData->lightSprite.Get());
}

void MenuManager::WeatherChanged(EnvironmentManager::WeatherState state, bool) {
    const size_t index = static_cast<size_t>(state);
    if (_menuMain && menuManagerData && index < menuManagerData->weatherSprites.size())
        _menuMain->SetPicture(MenuMain::Item::Weather, menuManagerData->weatherSprites[index].Get());
}

void MenuManager::PutDrawerAway() {
    const auto* menus = FindManager<MenuManager>();
    if (menus && menus->_menuCharacter) menus->_menuCharacter->HideInstant(true);
}

void MenuManager::OpenGiftBook() {
    if (_menuGift) _menuGift->OpenBook(false);
}

// Music ---------------------------------------------------------------------------------------------------------------

void MenuManager::PlayMainMusic(float delay) {
    if (_mainMusicController && _mainMusicController->IsPlaying() && !_mainMusicController->DestroyWhenFinished) return;
    if (!_soundManager || !_soundManager->soundManagerData) return;
    _mainMusicController = _soundManager->Play(_soundManager->soundManagerData->gameMainMusic.Get(), 1, delay, true);
    if (_mainMusicController) _mainMusicController->DestroyWhenFinished = false;
}

void MenuManager::StopMainMusic() {
    if (!_mainMusicController) return;
    _mainMusicController->Stop();
    Object::Destroy(&_mainMusicController->GetGameObject());
    _mainMusicController = nullptr;
}

// The phone -----------------------------------------------------------------------------------------------------------

void MenuManager::ShowPhoneNotification() {
    _menuMain->SetPicture(MenuMain::Item::Phone, menuManagerData->phoneSystemNotificationSprite.Get());
}

void MenuManager::HidePhoneNotification() {
    _menuMain->SetPicture(MenuMain::Item::Phone, menuManagerData->phoneSystemSprite.Get());
    _saveManager->uniqueJson.showMainMenuPhoneNotification = false;
}

void MenuManager::SetPhoneButton(bool enabled) {
    ContextMenuUIButton* button = _menuMain ? _menuMain->GetButton(MenuMain::Item::Phone) : nullptr;
    if (!button) return;
    if (auto* image = button->GetComponent<Image>()) image->color.a = enabled ? 1 : kPaleButton;
    if (button->button) button->button->SetEnabled(enabled);
}

}  // namespace Framework::Custom
