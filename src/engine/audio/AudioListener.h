#pragma once

#include "engine/core/Component.h"

namespace Engine {

/// The place from which the world is heard; usually the camera has it. Of several, the one that woke last counts.
class AudioListener : public Behaviour {
public:
    /// How loud everything is together, 0 to 1.
    static float GetVolume();
    static void SetVolume(float volume);

    void OnEnable() override;
    void OnDisable() override;
    /// Holds all sounds while the app is in the background.
    void OnPause(bool isPaused) override;
};

}  // namespace Engine
