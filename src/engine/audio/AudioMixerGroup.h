#pragma once

#include "engine/core/Object.h"

namespace Engine {

/// Sounds that are made louder and quieter together, such as all music.
class AudioMixerGroup final : public Object {
public:
    float volume = 1;
};

}  // namespace Engine
