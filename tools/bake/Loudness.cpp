/*
 * Feeds the sound to libebur128 in short steps and reads the loudness of the moment after each,
 * keeping the highest. The order counts: the loudness of the whole is taken before silence is
 * added, the peaks at the very end.
 */
#include "Loudness.h"

#include <ebur128.h>

#include <algorithm>
#include <cmath>
#include <vector>

namespace Bake {

Loudness Measure(std::span<const float> samples, int channels, int sampleRate) {
    ebur128_state* state = ebur128_init(unsigned(channels), unsigned(sampleRate),
                                        EBUR128_MODE_I | EBUR128_MODE_M | EBUR128_MODE_TRUE_PEAK);
    if (channels == 1) ebur128_set_channel(state, 0, EBUR128_DUAL_MONO);
    Loudness loudness{-HUGE_VAL, -HUGE_VAL, -HUGE_VAL};
    // 20 milliseconds: 960 frames at 48000.
    const size_t step = size_t(sampleRate) / 50;
    const auto add = [&](const float* from, size_t frames) {
        ebur128_add_frames_float(state, from, frames);
        double moment = 0;
        if (ebur128_loudness_momentary(state, &moment) == EBUR128_SUCCESS)
            loudness.moment = std::max(loudness.moment, moment);
    };
    const size_t frames = samples.size() / size_t(channels);
    for (size_t at = 0; at < frames; at += step) add(&samples[at * size_t(channels)], std::min(step, frames - at));
    ebur128_loudness_global(state, &loudness.whole);
    // A short sound is heard within silence.
    const std::vector<float> silence(step * size_t(channels));
    // 20 steps are 0.4 seconds, the length of the window, so even the end of the sound passes all
    // the way through it.
    for (int i = 0; i < 20; i++) add(silence.data(), step);
    for (int channel = 0; channel < channels; channel++) {
        double peak = 0;
        ebur128_true_peak(state, unsigned(channel), &peak);
        // A peak of 0.5 gives about -6 dB; silence stays at minus infinity.
        loudness.peak = std::max(loudness.peak, 20 * std::log10(peak));
    }
    ebur128_destroy(&state);
    return loudness;
}

}  // namespace Bake
