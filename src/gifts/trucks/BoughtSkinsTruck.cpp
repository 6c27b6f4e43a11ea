#include "gifts/trucks/BoughtSkinsTruck.h"

#include "gifts/trucks/SkinTruckBox.h"

namespace Framework::Custom {

std::vector<StreetTruckLoad*> BoughtSkinsTruck::GetTruckLoads() {
    // The parcel comes from whoever has sold the first one.
    std::vector<StreetTruckLoad*> loads;
    for (StreetTruckLoad& own : load)
        if (!ids.empty() && own.gameId == ids[0].gameBundleID && loads.empty())
            loads.push_back(&own);
        else
            own.box = nullptr;
    return loads;
}

void BoughtSkinsTruck::Unload() {
    std::vector<Ref<Sprite>> icons;
    for (const SkinData& look : ids) icons.push_back(look.previewIcon);
    for (const StreetTruckLoad& own : load)
        if (auto* box = Cast<SkinTruckBox>(own.box.Get())) {
            box->SetInfo({own.gameId, ids[0].originalRoomName, nullptr, icons, false});
            box->DropBoxFromTruck();
        }
}

}  // namespace Framework::Custom
