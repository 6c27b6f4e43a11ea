#include "framework/sound/AudioController.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"

namespace Framework::Core {

void AudioController::OnCreate() { GetGameObject().hideFlags |= HideFlags::DontSave; }

AudioSource* AudioController::GetSource() const {
    if (!_source) {
        _source = GetComponent<AudioSource>();
        if (_source) _source->playOnWake = false;
    }
    return _source.Get();
}

// Playing -----------------------------------------------------------------------------------------------------------

void AudioController::Play(AudioClip* clip, float delay) {
    if (AudioSource* source = GetSource()) source->SetClip(clip);
    Play(delay);
}

void AudioController::Play(float delay) {
    AudioSource* source = GetSource();
    if (!source || !source->GetClip()) return;
    const float length = source->GetClip()->GetLength();
    GetGameObject().SetActive(true);
    if (delay != 0)
        StartRoutine(YPlay(delay));
    else if (GetGameObject().IsActiveInHierarchy())
        source->Play();
    OnSoundStart(this);
    CallLater(&AudioController::TellEnd, length + delay);
    // It may be used again before an earlier sound's time is up.
    CancelCalls(&AudioController::DestroyFinished);
    if (DestroyWhenFinished) CallLater(&AudioController::DestroyFinished, length + DESTROY_GAME_OBJECT_DELAY + delay);
}

Routine AudioController::YPlay(float delay) {
    co_await Seconds{delay};
    AudioSource* source = GetSource();
    if (!source) co_return;
    source->Play();
    if (DestroyWhenFinished && source->GetClip()) Destroy(&GetGameObject(), source->GetClip()->GetLength());
}

void AudioController::Stop() {
    StopAllRoutines();
    if (!IsPlaying()) return;
    GetSource()->Stop();
    CancelCalls(&AudioController::TellEnd);
}

void AudioController::DestroyFinished() {
    if (DestroyWhenFinished) Destroy(&GetGameObject());
}

// Fading ------------------------------------------------------------------------------------------------------------

void AudioController::FadeIn(float duration) {
    const AudioSource* source = GetSource();
    if (!source || !source->GetClip()) return;
    const float length = source->GetClip()->GetLength();
    StartFade(Fade::In, duration);
    OnSoundStart(this);
    CallLater(&AudioController::TellEnd, length);
}

void AudioController::FadeOut(float duration) {
    const AudioSource* source = GetSource();
    if (source && source->GetClip()) StartFade(Fade::Out, duration);
}

void AudioController::StartFade(Fade direction, float duration) {
    StopRoutine(_fade);
    if (!IsPlaying()) Play(0.f);
    _fade = StartRoutine(YFade(direction, duration));
}

Routine AudioController::YFade(Fade direction, float duration) {
    const float before = _volume;
    while (direction == Fade::In ? _volume < 1 : _volume > 0) {
        const float step = duration > 0 ? Time::Delta() / duration : 1;
        SetVolume(_volume + (direction == Fade::In ? step : -step));
        co_await NextFrame{};
    }
    if (direction == Fade::In) co_return;
    Stop();
    SetVolume(before);
    if (DestroyWhenFinished) Destroy(&GetGameObject());
}

Routine AudioController::FadeOutWithDelay(float delay, float duration) {
    const AudioSource* source = GetSource();
    if (!source || !source->GetClip()) co_return;
    if (!source->IsPlaying()) Play(0.f);
    co_await Seconds{delay};
    FadeOut(duration);
}

// Settings ----------------------------------------------------------------------------------------------------------

bool AudioController::GetLoop() const { return GetSource() && _source->GetLoop(); }
void AudioController::SetLoop(bool loop) {
    if (GetSource()) _source->SetLoop(loop);
}
bool AudioController::IsPlaying() const { return GetSource() && _source->IsPlaying(); }
float AudioController::GetPitch() const { return GetSource() ? _source->GetPitch() : 0; }
void AudioController::SetPitch(float pitch) {
    if (GetSource()) _source->SetPitch(pitch);
}
void AudioController::SetVolume(float volume) {
    _volume = Clamp01(volume);
    if (GetSource()) _source->SetVolume(_volume);
}

bool AudioController::Is3D() const { return GetSource() && _source->spatialBlend > 0; }
void AudioController::Set3D(bool is3D) {
    if (GetSource()) _source->spatialBlend = is3D ? 1 : 0;
}
void AudioController::SetParent(Transform* parent) {
    if (!parent) return;
    GetTransform().SetParent(parent);
    GetTransform().SetLocalPosition({});
}

int AudioController::GetRolloff() const {
    if (!GetSource()) return 0;
    return _source->rolloffMode == AudioRolloff::Logarithmic ? 1 : _source->rolloffMode == AudioRolloff::Linear ? 2 : 0;
}
void AudioController::SetRolloff(int rolloff) {
    if (GetSource())
        _source->rolloffMode = rolloff == 1   ? AudioRolloff::Logarithmic
                               : rolloff == 2 ? AudioRolloff::Linear
                                              : AudioRolloff::Custom;
}
float AudioController::GetMinDistance() const { return GetSource() ? _source->minDistance : 0; }
void AudioController::SetMinDistance(float distance) {
    if (GetSource()) _source->minDistance = distance > 0 && distance < MAX_DISTANCE ? distance : 1;
}
float AudioController::GetMaxDistance() const { return GetSource() ? _source->maxDistance : 0; }
void AudioController::SetMaxDistance(float distance) {
    if (GetSource()) _source->maxDistance = distance > 0 && distance < MAX_DISTANCE ? distance : MAX_DISTANCE;
}
float AudioController::GetSpread() const { return GetSource() ? _source->spread : 0; }
void AudioController::SetSpread(float share) {
    if (GetSource()) _source->spread = share > 0 && share <= 1 ? share * SPREAD_DEGREES : 0;
}

}  // namespace Framework::Core
