#pragma once

#include "lighting/EnvironmentManager.h"
#include "rooms/TestTown.h"

/// A town under a sky that darkens from white to a fifth of it. "Street" and "Pond" are outdoors.
class LitTown : public testing::Test {
protected:
    LitTown() {
        town.street->environmentType = town.pond->environmentType = EnvironmentType::Outdoors;
        environment = Framework::Core::FindManager<EnvironmentManager>();
    }
    void MakeNight() {
        environment->SwapDayTime();
        town.world.StepFrames(40);
    }

    using EnvironmentManager = Framework::Core::EnvironmentManager;
    using EnvironmentType = Framework::Core::EnvironmentType;

    TestFolder folder;
    TestTown town{folder.path, GetOptions()};
    EnvironmentManager* environment = nullptr;

private:
    static Framework::Core::ManagerBase& MakeEnvironment() {
        auto& light = DataAsset::Make<Framework::Core::FlatLightManagerData>();
        const Gradient sky({{Color::white, 0}, {Color(0.2f, 0.2f, 0.2f), 1}}, {});
        light.outside = light.inside = light.overrideInside = light.overrideOutside = sky;
        auto& manager = DataAsset::Make<EnvironmentManager>();
        manager.flatLightManager.data = &light;
        return manager;
    }
    static TestTown::Options GetOptions() {
        TestTown::Options options;
        options.makeManager = &MakeEnvironment;
        return options;
    }
};
