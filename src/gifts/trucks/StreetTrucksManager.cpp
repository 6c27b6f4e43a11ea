#include "gifts/trucks/StreetTrucksManager.h"

#include "engine/core/Copy.h"
#include "framework/extensions/SceneExtensions.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "gifts/UnlockedRecords.h"
#include "gifts/skins/SkinRecords.h"
#include "gifts/skins/SkinsManager.h"
#include "gifts/trucks/StreetTruckBox.h"
#include "online/games/AppManager.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/RoomSaver.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {
namespace {

/// Apps with lower numbers have no looks to give.
constexpr int32_t kLastGameWithoutLooks = 2000;

}  // namespace

void StreetTrucksManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    // So early that it hears of the street before the phone sends a vehicle there.
    if (!runner.FillManager(_roomManager)) return;
    _roomManager->OnRoomLoaded.Add(this, &StreetTrucksManager::RoomLoaded);
    _roomManager->OnRoomBeforeSave.Add(this, &StreetTrucksManager::BeforeSave);
}

// Trucks --------------------------------------------------------------------------------------------------------------

void StreetTrucksManager::RoomLoaded(Room* room) {
    if (room->RoomType == Room::RoomTypes::Entrance && IsStreetFree()) SendTruck();
}

bool StreetTrucksManager::IsStreetFree() const {
    const auto* gifts = FindManager<DailyGiftManagerBase>();
    const auto* phone = FindManager<PhoneSystemManagerBase>();
    const auto vehicles = World::Get().scenes.FindAll<ShareableVehicleTask>();
    return gifts && gifts->enableDailyGifts && !(phone && phone->HasScheduledTask()) &&
           std::ranges::none_of(vehicles, [](const auto* vehicle) { return vehicle->IsInStreet(); });
}

void StreetTrucksManager::SendTruck() {
    if (auto items = GetItemsToDeliver(); !items.empty())
        CreateTruck(draggablesTruckPrefab).itemsToDeliver = std::move(items);
    else if (auto gifts = GetSkinDataForGiftSkins(); !gifts.empty())
        SendSkinTruck(LoadType::Gifts, std::move(gifts));
    else if (auto bought = GetSkinDataForBoughtSkins(); !bought.empty())
        SendSkinTruck(LoadType::Bought, std::move(bought));
}

void StreetTrucksManager::SendSkinTruck(LoadType type, std::vector<SkinData> looks) {
    SkinTruck& truck = CreateTruck(skinTruckPrefab);
    truck.type = type;
    truck.ids = std::move(looks);
}

template <class T>
T& StreetTrucksManager::CreateTruck(const Ref<T>& prefab) {
    T& truck = Copy(*prefab);
    // With the street it also vanishes.
    World::Get().scenes.MoveToScene(truck.GetGameObject(), _roomManager->GetCurrentRoom()->GetSaveScene());
    truck.GetGameObject().hideFlags = HideFlags::DontSave;
    truck.delay = skinTruckDelay;
    _truck = &truck;
    return truck;
}

// What waits ----------------------------------------------------------------------------------------------------------

std::vector<Ref<GameObject>> StreetTrucksManager::GetItemsToDeliver() const {
    std::vector<Ref<GameObject>> items;
    auto* saves = FindManager<SaveManager>();
    if (!saves || !draggablesTruckPrefab) return items;
    for (const UnlockedDraggableStatus& bought : UnlockedRecords(*saves).GetDraggableGifts())
        if (GameObject* item = bought.delivered ? nullptr : draggablesTruckPrefab->GetGiftWithTag(bought.keyTag))
            items.emplace_back(item);
    return items;
}

std::vector<SkinData> StreetTrucksManager::GetSkinDataForGiftSkins() const {
    auto* saves = FindManager<SaveManager>();
    const auto* apps = FindManager<AppManager>();
    const auto* skins = FindManager<SkinsManager>();
    if (!saves || !apps || !skins || !skins->data || !skins->appInfoData || !skinTruckPrefab) return {};
    for (const App::AppInfoData& app : skins->appInfoData->appInfo) {
        if (app.GameId <= kLastGameWithoutLooks || apps->IsActiveGame(app.GameId) || !apps->IsAppInstalled(app.GameId))
            continue;
        const std::string bundleId = app.GetBundleId();
        if (SkinRecords(*saves).ReceivedSkinsFromGame(bundleId) ||
            !skinTruckPrefab->FindLoad(LoadType::Gifts, bundleId))
            continue;
        std::vector<SkinData> looks;
        for (const SkinData* look : skins->data->GetSkinDataByGameBundleID(bundleId))
            if (_roomManager->RoomExists(look->originalRoomName)) looks.push_back(*look);
        if (!looks.empty()) return looks;
    }
    return {};
}

std::vector<SkinData> StreetTrucksManager::GetSkinDataForBoughtSkins() const {
    std::vector<SkinData> looks;
    auto* saves = FindManager<SaveManager>();
    const auto* skins = FindManager<SkinsManager>();
    if (!saves || !skins || !skins->data || !skinTruckPrefab) return looks;
    for (const SkinBoughtInfo& bought : SkinRecords(*saves).GetBoughtSkins()) {
        const auto hasIt = [&](const SkinStateInfo& thing) { return thing.HasTag(bought.skinTag); };
        if (std::ranges::any_of(SkinRecords(*saves).GetSkinStateInfos(), hasIt)) continue;
        if (!skinTruckPrefab->FindLoad(LoadType::Bought, bought.bundleId) || !_roomManager->RoomExists(bought.goToRoom))
            continue;
        const SkinData* look = skins->data->GetSkinByTag(bought.skinTag);
        if (!look || (!looks.empty() && looks[0].originalRoomName != bought.goToRoom)) continue;
        looks.push_back(*look);
        looks.back().originalRoomName = bought.goToRoom;
        looks.back().gameBundleID = bought.bundleId;
    }
    return looks;
}

// What has come -------------------------------------------------------------------------------------------------------

void StreetTrucksManager::ItemDelivered(GameObject& thing, const KeyTag& keyTag) {
    _roomManager->GetCurrentRoom()->GetRoomSaver().MakeAtHome(thing);
    _delivered.push_back(keyTag.GetName());
}

void StreetTrucksManager::BeforeSave() {
    // The save of the street writes both in one step: no thing is lost, and none comes twice.
    if (auto* saves = FindManager<SaveManager>())
        for (const std::string& keyTag : std::exchange(_delivered, {}))
            UnlockedRecords(*saves).SetDeliveredStatus(keyTag, true);
    if (_truck) Object::DestroyNow(&_truck->GetGameObject());
    if (auto* phone = FindManager<PhoneSystemManager>()) phone->SetRoadFree(true);
    // Parcels stay where they are while the tablet is put aside, but nobody takes one along.
    if (!_roomManager->GetNextRoom()) return;
    for (StreetTruckBox* box : World::Get().scenes.FindAll<StreetTruckBox>(Include::Inactive))
        Object::DestroyNow(&box->GetGameObject());
}

}  // namespace Framework::Custom
