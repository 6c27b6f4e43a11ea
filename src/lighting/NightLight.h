#pragma once

#include "lighting/FlatLightReceiver.h"

namespace Framework::Core::FlatLight {

/// Comes out at night and can't be seen by day: moon and stars, lit windows, the glow around lamps.
class NightLight : public FlatLightReceiver {
public:
    /// The other way round: the sun.
    bool isSeenByDay = false;
    /// Stays away while it rains or snows.
    bool isBehindClouds = false;

    void OnLightChange(Color light) override;
};

}  // namespace Framework::Core::FlatLight
