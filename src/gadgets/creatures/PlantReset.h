#pragma once

#include "gadgets/toys/SeedPlant.h"

namespace Framework::Custom {

/// Lets something else than a tap clear the `SeedPlant` beside it.
class PlantReset final : public Behaviour {
public:
    /// Nothing grows there until something is sown.
    WIRED void TotalPlnatReset();

    void OnStart() override { _seedPlant = GetComponent<SeedPlant>(); }

private:
    Ref<SeedPlant> _seedPlant;
};

}  // namespace Framework::Custom
