#pragma once

#include "content/TownFixture.h"
#include "phone/PhoneRecords.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/saving/SaveManager.h"

/// The street of the real town. The main menu has published what the phone can call.
class PhoneFixture : public TownFixture {
protected:
    using State = Framework::Custom::ShareableVehicleTask::State;

    PhoneFixture() : TownFixture("MainMenu") { GoTo("Entrance"); }

    static Framework::Custom::PhoneSystemManager& Phone() {
        return *Framework::Core::FindManager<Framework::Custom::PhoneSystemManager>();
    }
    static Framework::Core::Managers::PhoneRecords Records() {
        return Framework::Core::Managers::PhoneRecords(
            *Framework::Core::FindManager<Framework::Core::Managers::SaveManager>());
    }
    static Framework::Custom::ShareableVehicleTask* Call(const std::string& taskId, const std::string& bundle = "") {
        return dynamic_cast<Framework::Custom::ShareableVehicleTask*>(Phone().StartTask(taskId, bundle));
    }
};
