#pragma once

#include "lighting/FlatLightReceiver.h"

namespace Framework::Core::FlatLight {

/// Seen at some times only, in the colours that it was drawn in: moon and stars, lit windows, the glow around lamps, a
/// grey sky. No finger finds it while it isn't seen.
class NightLight : public FlatLightReceiver {
public:
    /// How much of it is seen in sunny weather, in rain and in snow.
    Vector3 day, night{1, 1, 1};

    void OnLightChange(Color light) override;
};

}  // namespace Framework::Core::FlatLight
