#pragma once

#include <string>
#include <vector>

#include "framework/managers/ManagerBase.h"
#include "gifts/trucks/DraggablesTruck.h"
#include "gifts/trucks/SkinTruck.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

/// Sends a delivery truck when the child comes to the street and something waits for it: first things that it has bought,
/// then looks from sibling apps, then looks that it has bought. One truck comes at a time, and none while a called vehicle
/// has the road. What was not unpacked comes again.
class StreetTrucksManager : public ManagerBase {
public:
    // Templates.
    Ref<DraggablesTruck> draggablesTruckPrefab;
    Ref<SkinTruck> skinTruckPrefab;
    /// Seconds until a truck comes.
    float skinTruckDelay = 3;

    int32_t GetOrder() const override { return ManagerOrder::STREET_TRUCKS_MANAGER; }

    // What waits, as far as a truck has a parcel for it and this town the room. ----------------------------------------

    /// Templates of bought things.
    std::vector<Ref<GameObject>> GetItemsToDeliver() const;
    /// The looks of one sibling app.
    std::vector<SkinData> GetSkinDataForGiftSkins() const;
    /// Bought looks for one room.
    std::vector<SkinData> GetSkinDataForBoughtSkins() const;

    /// Nothing else fills the screen, and no called vehicle is on the road or on its way to it.
    bool IsStreetFree() const;
    /// A thing has come out of a parcel in the street. It is at home there, and counts as delivered when the street is
    /// saved with it.
    void ItemDelivered(GameObject& thing, const KeyTag& keyTag);

    void HandleAwake(ManagerRunner& runner) override;

private:
    void RoomLoaded(Room* room);
    void BeforeSave();
    void SendTruck();
    void SendSkinTruck(LoadType type, std::vector<SkinData> looks);
    template <class T>
    T& CreateTruck(const Ref<T>& prefab);

    Ref<RoomManager> _roomManager;
    Ref<StreetTruck> _truck;
    std::vector<std::string> _delivered;  // key tags, until the next save
};

}  // namespace Framework::Custom
