#include "gifts/trucks/SkinTruck.h"

#include "gifts/trucks/SkinTruckBox.h"

namespace Framework::Custom {

StreetTruckLoad* SkinTruck::FindLoad(LoadType loadType, const std::string& app) {
    const auto found = std::ranges::find_if(
        load, [&](const auto& own) { return own.type == loadType && own.gameId == app && !app.empty() && own.box; });
    return found == load.end() ? nullptr : &*found;
}

std::vector<StreetTruckLoad*> SkinTruck::GetTruckLoads() {
    StreetTruckLoad* parcel = ids.empty() ? nullptr : FindLoad(type, ids[0].gameBundleID);
    if (!parcel) return {};
    return {parcel};
}

void SkinTruck::Unload() {
    const StreetTruckLoad* parcel = ids.empty() ? nullptr : FindLoad(type, ids[0].gameBundleID);
    auto* box = parcel ? Cast<SkinTruckBox>(parcel->box.Get()) : nullptr;
    if (!box) return;
    SkinTruckBoxInfo info{ids[0].gameBundleID, ids[0].originalRoomName};
    info.isGift = type == LoadType::Gifts;
    for (const SkinData& look : ids) info.unboxTruckSkinIcons.push_back(look.previewIcon);
    box->SetInfo(std::move(info));
    box->DropBoxFromTruck();
}

}  // namespace Framework::Custom
