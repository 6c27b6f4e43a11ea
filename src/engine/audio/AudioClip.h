#pragma once

#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/audio/Loudness.h"
#include "engine/core/Object.h"

namespace Engine {

class AudioBuffer;
class AudioDevice;
class AudioStream;

/// A sound, recorded or made. Any number of sources may play it at once.
///
/// Samples have 16 bits. A clip from the town's content reads them when they are first needed, so a town full of sounds
/// starts as fast as a silent one.
class AudioClip final : public Object {
public:
    struct Format {
        int channels = 1;  // 1 or 2
        int frequency = 44100;
        int sampleCount = 0;  // of each channel
        float variation = 0;  // octaves
    };
    using Samples = std::vector<int16_t>;

    /// The sound of that name in the town's content, or none.
    static AudioClip* Find(std::string_view name);
    /// Made from samples between -1 and 1; left and right in turn where there are two channels.
    static AudioClip& Create(std::string name, int channels, int frequency, std::span<const float> samples);
    static AudioClip& Create(std::string name, int channels, int frequency, Samples samples);
    /// One whose samples can be read at any time, and again. `read` may be called on another thread, and gives nothing
    /// when it fails.
    static AudioClip& Create(std::string name, const Format& format, std::function<Samples()> read);
    /// Such a clip can also be read while it plays. `open` answers none when it fails.
    void SetStream(std::function<std::unique_ptr<AudioStream>()> open) { _open = std::move(open); }

    /// Seconds at its own pitch.
    float GetLength() const { return static_cast<float>(_format.sampleCount) / static_cast<float>(_format.frequency); }
    int GetChannels() const { return _format.channels; }
    int GetFrequency() const { return _format.frequency; }
    /// Samples of each channel.
    int GetSampleCount() const { return _format.sampleCount; }
    /// By up to so many octaves it is higher or lower each time it is played: what comes often would sound like a
    /// machine.
    float GetVariation() const { return _format.variation; }
    /// Long, and read while it plays.
    bool IsMusic() const { return static_cast<bool>(_open); }
    /// Whether its samples can be had as plain numbers. All of ours can.
    bool IsDecompressedOnLoad() const { return !IsMusic(); }

    /// All samples of all channels, as they are kept. Empty when they can't be read.
    Samples GetSamples() const;
    /// How loud it is at each moment. None while its samples are read for that, which is done once and in the
    /// background. Silence when they can't be read.
    const Loudness* GetLoudness() const;

    /// The samples as the device plays them. None while they are still being read, which long ones are in the
    /// background, and when they can't be read.
    std::shared_ptr<const AudioBuffer> GetBuffer(AudioDevice& device) const;

    /// For those that are read while they play; none for all others.
    std::unique_ptr<AudioStream> OpenStream() const;

private:
    Format _format;
    std::function<Samples()> _read;
    std::function<std::unique_ptr<AudioStream>()> _open;
    Samples _samples;  // of a clip that was made from them
    mutable std::future<Samples> _reading;
    mutable std::future<Loudness> _measuring;
    mutable std::optional<Loudness> _loudness;
    mutable std::shared_ptr<const AudioBuffer> _buffer;
    mutable bool _isUnreadable = false;
};

}  // namespace Engine
