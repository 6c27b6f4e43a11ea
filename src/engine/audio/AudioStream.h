#pragma once

#include <cstdint>
#include <span>

namespace Engine {

/// A sound whose samples are read while it plays: music need not lie in memory.
class AudioStream {
public:
    virtual ~AudioStream() = default;
    /// Fills the block, left and right in turn where there are two channels. Answers the samples of each channel: fewer
    /// than there is room for at the end of the sound, or when it is damaged.
    virtual int Read(std::span<int16_t> block) = 0;
    virtual void Seek(int position) = 0;
};

}  // namespace Engine
