#pragma once

#include "gifts/skins/SkinsManagerData.h"
#include "gifts/trucks/StreetTruck.h"

namespace Framework::Custom {

/// Brings looks that the child has bought for the furniture of one room, all in one parcel.
class BoughtSkinsTruck final : public StreetTruck {
public:
    std::vector<StreetTruckLoad> load;
    /// Those that it brings: each knows the room, and the app that has sold it.
    UNSAVED std::vector<SkinData> ids;

protected:
    std::vector<StreetTruckLoad*> GetTruckLoads() override;
    void Unload() override;
};

}  // namespace Framework::Custom
