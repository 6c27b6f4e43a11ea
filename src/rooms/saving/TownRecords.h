#pragma once

#include <string>
#include <vector>

#include "rooms/saving/SaveRecords.h"

// What the shared saves keep for single areas of the town. Each area finds its own part as a member of `SaveManager`:
// `saves->skins.BuySkin(skin)`. Operations that say so write their file at once; the others go with the next write.

namespace Framework::Core::Managers {

class SaveManager;

class TownRecords {
public:
    explicit TownRecords(SaveManager& saves) : _saves(saves) {}
    TownRecords(const TownRecords&) = delete;

protected:
    CommonData& Common() const;

    SaveManager& _saves;
};

/// Other looks of things, bought and delivered.
class SkinRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    const std::vector<SkinStateInfo>& GetSkinStateInfos() const { return Common().skinStateInfos; }
    void SetSkinStateInfos(std::vector<SkinStateInfo> infos);  // writes
    const std::vector<SkinBoughtInfo>& GetBoughtSkins() const { return Common().boughtSkins; }
    void SetBoughtSkins(std::vector<SkinBoughtInfo> skins);  // writes
    bool IsSkinBought(const SkinBoughtInfo& skin) const { return IsSkinBought(skin.skinTag); }
    bool IsSkinBought(const SkinTag& skin) const { return IsSkinBought(skin.GetName()); }
    void BuySkin(const SkinBoughtInfo& skin);  // writes
    bool IsSkinDelivered(const SkinTag& skin) const;
    void DeleteJsonSkin(const SkinBoughtInfo& skin) { DeleteJsonSkin(skin.skinTag); }  // writes
    void DeleteJsonSkin(const SkinTag& skin) { DeleteJsonSkin(skin.GetName()); }       // writes
    void ResetBoughtSkins();                                                           // writes
    bool ReceivedSkinsFromGame(const std::string& bundleId) const;
    bool ReceivedSkinsInRoom(const std::string& room) const;
    void AddBundleIdForReceivedGifts(const std::string& bundleId);  // writes
    void AddRoomNameForReceivedSkins(const std::string& room);      // writes
    bool RemoveBundleIdForReceivedGifts(const std::string& bundleId);

private:
    bool IsSkinBought(const std::string& tag) const;
    void DeleteJsonSkin(const std::string& tag);
};

/// How bright rooms were left.
class AmbientRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void SetJsonRoomAmbient(const FlatLightRoomAmbientInfo& info);
    bool IsRoomAmbientInJson(const std::string& roomName) const;
    const std::vector<FlatLightRoomAmbientInfo>& GetRoomAmbients() const { return Common().roomAmbients; }
    void SetRoomAmbients(std::vector<FlatLightRoomAmbientInfo> ambients);
    void DeleteJsonRoomAmbient(const FlatLightRoomAmbientInfo& info);
};

/// Things that play has unlocked, and whether they have been delivered.
class UnlockedRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void UnlockDraggable(const KeyTag& tag);                     // writes
    void SetDeliveredStatus(const KeyTag& tag, bool delivered);  // writes
    bool IsDraggableBought(const KeyTag& tag) const;
    bool IsDraggableDelivered(const KeyTag& tag) const;
    std::vector<UnlockedDraggableStatus>& GetDraggableGifts() { return Common().unlockedDraggablesStatus; }
    void ResetUnlockedDraggables();  // writes
};

/// The tasks and games of the toy phone.
class PhoneRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void AddTaskToCalledList(const std::string& taskId);
    void RemoveTaskToCalledList(const std::string& taskId);
    bool PhoneTaskWasCalledAtLeastOnce(const std::string& taskId) const;
    void RemoveVehicleTaskInfo(const std::string& taskId, const std::string& bundleId);  // writes
    bool PhoneTaskIsActive(const std::string& taskId) const;
    bool PhoneTaskExistsInJson(const std::string& taskId) const;
    /// False, and no change, where the list has the task.
    static bool TrySavePhoneTaskInternal(const std::string& taskId, const std::string& bundleId, ScreenType screenType,
                                         bool showIntermediaryScreen, std::vector<ShareableVehicleTaskInfoJSON>& list);
    void RemovePhoneTask(const PhoneTaskInfo& task);
    void SetMiniGameHighScore(const std::string& taskId, int32_t highscore);  // writes
    int32_t GetMiniGameHighScore(const std::string& taskId) const;
};

/// What the child has won, in a file of its own. The lists without operations are `freemiumFeatureJsonData`.
class PrizeRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void AddPowerUp(PowerupType type, int32_t value);  // writes
    int32_t GetPowerupCount(PowerupType type) const;
    void SaveMiniGameProgress(const std::string& name, int32_t progress);  // writes
    int32_t GetMiniGameProgress(const std::string& name) const;
    void AddClaimedSkinTags(const std::vector<Ref<SkinTag>>& tags);  // writes
    void RemoveClaimedSkinTag(const SkinTag& tag);                   // writes

private:
    FreemiumFeatureData& Data() const;
};

}  // namespace Framework::Core::Managers
