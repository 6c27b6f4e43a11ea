#include "gifts/trucks/SkinTruck.h"

#include "gifts/trucks/SkinTruckBox.h"

namespace Framework::Custom {

std::vector<StreetTruckLoad*> SkinTruck::GetTruckLoads() {
    std::vector<StreetTruckLoad*> loads;
    // Only the parcels that it throws off stand on it.
    for (SkinTruckLoad& own : load)
        if (std::ranges::any_of(ids, [&](const SkinData& look) { return look.gameBundleID == own.gameId; }))
            loads.push_back(&own);
        else
            own.box = nullptr;
    return loads;
}

void SkinTruck::Unload() {
    for (const SkinTruckLoad& own : load)
        if (auto* box = Cast<SkinTruckBox>(own.box.Get()); box && own.room) {
            box->SetInfo({own.gameId, own.room->GetName(), nullptr, own.icons, own.type == LoadType::Gifts});
            box->DropBoxFromTruck();
        }
}

}  // namespace Framework::Custom
