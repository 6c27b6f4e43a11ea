#pragma once

#include "engine/core/DataAsset.h"

namespace Engine {

/// Sounds that are made louder and quieter together, such as all music.
class AudioMixerGroup final : public DataAsset {
public:
    float volume = 1;
};

}  // namespace Engine
