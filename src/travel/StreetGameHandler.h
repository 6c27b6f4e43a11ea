#pragma once

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Dresses a street for one of two apps: one list of objects is shown while the other one is hidden.
class StreetGameHandler : public Behaviour {
public:
    std::vector<Ref<GameObject>> karrow3Activate, karrow3Deactivate;

    WIRED void Execute();
    WIRED void Revert();

private:
    void Dress(bool isForThird);
};

}  // namespace Framework::Custom
