#pragma once

#include "app/services/Handles.h"
#include "engine/core/Component.h"
#include "rooms/Room.h"

namespace Framework::Custom {

class MenuCharacterBase;
class PhoneUI;

/// Keeps a banner over the rooms, except while something is on the screen that wants to be seen alone.
class BannerAdHandler : public Behaviour {
public:
    /// Without banners.
    std::vector<Ref<Room>> _ignoreRooms;
    /// Whoever holds one of its handles hides the banner.
    Ref<Services::ScriptableHandle> _hideHandle;

    bool CanShow() const { return !_hideHandle || !_hideHandle->GetCounter().GetRefCount(); }
    [[nodiscard]] Services::RefCounter::Handle GetHideCounterHandle() { return _hideHandle->GetHandle(); }
    void Recheck();

    void OnStart() override;
    void OnDestroy() override;

private:
    void LoadingScreenShown();
    void LoadingScreenHidden();
    void DrawerClosed();
    /// Hides the banner, or no longer does, for what this component knows of itself.
    void Refresh();
    bool ShouldHide() const;

    Ref<RoomManager> _roomManager;
    Ref<PhoneUI> _phone;
    Ref<MenuCharacterBase> _drawer;
    std::optional<Services::RefCounter::Handle> _hold;
    bool _loadingScreenVisible = false;
};

}  // namespace Framework::Custom
