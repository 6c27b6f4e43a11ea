#pragma once

#include "gifts/trucks/StreetTruck.h"

namespace Framework::Custom {

/// The things of a load, as templates.
struct RECORD DraggablesTruckLoad : StreetTruckLoad {
    std::vector<Ref<GameObject>> gameObjects;
};

/// Brings things that the child has bought, all in one parcel.
class DraggablesTruck final : public StreetTruck {
public:
    std::vector<DraggablesTruckLoad> load;
    /// Templates of those that it brings.
    UNSAVED std::vector<Ref<GameObject>> itemsToDeliver;

    /// The template of what is known by this tag; none where it never comes by truck.
    GameObject* GetGiftWithTag(const std::string& keyTag) const;

protected:
    std::vector<StreetTruckLoad*> GetTruckLoads() override;
    void Unload() override;
};

}  // namespace Framework::Custom
