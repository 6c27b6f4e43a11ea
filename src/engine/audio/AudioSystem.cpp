#include "engine/audio/AudioSystem.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <limits>

#include "engine/core/Log.h"

namespace Engine {
namespace {

/// How far the listener stands in front of the picture, as far as left and right go: a sound that passes does not leap
/// from one side to the other.
constexpr float kListenerDepth = 5;

/// So many sounds that begin within so many seconds are heard in full; further ones get quieter, so that a dropped
/// basket of things is not much louder than two of them.
constexpr float kLoudCrowd = 2;
constexpr double kCrowdSeconds = 0.1;

/// How long a voice goes on after its source: to fall silent, or to finish what the device has yet to play.
constexpr int64_t kFadingFrames = 2, kFinishingFrames = 30;
constexpr int64_t kNoFrame = std::numeric_limits<int64_t>::max();

/// Music and rain lose two thirds of their volume in so many seconds, so that rooms follow each other smoothly.
constexpr float kFadingSeconds = 0.2f, kSilence = 0.01f;

/// How long a search for another device waits after the one before.
constexpr double kSearchSeconds = 3;

/// No sound of more seconds outlasts its room.
constexpr float kShortSeconds = 2;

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
    const float share = source.GetLoop() ? 1 : ShareOfCrowd();
    // At once, not at the end of the frame: a child hears the tap.
    Refresh(_playing.emplace_back(Playing{&source, nullptr, share}));
}

float AudioSystem::ShareOfCrowd() {
    const double now = Time::Real();
    _crowd = _crowd * static_cast<float>(std::exp((_crowdTime - now) / kCrowdSeconds)) + 1;
    _crowdTime = now;
    return std::min(1.f, kLoudCrowd / _crowd);
}

float AudioSystem::Vary(const AudioClip& clip) {
    const float octaves = clip.GetVariation();
    return octaves > 0 ? std::exp2(_random.Between(-octaves, octaves)) : 1;
}

void AudioSystem::LetRing(const AudioSource& source) {
    if (source.GetLoop() || source.GetPitch() <= 0) return End(source);
    const auto found = std::ranges::find(_playing, &source, [](const Playing& p) { return p.source.Get(); });
    if (found == _playing.end()) return;
    // It leaves by itself as soon as the device has played it.
    if (found->voice) _ending.push_back({std::move(found->voice), kNoFrame});
    _playing.erase(found);
}

void AudioSystem::LetShortSoundsRing() {
    std::vector<const AudioSource*> sources;
    for (const Playing& playing : _playing) sources.push_back(playing.source.Get());
    for (const AudioSource* source : sources)
        if (source && source->IsPlaying() && !source->GetLoop() && source->GetClip()->GetLength() <= kShortSeconds)
            LetRing(*source);
}

void AudioSystem::End(const AudioSource& source) {
    const auto found = std::ranges::find(_playing, &source, [](const Playing& p) { return p.source.Get(); });
    if (found == _playing.end()) return;
    if (found->voice) {
        Ending& ending = _ending.emplace_back(Ending{std::move(found->voice), kNoFrame, Hear(source, found->share)});
        if (source.GetClip()->GetChannels() == 1) ending.fading.volume = kSilence;
        FadeOn(ending);
    }
    _playing.erase(found);
}

void AudioSystem::FadeOn(Ending& ending) {
    ending.fading.volume *= std::exp(-Time::UnscaledDelta() / kFadingSeconds);
    if (ending.fading.volume <= kSilence) {
        // Even this takes a frame: a sound that is cut off clicks.
        ending.fading.volume = 0;
        ending.stopFrame = World::Get().clock.frame + kFadingFrames;
    }
    ending.voice->SetMix(ending.fading);
}

void AudioSystem::FollowDevice() {
    if (_opening.valid()) {
        if (_opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        SetDevice(_opening.get());
        if (!_device && !_isDeviceLost) Log::Info("There is no sound device: the town stays silent");
        if (_device) _isDeviceLost = false;
    } else if (_device && !_device->IsConnected()) {
        SetDevice(nullptr);
        _isDeviceLost = true;
    } else if (_isDeviceLost && Time::Real() >= _nextSearch) {
        _nextSearch = Time::Real() + kSearchSeconds;
        OpenSpeakers();
    }
}

void AudioSystem::Run(FramePhase) {
    FollowDevice();
    if (!_ending.empty()) {
        const int64_t frame = World::Get().clock.frame;
        for (Ending& ending : _ending) {
            if (ending.fading.volume > 0) FadeOn(ending);
            ending.voice->Feed();
        }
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
        playing.voice->SetMix(Hear(source, playing.share));
        playing.voice->SetLoops(source.GetLoop());
        playing.voice->Feed();
    } else if (auto stream = source.GetClip()->OpenStream()) {
        const AudioClip& clip = *source.GetClip();
        playing.voice =
            std::make_unique<AudioVoice>(*_device, std::move(stream), clip.GetChannels(), clip.GetFrequency(),
                                         source.GetSamplePosition(), source.GetLoop(), Hear(source, playing.share));
    } else if (auto buffer = source.GetClip()->GetBuffer(*_device)) {
        playing.voice = std::make_unique<AudioVoice>(std::move(buffer), source.GetSamplePosition(), source.GetLoop(),
                                                     Hear(source, playing.share));
    }
}

AudioVoice::Mix AudioSystem::Hear(const AudioSource& source, float share) const {
    AudioVoice::Mix mix{source.mute ? 0 : source.GetVolume() * volume * share, source.GetHeardPitch(),
                        source.stereoPan};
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
