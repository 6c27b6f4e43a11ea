#pragma once

#include "engine/audio/AudioSource.h"
#include "lighting/FlatLightBase.h"

namespace Framework::Custom {

/// Lets the sound on its object be heard at some times only: rain, wind, crickets at night.
class NightSound : public FlatLightBase {
public:
    /// How loud it is in sunny weather, in rain and in snow.
    Vector3 day, night{1, 1, 1};

    void OnLightChange(Color light) override;
};

}  // namespace Framework::Custom
