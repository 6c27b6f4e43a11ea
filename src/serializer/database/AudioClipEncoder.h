#pragma once

#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/device/Stream.h"

namespace FastSerializer {

/// A sound as sibling apps can read it: its samples with 16 bits each in one entry.
class AudioClipEncoder {
public:
    static bool CanSerialize(const AudioClip& clip) { return clip.IsDecompressedOnLoad(); }
    /// Writes an entry at the stream's position, or nothing (with a warning) where the samples can't be had.
    static void Serialize(const AudioClip& clip, Engine::Stream& stream, std::vector<uint8_t>& pool);
    /// Reads an entry of at most `available` bytes. None, and an error line, where it is damaged.
    static AudioClip* Deserialize(Engine::Stream& stream, int64_t available, std::vector<uint8_t>& pool);
};

}  // namespace FastSerializer
