#pragma once

#include <unistd.h>

#include "TestWorld.h"
#include "app/services/ServiceFamily.h"
#include "app/services/ServicesManager.h"

/// Services of the platform that write down what reaches them: "event name=value name=value".
class RecordingServices : public Services::ServiceFamily {
public:
    std::vector<std::string> events;

    RecordingServices() { Set(this); }
    ~RecordingServices() override { Set(nullptr); }

    /// Brings the services up, as the first scene does.
    static void Start(TestWorld& world) {
        using Services::ServicesManager;
        auto& manager = world.Spawn<ServicesManager>("services");
        while (manager.GetServicesLoadState() == ServicesManager::State::Initializing) usleep(100);
    }

    void LogEvent(const std::string& name, const Parameters& parameters) override {
        events.push_back(name);
        for (const auto& [key, value] : parameters) events.back() += " " + key + "=" + value;
    }
};
