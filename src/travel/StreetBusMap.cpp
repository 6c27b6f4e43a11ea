/*
 * Calls the bus at a tap and marks the bus task that starts as called from the stop. The tap and
 * the start of the task are separate events, joined by one flag.
 */
#include "travel/StreetBusMap.h"

#include "engine/device/Device.h"
#include "phone/vehicles/BusVehicleTask.h"

namespace Framework::Custom {

void StreetBusMap::OnCreate() {
    if (openClickable) openClickable->onPointerTap.Add(this, &StreetBusMap::OpenClickable_onPointerTap);
    if (auto* phone = FindManager<PhoneSystemManager>())
        phone->OnVehicleTaskStarted.Add(this, &StreetBusMap::VehicleStarted);
}

void StreetBusMap::OpenClickable_onPointerTap() {
    using State = ShareableVehicleTaskBase::State;
    auto* phone = FindManager<PhoneSystemManager>();
    if (!phone || phone->HasScheduledTask()) return;
    for (const auto* vehicle : World::Get().scenes.FindAll<ShareableVehicleTask>())
        if (vehicle->GetVehicleState() != State::Start && vehicle->GetVehicleState() != State::Left) return;
    // Set before the task starts, so that it is already there if VehicleStarted comes during the
    // call.
    _hasCalled = true;
    phone->StartTask(taskId, Device::Get().GetPackage().identifier);
}

/// Perhaps only when a truck has left.
void StreetBusMap::VehicleStarted(ShareableVehicleTask* vehicle) {
    auto* bus = dynamic_cast<BusVehicleTask*>(vehicle);
    // The cast is tested first: another kind of vehicle leaves the flag for the bus.
    if (bus && std::exchange(_hasCalled, false)) bus->SetCalledFromStation(true);
}

}  // namespace Framework::Custom
