#include "engine/audio/Loudness.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Engine {

Loudness::Loudness(std::span<const int16_t> samples, int channels)
    : _sampleCount(static_cast<int64_t>(samples.size())), _channels(channels), _sums{0} {
    _sums.reserve(samples.size() / kBlock + 2);
    while (!samples.empty()) {
        const auto block = samples.first(std::min<size_t>(samples.size(), kBlock));
        int64_t sum = 0;
        for (const int sample : block) sum += std::abs(sample);
        _sums.push_back(_sums.back() + static_cast<double>(sum));
        samples = samples.subspan(block.size());
    }
}

float Loudness::GetMean(int position, int samples) const {
    if (_sampleCount == 0 || samples <= 0) return 0;
    constexpr double kLoudest = 32767;
    const int64_t first = static_cast<int64_t>(std::max(position, 0)) * _channels;
    return static_cast<float>((SumUpTo(first + samples) - SumUpTo(first)) / samples / kLoudest);
}

double Loudness::SumUpTo(int64_t sample) const {
    const auto rounds = static_cast<double>(sample / _sampleCount);
    sample %= _sampleCount;
    const int64_t block = sample / kBlock, start = block * kBlock, length = std::min(kBlock, _sampleCount - start);
    const double part = static_cast<double>(sample - start) / static_cast<double>(length);
    return rounds * _sums.back() + std::lerp(_sums[block], _sums[block + 1], part);
}

}  // namespace Engine
