#pragma once

#include "framework/managers/ManagerBase.h"
#include "framework/managers/MenuPreset.h"

namespace Framework::Core::Managers {

/// The menus around a room, as other managers know them.
class MenuManagerBase : public ManagerBase {
public:
    int32_t GetOrder() const override { return ManagerOrder::MENU_MANAGER; }

    virtual void PlayMainMusic(float delay) = 0;
    virtual void StopMainMusic() = 0;

    virtual void ChangeMenuToPreset(MenuPreset preset) = 0;
    virtual void ChangeToDisabled() = 0;
    virtual void ChangeToGamePlay() = 0;
    virtual void ChangeToOptionsOnly() = 0;
    virtual void ChangeToResetOnly() = 0;

    virtual void SaveAndHideAll() = 0;
    virtual void SaveMenusState() = 0;
    virtual void LoadMenusStates() = 0;

    virtual void ShowPhoneNotification() = 0;
    virtual void HidePhoneNotification() = 0;
    virtual void EnablePhoneButton() = 0;
    virtual void DisablePhoneButton() = 0;
};

}  // namespace Framework::Core::Managers
