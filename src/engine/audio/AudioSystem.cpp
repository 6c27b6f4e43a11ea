#include "engine/audio/AudioSystem.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "engine/core/Log.h"

namespace Engine {
namespace {

/// How far the listener stands in front of the picture, as far as left and right go: a sound that passes does not leap
/// from one side to the other.
constexpr float kListenerDepth = 5;

/// How long a voice goes on after its source: to fall silent, or to finish what the device has yet to play.
constexpr int64_t kFadingFrames = 2, kFinishingFrames = 30;

float Fade(const AudioSource& source, float distance) {
    if (distance <= source.minDistance) return 1;
    if (source.rolloffMode == AudioRolloff::Logarithmic)
        return source.minDistance / std::min(distance, std::max(source.minDistance, source.maxDistance));
    return distance < source.maxDistance
               ? 1 - (distance - source.minDistance) / (source.maxDistance - source.minDistance)
               : 0;
}

}  // namespace

void AudioSystem::OpenSpeakers() { _opening = std::async(std::launch::async, &AudioDevice::OpenSpeakers); }

void AudioSystem::SetDevice(std::unique_ptr<AudioDevice> device) {
    for (Playing& playing : _playing) playing.voice.reset();
    _ending.clear();
    _device = std::move(device);
    if (!_device) return;
    _device->Use();
    if (_isPaused) _device->SetPaused(true);
}

void AudioSystem::SetPaused(bool isPaused) {
    if (std::exchange(_isPaused, isPaused) != isPaused && _device) _device->SetPaused(isPaused);
}

void AudioSystem::Begin(AudioSource& source) {
    // At once, not at the end of the frame: a child hears the tap.
    Refresh(_playing.emplace_back(Playing{&source, nullptr}));
}

void AudioSystem::End(const AudioSource& source) {
    const auto found = std::ranges::find(_playing, &source, [](const Playing& p) { return p.source.Get(); });
    if (found == _playing.end()) return;
    if (found->voice) {
        // It fades within a frame: a sound that is cut off clicks.
        AudioVoice::Mix silence = Hear(source);
        silence.volume = 0;
        found->voice->SetMix(silence);
        _ending.push_back({std::move(found->voice), World::Get().clock.frame + kFadingFrames});
    }
    _playing.erase(found);
}

void AudioSystem::Run(FramePhase) {
    if (_opening.valid() && _opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        SetDevice(_opening.get());
        if (!_device) Log::Info("There is no sound device: the town stays silent");
    }
    if (!_ending.empty()) {
        const int64_t frame = World::Get().clock.frame;
        std::erase_if(_ending, [=](const Ending& e) { return e.stopFrame <= frame || e.voice->HasEnded(); });
    }
    for (size_t i = 0; i < _playing.size();) {
        Playing& playing = _playing[i];
        if (playing.source && playing.source->IsPlaying()) {
            Refresh(playing);
            ++i;
            continue;
        }
        // The device is a little behind the clock, so it plays the last samples in peace.
        if (playing.voice) _ending.push_back({std::move(playing.voice), World::Get().clock.frame + kFinishingFrames});
        std::swap(playing, _playing.back());
        _playing.pop_back();
    }
}

void AudioSystem::Refresh(Playing& playing) {
    if (!_device) return;
    const AudioSource& source = *playing.source;
    if (playing.voice) {
        playing.voice->SetMix(Hear(source));
        playing.voice->SetLoops(source.GetLoop());
    } else if (auto buffer = source.GetClip()->GetBuffer(*_device)) {
        playing.voice =
            std::make_unique<AudioVoice>(std::move(buffer), source.GetSamplePosition(), source.GetLoop(), Hear(source));
    }
}

AudioVoice::Mix AudioSystem::Hear(const AudioSource& source) const {
    AudioVoice::Mix mix{source.mute ? 0 : source.GetVolume() * volume, source.GetPitch(), source.stereoPan};
    if (source.outputMixerGroup) mix.volume *= source.outputMixerGroup->volume;
    if (source.spatialBlend > 0 && !_listeners.empty()) {
        const float blend = std::min(source.spatialBlend, 1.f);
        const Vector2 way = source.GetTransform().GetPosition() - _listeners.back()->GetTransform().GetPosition();
        const float side = way.x / std::sqrt(way.SquaredLength() + kListenerDepth * kListenerDepth);
        mix.volume *= 1 + (Fade(source, way.Length()) - 1) * blend;
        mix.side += (side * (1 - source.spread / 360) - mix.side) * blend;
    }
    return mix;
}

}  // namespace Engine
