#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <algorithm>
#include <cassert>
#include <cmath>

namespace Engine {
namespace {

/// What the device leaves of a sound with one channel that comes from the middle. We give it back, so that such a sound
/// and one with two channels are equally loud.
constexpr float kMiddle = 0.5957f;

/// The extensions are looked up at run time: a device may lack them.
template <class Function>
Function Find(ALCdevice* device, const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(device, name));
}

#if defined(__linux__) && !defined(__ANDROID__)
void Ignore(const char*, int, const char*, int, const char*, ...) {}

/// On a machine without a sound card ALSA fills the terminal with its troubles; one line of ours will do.
void HushAlsa() {
    void* alsa = dlopen("libasound.so.2", RTLD_LAZY);
    void* set = alsa ? dlsym(alsa, "snd_lib_error_set_handler") : nullptr;
    if (set) reinterpret_cast<int (*)(decltype(&Ignore))>(set)(&Ignore);
}
#else
void HushAlsa() {}
#endif

}  // namespace

// Buffers ---------------------------------------------------------------------------------------------------------

AudioBuffer::~AudioBuffer() {
    if (!_device.expired()) alDeleteBuffers(1, &_name);
}

bool AudioBuffer::BelongsTo(const AudioDevice& device) const { return _device.lock() == device._life; }

// Voices ----------------------------------------------------------------------------------------------------------

AudioVoice::AudioVoice(std::shared_ptr<const AudioBuffer> buffer, int position, bool loops, const Mix& mix)
    : _buffer(std::move(buffer)), _loops(loops) {
    alGetError();
    alGenSources(1, &_name);
    if (alGetError() != AL_NO_ERROR) _name = 0;  // more sounds at once than the device can play
    if (!_name) return;
    alSourcei(_name, AL_BUFFER, static_cast<ALint>(_buffer->_name));
    alSourcei(_name, AL_LOOPING, loops);
    alSourcei(_name, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcei(_name, AL_SAMPLE_OFFSET, position);
    Apply(mix);
    if (mix.pitch > 0) alSourcePlay(_name);
}

// Two seconds lie ready, so that a room that takes a moment to open does not silence the music.
constexpr int kParts = 8;
constexpr float kPartSeconds = 0.25f;

AudioVoice::AudioVoice(AudioDevice& device, std::unique_ptr<AudioStream> stream, int channels, int frequency,
                       int position, bool loops, const Mix& mix)
    : _buffer(std::make_shared<AudioBuffer>(device._life, 0, channels)),
      _loops(loops),
      _stream(std::move(stream)),
      _parts(kParts),
      _frequency(frequency) {
    alGetError();
    alGenSources(1, &_name);
    if (alGetError() != AL_NO_ERROR) _name = 0;
    if (!_name) return;
    alGenBuffers(kParts, _parts.data());
    _unused = _parts;
    _stream->Seek(position);
    Apply(mix);
    Feed();
}

AudioVoice::~AudioVoice() {
    if (!_name || _buffer->_device.expired()) return;
    alSourceStop(_name);
    alDeleteSources(1, &_name);
    if (!_parts.empty()) alDeleteBuffers(static_cast<ALsizei>(_parts.size()), _parts.data());
}

bool AudioVoice::FillNext(uint32_t buffer) {
    const int channels = _buffer->_channels;
    std::vector<int16_t> samples(static_cast<size_t>(_frequency * kPartSeconds) * channels);
    size_t count = 0;
    while (count < samples.size()) {
        const int read = _stream->Read(std::span(samples).subspan(count));
        count += static_cast<size_t>(read) * channels;
        if (count == samples.size()) break;
        if (!_loops || (read == 0 && count == 0)) {
            _isAtEnd = true;
            break;
        }
        _stream->Seek(0);
    }
    if (!count) return false;
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(count * sizeof(int16_t)), _frequency);
    alSourceQueueBuffers(_name, 1, &buffer);
    return true;
}

void AudioVoice::Feed() {
    if (!_stream || !_name) return;
    ALint played = 0, state = AL_STOPPED;
    alGetSourcei(_name, AL_BUFFERS_PROCESSED, &played);
    for (; played > 0; --played) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(_name, 1, &buffer);
        _unused.push_back(buffer);
    }
    // A part or two a frame: the first ones must not hold up the frame that starts the music.
    for (int i = 0; i < 2 && !_unused.empty() && !_isAtEnd; ++i)
        if (FillNext(_unused.back())) _unused.pop_back();
    alGetSourcei(_name, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING && _mix.pitch > 0 && _unused.size() < _parts.size()) alSourcePlay(_name);
}

void AudioVoice::SetMix(const Mix& mix) {
    if (!_name || mix == _mix) return;
    const bool stood = _mix.pitch <= 0;
    Apply(mix);
    if (stood != (mix.pitch <= 0)) (stood ? alSourcePlay : alSourcePause)(_name);
}

void AudioVoice::Apply(const Mix& mix) {
    _mix = mix;
    alSourcef(_name, AL_GAIN, mix.volume * (_buffer->_channels == 2 ? kMiddle : 1));
    if (mix.pitch > 0) alSourcef(_name, AL_PITCH, mix.pitch);
    // On a half circle in front of the listener, always at the same distance.
    const float side = std::clamp(mix.side, -1.f, 1.f);
    alSource3f(_name, AL_POSITION, side, 0, -std::sqrt(1 - side * side));
}

void AudioVoice::SetLoops(bool loops) {
    if (!_name || loops == _loops) return;
    _loops = loops;
    if (!_stream) alSourcei(_name, AL_LOOPING, loops);
}

bool AudioVoice::HasEnded() const {
    if (!_name) return true;
    ALint state = AL_STOPPED;
    alGetSourcei(_name, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED && (!_stream || _isAtEnd);
}

// The device ------------------------------------------------------------------------------------------------------

std::unique_ptr<AudioDevice> AudioDevice::OpenSpeakers() {
    HushAlsa();
    return Open(alcOpenDevice(nullptr), {});
}

std::unique_ptr<AudioDevice> AudioDevice::OpenLoopback(int frequency) {
    const auto open = Find<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
    return Open(open ? open(nullptr) : nullptr, {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                                 ALC_FLOAT_SOFT, ALC_FREQUENCY, frequency});
}

std::unique_ptr<AudioDevice> AudioDevice::Open(void* opened, std::vector<int> attributes) {
    auto* device = static_cast<ALCdevice*>(opened);
    if (!device) return nullptr;
    // The imitation of height and depth is of no use in a flat town. Many loud sounds at once are softened.
    attributes.insert(attributes.end(), {ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0});
    if (ALCcontext* context = alcCreateContext(device, attributes.data()))
        return std::unique_ptr<AudioDevice>(new AudioDevice(device, context));
    alcCloseDevice(device);
    return nullptr;
}

AudioDevice::~AudioDevice() {
    _life.reset();
    if (alcGetCurrentContext() == _context) alcMakeContextCurrent(nullptr);
    alcDestroyContext(static_cast<ALCcontext*>(_context));
    alcCloseDevice(static_cast<ALCdevice*>(_device));
}

void AudioDevice::Use() {
    alcMakeContextCurrent(static_cast<ALCcontext*>(_context));
    alDistanceModel(AL_NONE);  // the sources know how they fade with distance
    alListenerf(AL_GAIN, 1 / kMiddle);
}

bool AudioDevice::IsConnected() const {
    auto* device = static_cast<ALCdevice*>(_device);
    ALCint isConnected = ALC_TRUE;
    if (alcIsExtensionPresent(device, "ALC_EXT_disconnect")) alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
    return isConnected != ALC_FALSE;
}

void AudioDevice::SetPaused(bool isPaused) {
    auto* device = static_cast<ALCdevice*>(_device);
    const auto change = Find<LPALCDEVICEPAUSESOFT>(device, isPaused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT");
    if (change) change(device);
}

std::shared_ptr<const AudioBuffer> AudioDevice::MakeBuffer(std::span<const int16_t> samples, int channels,
                                                           int frequency) {
    ALuint name = 0;
    alGenBuffers(1, &name);
    alBufferData(name, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size_bytes()), frequency);
    return std::make_shared<AudioBuffer>(_life, name, channels);
}

void AudioDevice::Render(std::span<float> sound) {
    auto* device = static_cast<ALCdevice*>(_device);
    static const auto render = Find<LPALCRENDERSAMPLESSOFT>(device, "alcRenderSamplesSOFT");
    render(device, sound.data(), static_cast<ALCsizei>(sound.size() / 2));
}

}  // namespace Engine
