#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/audio/AudioStream.h"

namespace Engine {

class AudioDevice;

/// A sound's samples as the device holds them. It may outlive the device, and is of no use then.
class AudioBuffer {
public:
    AudioBuffer(std::weak_ptr<void> device, uint32_t name, int channels)
        : _device(std::move(device)), _name(name), _channels(channels) {}
    AudioBuffer(const AudioBuffer&) = delete;
    AudioBuffer& operator=(const AudioBuffer&) = delete;
    ~AudioBuffer();
    bool BelongsTo(const AudioDevice& device) const;

private:
    friend class AudioVoice;
    std::weak_ptr<void> _device;
    uint32_t _name;
    int _channels;
};

/// One sound that the device is playing. It falls silent when the voice goes.
class AudioVoice {
public:
    /// How it is heard at this moment.
    struct Mix {
        float volume = 1;
        float pitch = 1;  // at 0 the sound stands still
        float side = 0;   // -1 left to 1 right; a sound with two channels keeps its own sides
        bool operator==(const Mix&) const = default;
    };

    /// Plays from this sample on.
    AudioVoice(std::shared_ptr<const AudioBuffer> buffer, int position, bool loops, const Mix& mix);
    /// The same for a sound that is read as it plays: call `Feed` each frame.
    AudioVoice(AudioDevice& device, std::unique_ptr<AudioStream> stream, int channels, int frequency, int position,
               bool loops, const Mix& mix);
    AudioVoice(const AudioVoice&) = delete;
    AudioVoice& operator=(const AudioVoice&) = delete;
    ~AudioVoice();

    void SetMix(const Mix& mix);
    void SetLoops(bool loops);
    void Feed();
    /// The device has played it to its end.
    bool HasEnded() const;

private:
    void Apply(const Mix& mix);
    /// Reads on, from the start again where the sound loops. False at its end.
    bool FillNext(uint32_t buffer);

    std::shared_ptr<const AudioBuffer> _buffer;
    uint32_t _name = 0;
    Mix _mix;
    bool _loops;

    std::unique_ptr<AudioStream> _stream;
    std::vector<uint32_t> _parts;   // of the sound, that the device plays one after another
    std::vector<uint32_t> _unused;  // those that wait to be filled
    int _frequency = 0;
    bool _isAtEnd = false;
};

/// What turns sounds into air: the loudspeakers, or a stand-in whose sound tests can measure. There is one at a time.
class AudioDevice {
public:
    /// None without a sound device. It may take a while, and any thread may call it.
    static std::unique_ptr<AudioDevice> OpenSpeakers();
    /// Plays nothing by itself: the sound is fetched with `Render`.
    static std::unique_ptr<AudioDevice> OpenLoopback(int frequency);
    ~AudioDevice();

    /// From now on voices sound on this device. Called once, on the main thread.
    void Use();
    /// No longer so when the headphones are pulled out or the sound server ends. All voices are silent then, for good.
    bool IsConnected() const;
    /// Holds all voices where they are, while the app is in the background.
    void SetPaused(bool isPaused);

    std::shared_ptr<const AudioBuffer> MakeBuffer(std::span<const int16_t> samples, int channels, int frequency);

    /// The next moment of a loopback device's sound: left and right in turn.
    void Render(std::span<float> sound);

private:
    friend class AudioBuffer;
    friend class AudioVoice;
    AudioDevice(void* device, void* context) : _device(device), _context(context) {}
    static std::unique_ptr<AudioDevice> Open(void* device, std::vector<int> attributes);

    void* _device;
    void* _context;
    std::shared_ptr<void> _life = std::make_shared<int>();  // buffers tell by it whether the device is still there
};

}  // namespace Engine
