#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Engine {

/// How loud a sound is at each moment. Takes a 250th of the memory that its samples would.
class Loudness {
public:
    /// Left and right in turn where there are two channels.
    Loudness(std::span<const int16_t> samples, int channels);

    /// The mean height, 0 to 1, of so many samples (of all channels together) from this position on; behind the end it
    /// goes on at the start. Exact where a block begins, and close to it elsewhere.
    float GetMean(int position, int samples) const;

    static constexpr int64_t kBlock = 1024;

private:
    double SumUpTo(int64_t sample) const;

    int64_t _sampleCount;
    int _channels;
    std::vector<double> _sums;  // of all samples before each block, and of the whole sound
};

}  // namespace Engine
