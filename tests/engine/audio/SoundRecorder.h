#pragma once

#include <vector>

#include "TestWorld.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioDevice.h"

/// A stretch of sound as the loudspeakers would have played it.
struct Recording {
    std::vector<float> left, right;

    /// The height of a steady tone, and of both sides together.
    static float Loudness(const std::vector<float>& side);
    float Loudness() const { return (Loudness(left) + Loudness(right)) / 2; }
    /// Of one tone, in hertz.
    float Frequency() const;
    /// The largest step from one sample to the next: a click is a large one.
    float LargestStep() const;
};

/// Lets a world play into memory instead of into the room.
class SoundRecorder {
public:
    explicit SoundRecorder(TestWorld& world);
    /// Steps the world and gives what was heard meanwhile.
    Recording Run(float seconds);
    Recording StepFrames(int count = 1);

    static constexpr int kFrequency = 44100;
    /// A sine of this height; `seconds` should hold whole waves.
    static AudioClip& MakeTone(float frequency, float seconds, float loudness = 0.5f, int channels = 1);

private:
    TestWorld& _world;
    Engine::AudioDevice* _device;
};
