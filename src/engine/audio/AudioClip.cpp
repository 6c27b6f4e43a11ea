#include "engine/audio/AudioClip.h"

#include <algorithm>
#include <cassert>
#include <chrono>

#include "engine/audio/AudioDevice.h"
#include "engine/core/Log.h"

namespace Engine {
namespace {

constexpr float kLoudest = 32767;
/// Sounds of up to this many samples are read within the frame that plays them first.
constexpr size_t kShortSound = 1 << 17;

template <class Result>
bool IsReady(const std::future<Result>& result) {
    return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace

AudioClip& AudioClip::Create(std::string name, int channels, int frequency, std::span<const float> samples) {
    Samples kept(samples.size());
    std::ranges::transform(samples, kept.begin(),
                           [](float s) { return static_cast<int16_t>(std::clamp(s, -1.f, 1.f) * kLoudest); });
    return Create(std::move(name), channels, frequency, std::move(kept));
}

AudioClip& AudioClip::Create(std::string name, int channels, int frequency, Samples samples) {
    assert((channels == 1 || channels == 2) && frequency > 0);
    auto& clip = *Object::Create<AudioClip>();
    clip.SetName(std::move(name));
    clip._format = {channels, frequency, static_cast<int>(samples.size()) / channels};
    clip._samples = std::move(samples);
    return clip;
}

AudioClip& AudioClip::Create(std::string name, const Format& format, std::function<Samples()> read) {
    auto& clip = *Object::Create<AudioClip>();
    clip.SetName(std::move(name));
    clip._format = format;
    clip._read = std::move(read);
    return clip;
}

AudioClip::Samples AudioClip::GetSamples() const {
    if (!_samples.empty() || !_read || _isUnreadable) return _samples;
    Samples samples = _reading.valid() ? _reading.get() : _read();
    _isUnreadable = samples.empty();
    return samples;
}

const Loudness* AudioClip::GetLoudness() const {
    if (_loudness) return &*_loudness;
    if (!_samples.empty() || !_read) return &_loudness.emplace(_samples, _format.channels);
    if (!_measuring.valid())
        _measuring = std::async(std::launch::async,
                                [read = _read, channels = _format.channels] { return Loudness(read(), channels); });
    return IsReady(_measuring) ? &_loudness.emplace(_measuring.get()) : nullptr;
}

std::unique_ptr<AudioStream> AudioClip::OpenStream() const { return _open ? _open() : nullptr; }

std::shared_ptr<const AudioBuffer> AudioClip::GetBuffer(AudioDevice& device) const {
    if (_buffer && _buffer->BelongsTo(device)) return _buffer;
    if (!_samples.empty()) return _buffer = device.MakeBuffer(_samples, _format.channels, _format.frequency);
    if (!_read || _isUnreadable) return nullptr;

    // The device keeps samples of its own, so these are dropped again.
    Samples samples;
    if (static_cast<size_t>(_format.sampleCount) * _format.channels <= kShortSound) {
        samples = _read();
    } else {
        if (!_reading.valid()) _reading = std::async(std::launch::async, _read);
        if (!IsReady(_reading)) return nullptr;
        samples = _reading.get();
    }
    _isUnreadable = samples.empty();
    if (_isUnreadable) return nullptr;
    return _buffer = device.MakeBuffer(samples, _format.channels, _format.frequency);
}

}  // namespace Engine
