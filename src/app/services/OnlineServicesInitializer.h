#pragma once

#include "engine/core/Component.h"

namespace Services {

/// Starts the platform's online services. Nothing depends on them.
class OnlineServicesInitializer : public Behaviour {
public:
    static constexpr const char* Environment = "production";
    void OnStart() override;
};

}  // namespace Services
