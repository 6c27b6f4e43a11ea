#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/GameObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflection/Flag.h"
#include "engine/reflection/StoredMap.h"
#include "framework/core/Tags.h"
#include "rooms/saving/SharingInfo.h"

// What the JSON saves hold. The apps of a group read and write the same files, so names, order and meaning stay as they
// are.

namespace Framework::Core {

/// A room that the next app to come to the front is to open. Without a name there is no request.
struct RECORD AppNavGoToRoomInfo {
    std::string roomName;
    float startLocation = 0;
};

struct RECORD DailyGiftInfo {
    std::string bundleId;
    int32_t currentIndex = 0;
    int32_t giftTimer = 0;
};

struct RECORD SkinBoughtInfo {
    std::string skinTag;
    std::string goToRoom;
    std::string bundleId;
};

struct RECORD SkinStateInfo {
    std::string key;
    std::vector<std::string> skinTags;
    int32_t _selectedIndex = 0;

    bool HasTag(const std::string& tag) const {
        return std::find(skinTags.begin(), skinTags.end(), tag) != skinTags.end();
    }
};

struct RECORD FlatLightRoomAmbientInfo {
    std::string roomName;
    float roomAmbient = 0;
};

struct RECORD UnlockedDraggableStatus {
    std::string bundleId;
    std::string keyTag;
    bool delivered = false;
};

struct RECORD ShareableVehicleTaskInfo {
    std::string taskId;
    std::string bundleId;
};

/// The screens of the toy phone.
enum class ScreenType {
    None = 0,
    Apps = 1,
    Contacts = 2,
    Mixed = 3,
    Home = 4,
    InstalledGames = 5,
    Tooltips = 6,
    Pizza = 7,
    GoToStore = 8,
};

struct RECORD ShareableVehicleTaskInfoJSON {
    std::string taskId;
    std::string bundleId;
    ScreenType gotoScreenType = ScreenType::None;
    bool showIntermediaryScreen = false;
};

/// When the child chooses the app that a task is for.
enum class IntermediaryScreenMode { AfterSceneUI = 0, AfterSelected = 1, None = 2 };

/// A task that this app gives to the phones of all apps, as designers describe it.
struct RECORD PhoneTaskInfo {
    /// A vehicle or a game, with a `ShareableTask`.
    Ref<GameObject> Prefab;
    Ref<Sprite> Icon;
    /// Stands above the choice of apps while the task is on its way; may be none.
    Ref<Sprite> BannerIcon;
    /// The template's name in small letters.
    std::string taskId;
    /// What a tap on its button leads to.
    ScreenType gotoScreenType = ScreenType::None;
    /// Where its button is; none has none.
    ScreenType screenType = ScreenType::None;
    /// The app that it belongs to; 0 is any.
    int32_t targetGameId = 0;
    /// No other app's phone has it.
    bool limitToTargetGame = false;
    /// The tap starts nothing yet.
    bool showIntermediaryScreen = true;
    IntermediaryScreenMode Navigate = IntermediaryScreenMode::AfterSceneUI;
};

struct RECORD PhoneMiniGameHighscoresInfo {
    std::string taskId;
    int32_t highscore = 0;
};

/// "CommonSave.json": what all apps of the group share.
struct RECORD CommonData {
    int64_t DeleteAllIndex = 0;  // rises with every reset in any app
    int64_t SaveIndex = 0;       // rises with every save of a room in any app
    std::string JsonSharingVersion;
    AppNavGoToRoomInfo GoToRoomInfo;
    std::vector<BuildVersionInfo> buildVersionInfos;
    std::vector<DailyGiftInfo> dailyGiftIndexes;
    bool IsDayTime = true;
    int32_t weatherStateIndex = 0;  // sunny, rain, snow
    std::vector<SkinBoughtInfo> boughtSkins;
    std::vector<FlatLightRoomAmbientInfo> roomAmbients;
    std::vector<SkinStateInfo> skinStateInfos;
    std::vector<std::string> gotSkinsFromGames;
    std::vector<std::string> roomsWithSkins;
    std::vector<UnlockedDraggableStatus> unlockedDraggablesStatus;
    std::vector<ShareableVehicleTaskInfo> shareableVehicleTasksInfos;
    std::vector<PhoneTaskInfo> phoneTasksInfo;  // lives only in memory: emptied before each write
    std::vector<ShareableVehicleTaskInfoJSON> savedPhoneTaskInfos;
    std::vector<std::string> phoneTaskVehiclesCalled;
    std::vector<PhoneMiniGameHighscoresInfo> phoneMiniGameHighscoresInfo;
    std::string metroDestinationBundleId;
};

/// What this app alone remembers.
struct RECORD UniqueData {
    std::string LastRoomName;    // never the main menu
    int64_t DeleteAllIndex = 0;  // the last reset that this app took part in
    bool showMainMenuPhoneNotification = false;
    std::string queuedTaskId;
    std::vector<ShareableVehicleTaskInfoJSON> savedPhoneTaskInfos;
};

enum class PowerupType {
    BubbleRainbow = 0,
    BubbleBee = 1,
    BubbleDecrement = 2,
    PopItRainbow = 3,
    PopItBomb = 4,
    PopItSound = 5,
    Add5Moves = 6,
    AddBranch = 7,
    BirdsSound = 8,
};

/// "FreemiumFeaturesData.json": what the child has won in this app.
struct RECORD FreemiumFeatureData {
    int32_t heartCurrency = 0;
    int32_t starCurrency = 0;
    int32_t fuelCurrency = 0;
    int32_t diamondCurrency = 0;
    std::vector<int32_t> placedCardIndexes;
    std::vector<int32_t> unUsedCardIndexes;
    std::vector<int32_t> savedPackTypeIndexes;
    std::vector<int32_t> unlockedPageRewardIndexes;
    std::vector<int32_t> miniGameLockState;
    std::vector<int32_t> albumCompletionState;
    std::vector<Flag> giftStoreRewards;
    StoredMap<PowerupType, int32_t> powerupCount;
    StoredMap<std::string, int32_t> miniGameProgresses;
    std::vector<Ref<SkinTag>> claimedSkinTags;
};

}  // namespace Framework::Core
