#pragma once

#include <span>

namespace Bake {

/// How loud a sound is to an ear, in LUFS, and how high it reaches, in dB below the most there is.
struct Loudness {
    double whole;   // all of it, without its pauses
    double moment;  // its loudest 0.4 seconds
    double peak;    // also between the samples
};

/// `samples` hold left and right in turn where there are two channels. One channel counts as heard from both sides.
Loudness Measure(std::span<const float> samples, int channels, int sampleRate);

}  // namespace Bake
