#pragma once

#include "framework/core/RComponent.h"

namespace Framework::Core {

/// Looks for all that it refers to when it starts, to try references that outlive their rooms.
class RComponentTest : public Behaviour {
public:
    std::vector<RComponent> Components;

    void OnStart() override {
        for (RComponent& component : Components) component.FindStoredComponent();
    }
};

}  // namespace Framework::Core
