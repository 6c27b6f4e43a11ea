#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A music box with lights that flash while its music is loud. Each of three taps plays another track, the fourth one
/// switches it off.
class LightsSincronizedWithMusic final : public Behaviour {
public:
    /// How many values are measured at a time.
    int32_t sampleDataLength = 1024;
    /// Seconds from one measurement to the next.
    float waitTime = 0;
    /// From loudness to places in the palette. Above 4 of them the lights flash.
    float speedMultiplyer = 0;
    float lifetimeMultiplyer = 0;  // kept for content; without effect
    Ref<Clickable> musicClickable;
    std::vector<Ref<AudioClip>> musics;
    Ref<AudioSource> source;
    std::vector<Ref<SpriteRenderer>> lights;
    std::vector<Color> colors;
    std::vector<Ref<ParticleSystem>> particles;

    /// Plays the track that the source has.
    WIRED void Execute();
    /// As the fourth tap does.
    WIRED void SwitchOff();
    /// The next track.
    WIRED int ReturnMusicIndex();
    WIRED void ModifySpeedMultiplyer(int value) { speedMultiplyer = static_cast<float>(value); }
    float GetLoudness();
    void CalcColor();
    void ChangeColor(int colorIndex);

    void OnStart() override;

private:
    void MusicClickable_onPointerTap(UpInputData);
    void Switch(bool on);
    Routine ExecuteEnum();

    Ref<AudioClip> clip;  // that is measured
    RoutineHandle _flashing;
    int musicIndex = 0;
    int clickCounter = 0;  // taps since it was last off
};

}  // namespace Framework::Custom
