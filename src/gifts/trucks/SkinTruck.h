#pragma once

#include "gifts/skins/SkinsManagerData.h"
#include "gifts/trucks/StreetTruck.h"

namespace Framework::Custom {

/// Brings new looks for the furniture of one room, all in one parcel: those that a sibling app gives away, or such as the
/// child has bought.
class SkinTruck final : public StreetTruck {
public:
    /// A parcel for each app and type.
    std::vector<StreetTruckLoad> load;
    /// What it brings this time. Each look knows its app and its room.
    UNSAVED LoadType type = LoadType::Gifts;
    UNSAVED std::vector<SkinData> ids;

    /// None for an app whose looks never come by truck.
    StreetTruckLoad* FindLoad(LoadType loadType, const std::string& app);

protected:
    std::vector<StreetTruckLoad*> GetTruckLoads() override;
    void Unload() override;
};

}  // namespace Framework::Custom
