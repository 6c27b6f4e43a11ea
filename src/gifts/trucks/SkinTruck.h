#pragma once

#include "gifts/skins/SkinsManagerData.h"
#include "gifts/trucks/StreetTruck.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// What the looks look like, and where the furniture stands that takes them.
struct RECORD SkinTruckLoad : StreetTruckLoad {
    std::vector<Ref<Sprite>> icons;
    Ref<Room> room;
};

/// Brings looks that a sibling app gives away.
class SkinTruck final : public StreetTruck {
public:
    std::vector<SkinTruckLoad> load;
    /// Those that it brings.
    UNSAVED std::vector<SkinData> ids;

protected:
    std::vector<StreetTruckLoad*> GetTruckLoads() override;
    void Unload() override;
};

}  // namespace Framework::Custom
