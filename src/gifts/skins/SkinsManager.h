#pragma once

#include <memory>
#include <optional>

#include "gifts/DailyGiftManager.h"
#include "gifts/DailyGiftUnbox.h"
#include "gifts/skins/DailyGiftSkinUnboxAnimationHandler.h"
#include "gifts/skins/SkinController.h"
#include "gifts/skins/SkinsManagerData.h"
#include "gifts/skins/SkinsNotificationsHandler.h"
#include "gifts/skins/SkinsUnboxAnimationHandler.h"
#include "online/analytics/AnalyticsEventPipe.h"
#include "online/games/AppInfo.h"

namespace Framework::Custom {

class Skin;

/// Knows the looks of furniture: which there are, which ones a thing has got, which one it shows and which are new. It
/// has the button that shows the brushes, opens the strip in which the child chooses, and unwraps gifts and parcels that
/// are a look.
///
/// Things are known by their names. What they have is kept in the common save, so all apps of the group agree; while
/// `enableDailyGifts` is off nothing of it is read or changed.
class SkinsManager : public ManagerBase {
public:
    static constexpr char PREFS_SEPARATOR = ',';

    Ref<SkinsManagerData> data;
    /// A template of the strip.
    Ref<SkinController> skinController;
    /// The sibling apps whose looks a truck may bring.
    Ref<App::AppInfo> appInfoData;
    // Templates of what opens over the screen: for gifts, for looks from sibling apps, for bought ones.
    Ref<DailyGiftUnbox> dailyGiftUnbox, truckSkinUnbox, boughtSkinsUnbox;

    Event<SkinTag*> OnSkinSelected;
    /// The strip is open; it was closed, or was to be closed without being open.
    Event<> OnControllerEnabled, OnControllerDisabled;

    int32_t GetOrder() const override { return ManagerOrder::SKINS_MANAGER; }

    // What the thing of that name has. Looks are only ever added, and nothing is written that is so already. -----------
    std::vector<std::string> GetOwnedSkinTags(const std::string& name) const;
    /// Which of them it shows.
    int32_t GetSkinSelectedIndex(const std::string& name) const;
    void SaveSkin(const std::string& name, const std::vector<Ref<SkinTag>>& tags, int32_t selectedIndex);
    void SaveSkinSelectedIndex(const std::string& name, int32_t selectedIndex);

    // Looks that are new to the child, and rooms that have some. ------------------------------------------------------
    void AddAndSaveLastReceivedSkin(const SkinTag& tag);
    void SaveLastReceivedSkins();
    void SaveLastReceivedRoom(const std::string& roomName);
    /// One for another room than this; the badge jumps.
    void SaveDirectSkin(const SkinTag& tag, const Room& room);
    bool RoomHasSkins(const Room& room) const;
    /// The button appears, and its badge jumps.
    void ActivateAndAnimateNewSkinNotification() { _notifications.ActivateAndAnimateNewSkinNotification(); }

    // The brushes beside all furniture of the room. They stay hidden where there is nothing to choose. ----------------
    void SetOnSceneSkinButtonsState(bool active);
    WIRED void ToggleSkinButtons() { SetOnSceneSkinButtonsState(!_isShowingSkinIcons); }

    /// Takes the child to where the looks of a parcel belong, and unwraps them there.
    void GoToRoomAndCollectSkins(const SkinTruckBoxInfo& parcel);

    // The strip: one at a time. ---------------------------------------------------------------------------------------
    void ShowController(Skin& skin, float x, float y, const std::vector<Ref<SkinTag>>& tags);
    void HideController();

    void HandleStart(ManagerRunner& runner) override;
    void HandleReloadGame() override;

private:
    bool GiftManager_ShouldGiveGift();
    void GiftManager_OnCollectTry();
    bool Unwrap(DailyGiftBase& gift);
    void RoomLeft();
    void RoomLoaded(Room* room);
    void ButtonPressed();
    void BringBrushIntoView();
    void SkinSelected(SkinTag* tag);
    bool IsRecording() const { return _saveManager && _dailyGiftManager && _dailyGiftManager->enableDailyGifts; }

    Ref<DailyGiftManager> _dailyGiftManager;
    Ref<RoomManager> _roomManager;
    Ref<SaveManager> _saveManager;
    Ref<SkinController> _currentSkinControllerInstance;
    Ref<Skin> _skinItem;
    std::vector<std::string> _lastReceivedSkinTags;
    SkinsNotificationsHandler _notifications;
    std::unique_ptr<DailyGiftSkinUnboxAnimationHandler> _giftUnboxing;
    std::unique_ptr<SkinsUnboxAnimationHandler> _parcelUnboxing;
    std::optional<Services::AnalyticsEventPipe> _analyticsEventPipe;
    bool _isShowingSkinIcons = false;
};

}  // namespace Framework::Custom
