#pragma once

#include "lighting/FlatLightPrimitive.h"

namespace Framework::Core::FlatLight {

/// Makes a room darker or lighter while it is on: a ceiling lamp, a drawn curtain.
class FlatLightAmbient : public FlatLightPrimitive {
public:
    /// Below 0 it adds to the night, above 0 to the day.
    float amount = 0;

    WIRED void Toggle() { SetEnabled(!IsEnabled()); }

protected:
    void Register(FlatLightController& controller) override;
    void Unregister(FlatLightController& controller) override;
    bool CaresForPlace() const override { return false; }
};

}  // namespace Framework::Core::FlatLight
