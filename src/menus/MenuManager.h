#pragma once

#include "framework/managers/MenuManagerBase.h"
#include "framework/sound/SoundManager.h"
#include "lighting/EnvironmentManager.h"
#include "menus/MenuCharacterBase.h"
#include "menus/MenuCollectLater.h"
#include "menus/MenuMain.h"
#include "menus/MenuManagerData.h"
#include "menus/MenuPrivacyPolicy.h"
#include "menus/MenuReset.h"

namespace Framework::Custom {

/// Shows around each room the menus that it asks for, dresses them, and plays the music of the main menu.
class MenuManager : public MenuManagerBase {
public:
    Ref<MenuManagerData> menuManagerData;
    /// Of small movements that several menus share.
    AnimationCurve defaultAnimationWoble;

    // None where the game scene lacks them.
    MenuMain* GetMenuMain() const { return _menuMain.Get(); }
    MenuReset* GetMenuReset() const { return _menuReset.Get(); }
    MenuCharacterBase* GetMenuCharacter() const { return _menuCharacter.Get(); }
    WIRED void OpenGiftBook();
    /// For whatever is about to take the view along. The drawer has moved that down; closing slowly, it would show what
    /// is below the room, or bring the view back.
    static void PutDrawerAway();

    WIRED void PlayMainMusic(float delay) override;
    WIRED void StopMainMusic() override;

    void ChangeMenuToPreset(MenuPreset preset) override;
    WIRED void ChangeToDisabled() override;
    WIRED void ChangeToGamePlay() override;
    WIRED void ChangeToOptionsOnly() override;
    WIRED void ChangeToResetOnly() override;

    void SaveAndHideAll() override;
    void SaveMenusState() override;
    void LoadMenusStates() override;
    /// The group of buttons in the lower right corner.
    WIRED void SetActiveBottomRightButtons(bool active);

    void ShowPhoneNotification() override;
    void HidePhoneNotification() override;
    void EnablePhoneButton() override { SetPhoneButton(true); }
    void DisablePhoneButton() override { SetPhoneButton(false); }

    void HandleAwake(ManagerRunner& runner) override;
    void HandleStart(ManagerRunner& runner) override;

private:
    void FindMenus();
    void RoomLoaded(Room* room);
    void Focus();
    void DaytimeChanged(bool);
    void WeatherChanged(EnvironmentManager::WeatherState state, bool);
    void SetPhoneButton(bool enabled);
    /// Shows or hides a menu where there is one.
    static void SetShown(BaseMenuItem* menu, bool shown);

    Ref<RoomManager> _roomManager;
    Ref<SaveManager> _saveManager;
    Ref<SoundManager> _soundManager;
    Ref<MenuMain> _menuMain;
    Ref<MenuReset> _menuReset;
    Ref<MenuPrivacyPolicy> _menuPrivacyPolicy;
    Ref<MenuCollectLater> _menuCollectLater;
    Ref<MenuCharacterBase> _menuCharacter;
    Ref<GiftMenuBase> _menuGift;
    Ref<AudioController> _mainMusicController;
    bool _wasResetShown = false;
    static inline bool _isGameStart = true;  // the jingle comes once, however often the game starts anew
};

}  // namespace Framework::Custom
