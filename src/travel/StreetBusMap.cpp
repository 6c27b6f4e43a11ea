#include "travel/StreetBusMap.h"

#include "engine/device/Device.h"
#include "phone/vehicles/BusVehicleTask.h"

namespace Framework::Custom {

void StreetBusMap::OnCreate() {
    if (openClickable) openClickable->onPointerTap.Add(this, &StreetBusMap::OpenClickable_onPointerTap);
}

void StreetBusMap::OpenClickable_onPointerTap() {
    using State = ShareableVehicleTaskBase::State;
    auto* phone = FindManager<PhoneSystemManager>();
    if (!phone) return;
    for (const auto* vehicle : World::Get().scenes.FindAll<ShareableVehicleTask>())
        if (vehicle->GetVehicleState() != State::Start && vehicle->GetVehicleState() != State::Left) return;
    IShareableTask* called = phone->StartTask(taskId, Device::Get().GetPackage().identifier);
    if (auto* bus = dynamic_cast<BusVehicleTask*>(called)) bus->SetCalledFromStation(true);
}

}  // namespace Framework::Custom
