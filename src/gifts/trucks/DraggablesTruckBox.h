#pragma once

#include "gifts/trucks/StreetTruckBox.h"

namespace Framework::Custom {

/// Things hop out of it, and it vanishes. They are at home in the street from then on.
class DraggablesTruckBox final : public StreetTruckBox {
public:
    /// Templates of what is in it.
    void SetItems(std::vector<Ref<GameObject>> templates) { _draggablesToInstantiate = std::move(templates); }

protected:
    void Open() override;

private:
    void InstantiateUpdateStatusAndDestroy();

    std::vector<Ref<GameObject>> _draggablesToInstantiate;
};

}  // namespace Framework::Custom
