#pragma once

#include "phone/vehicles/IStreetBusMap.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

class ShareableVehicleTask;

/// The sign of a bus stop. A tap calls the bus, unless something that was called is there already.
class StreetBusMap : public Behaviour, public IStreetBusMap {
public:
    /// The bus among the phone's tasks.
    std::string taskId;
    /// Where the bus stops, in the world.
    float busXPosition = 0;
    Ref<Clickable> openClickable;

    float GetXPosition() const override { return busXPosition; }
    void OnCreate() override;

private:
    void OpenClickable_onPointerTap();
    void VehicleStarted(ShareableVehicleTask* vehicle);

    bool _hasCalled = false;
};

}  // namespace Framework::Custom
