#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/graphics/SpriteRenderer.h"
#include "lighting/EnvironmentManager.h"

namespace Framework::Custom {

/// Thunder and lightning while it rains: now a storm that is near, now one far away. Later sounds in the list come with
/// more flashes.
class WeatherThunderAndLightning : public Behaviour {
public:
    /// Seen for a moment only.
    std::vector<Ref<SpriteRenderer>> lightningSprites;
    /// Seconds from one thunder to the next, from the first to the second: of a near and of a far storm.
    Vector2 randomTimeUntilThunderHeavy{5, 15}, randomTimeUntilThunderLight{15, 60};
    /// Seconds from the last flash to its thunder, and of a flash.
    float delayForThunder = 0.5f, timeOfLightning = 0.05f;
    std::vector<Ref<AudioClip>> thunderSounds;

    /// A storm that is there goes on.
    WIRED void StartLightning();
    WIRED void StopLightning();
    /// The storm comes near, or moves away: from the next thunder on.
    WIRED void SetRandomThundersInterval();
    WIRED void EnableLightningSprites() { ShowLightning(true); }
    WIRED void DisableLightningSprites() { ShowLightning(false); }

    void OnCreate() override;
    void OnDisable() override { StopLightning(); }

private:
    void WeatherChanged(WeatherState state, bool onRoomLoad);
    void ShowLightning(bool shown);
    Routine Storm();

    RoutineHandle _storm;
    Vector2 _pause;  // between two thunders
};

}  // namespace Framework::Custom
