/*
 * Times what sound costs the frame: a step with 20 looping sources, and a single Play on a source.
 * Both worlds get a loopback device in place of a real one.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/audio/AudioSystem.h"
#include "engine/core/World.h"

/// One frame while 20 sounds are playing, without the mixing, which the device does on a thread of its own.
static void TwentySounds(benchmark::State& state) {
    World world;
    world.GetSystem<AudioSystem>().SetDevice(AudioDevice::OpenLoopback(44100));
    // One second of silence at 44,100 samples a second; it loops, so all 20 go on however many
    // frames are timed.
    AudioClip& hum = AudioClip::Create("hum", 1, 44100, std::vector<float>(44100));
    GameObject::Create("ears").AddComponent<AudioListener>();
    for (int i = 0; i < 20; ++i) {
        auto& source = GameObject::Create("hum").AddComponent<AudioSource>();
        source.SetClip(&hum);
        source.SetLoop(true);
        source.spatialBlend = 1;
        source.Play();
    }
    world.Step(1.f / 30);
    const int64_t before = CountAllocations();
    for (auto _ : state) world.Step(1.f / 30);
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(CountAllocations() - before) / state.iterations());
}
BENCHMARK(TwentySounds)->Unit(benchmark::kMicrosecond);

/// From the call to the sound's being with the device.
static void PlayOnce(benchmark::State& state) {
    World world;
    auto opened = AudioDevice::OpenLoopback(44100);
    // Taken before the move, as the AudioSystem has the device afterwards and Render is still
    // called on it.
    AudioDevice& device = *opened;
    world.GetSystem<AudioSystem>().SetDevice(std::move(opened));
    // Two samples for each of 8,820 frames, a fifth of a second like the step below. The clip
    // lasts a tenth, so it is over before the next Play.
    std::vector<float> sound(2 * 8820);
    auto& source = GameObject::Create("pop").AddComponent<AudioSource>();
    source.SetClip(&AudioClip::Create("pop", 1, 44100, std::vector<float>(4410)));
    for (auto _ : state) {
        source.Play();
        state.PauseTiming();
        device.Render(sound);
        world.Step(1.f / 5);
        state.ResumeTiming();
    }
}
BENCHMARK(PlayOnce)->Unit(benchmark::kMicrosecond);
