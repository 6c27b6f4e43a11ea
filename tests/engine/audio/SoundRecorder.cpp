#include "engine/audio/SoundRecorder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/audio/AudioSystem.h"

float Recording::Loudness(const std::vector<float>& side) {
    double power = 0;
    for (float sample : side) power += sample * sample;
    return static_cast<float>(std::sqrt(2 * power / static_cast<double>(side.size())));
}

float Recording::Frequency() const {
    // From the first upward crossing to the last.
    size_t first = 0, last = 0, waves = 0;
    for (size_t i = 1; i < left.size(); ++i) {
        if (left[i - 1] > 0 || left[i] <= 0) continue;
        if (first) ++waves;
        if (!first) first = i;
        last = i;
    }
    return waves ? static_cast<float>(waves * SoundRecorder::kFrequency) / static_cast<float>(last - first) : 0;
}

float Recording::LargestStep() const {
    float largest = 0;
    for (size_t i = 1; i < left.size(); ++i) largest = std::max(largest, std::abs(left[i] - left[i - 1]));
    return largest;
}

SoundRecorder::SoundRecorder(TestWorld& world) : _world(world) {
    auto device = AudioDevice::OpenLoopback(kFrequency);
    if (!device) throw std::runtime_error("OpenAL has no loopback device");
    _device = device.get();
    world.GetSystem<AudioSystem>().SetDevice(std::move(device));
}

Recording SoundRecorder::Run(float seconds) { return StepFrames(static_cast<int>(std::lround(seconds * 30))); }

Recording SoundRecorder::StepFrames(int count) {
    Recording recording;
    std::vector<float> sound(kFrequency / 30 * 2);
    for (int i = 0; i < count; ++i) {
        _world.StepFrames();
        _device->Render(sound);
        for (size_t s = 0; s < sound.size(); s += 2) {
            recording.left.push_back(sound[s]);
            recording.right.push_back(sound[s + 1]);
        }
    }
    return recording;
}

AudioClip& SoundRecorder::MakeTone(float frequency, float seconds, float loudness, int channels) {
    std::vector<float> samples;
    for (int i = 0; i < static_cast<int>(std::lround(seconds * kFrequency)); ++i)
        for (int channel = 0; channel < channels; ++channel)
            samples.push_back(loudness *
                              std::sin(2 * std::numbers::pi_v<float> * frequency * static_cast<float>(i) / kFrequency));
    return AudioClip::Create("tone", channels, kFrequency, samples);
}
