#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioSystem.h"
#include "engine/math/Numbers.h"

namespace Engine {

void AudioSource::Play() { PlayFrom(0); }

void AudioSource::PlayFrom(double seconds) {
    if (!_clip || !IsEnabled() || !GetGameObject().IsActiveInHierarchy()) return;
    auto& audio = World::Get().GetSystem<AudioSystem>();
    if (_isStarted) audio.LetRing(*this);
    _isStarted = true;
    _variation = audio.Vary(*_clip);
    _progress = seconds * _clip->GetFrequency();
    _since = Time::Real();
    audio.Begin(*this);
}

void AudioSource::Stop() {
    if (!std::exchange(_isStarted, false)) return;
    World::Get().GetSystem<AudioSystem>().End(*this);
}

double AudioSource::GetProgress() const {
    return _progress + (Time::Real() - _since) * _clip->GetFrequency() * GetHeardPitch();
}

bool AudioSource::IsPlaying() const {
    if (!_isStarted || !_clip || _clip->GetSampleCount() == 0) return false;
    // A little less than the whole clip counts as its end: sums of frame times are not exact.
    return _loop || GetProgress() < _clip->GetSampleCount() - 0.5;
}

int AudioSource::GetSamplePosition() const {
    return IsPlaying() ? static_cast<int>(std::fmod(GetProgress(), _clip->GetSampleCount())) : 0;
}

void AudioSource::Rebase() {
    if (!IsPlaying()) return Stop();
    _progress = std::fmod(GetProgress(), _clip->GetSampleCount());
    _since = Time::Real();
}

void AudioSource::SetClip(Ref<AudioClip> clip) {
    if (clip == _clip) return;
    Stop();
    _clip = clip;
}

void AudioSource::SetVolume(float volume) { _volume = Clamp01(volume); }

void AudioSource::SetLoop(bool loop) {
    if (loop == _loop) return;
    Rebase();
    _loop = loop;
}

void AudioSource::SetPitch(float pitch) {
    if (pitch == _pitch) return;
    Rebase();
    _pitch = std::clamp(pitch, 0.f, 3.f);
}

void AudioSource::OnEnable() {
    if (playOnWake && !IsPlaying()) Play();
}

void AudioSource::OnDisable() { Stop(); }

}  // namespace Engine
