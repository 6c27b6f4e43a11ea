#pragma once

#include "rooms/saving/TownRecords.h"

namespace Framework::Core::Managers {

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

}  // namespace Framework::Core::Managers
