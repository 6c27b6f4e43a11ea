#include "ambience/music/LoudnessAudioControlBase.h"

#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

constexpr float kSilence = 0.001f;

void LoudnessAudioControlBase::OnStart() {
    if (audioClip) FindBands();
    if (!sourceParent) sourceParent = &GetTransform();
    if (auto* sounds = FindManager<SoundManager>())
        audioController = sounds->Allocate(audioClip.Get(), true, is3D, sourceParent.Get());
    if (audioController) audioController->SetLoop(loop);
    if (isOn) StartSound();
}

void LoudnessAudioControlBase::SetAudioClip(AudioClip* clip) {
    audioClip = clip;
    if (AudioSource* source = GetSource()) source->SetClip(clip);
    _hasBands = false;
    FindBands();
}

// Playing -------------------------------------------------------------------------------------------------------------

void LoudnessAudioControlBase::StartSound() {
    const AudioSource* source = GetSource();
    if (!source || !source->GetClip()) return;
    audioController->Play();
    Started.Invoke();
    OnSoundStart();
    StartRoutine(SoundPlaying());
    if (!loop) CallLater(&LoudnessAudioControlBase::StopSound, source->GetClip()->GetLength());
    isOn = true;
}

void LoudnessAudioControlBase::StopSound() {
    if (audioController) audioController->Stop();
    CancelCalls();
    StopAllRoutines();
    SoundStopped();
}

void LoudnessAudioControlBase::SoundStopped() {
    isOn = false;
    Stopped.Invoke();
    OnSoundStop();
}

Routine LoudnessAudioControlBase::SoundPlaying() {
    while (true) {
        co_await Seconds{coolDown};
        if (FindBands()) SortLoudnessToInterval(GetLoudness());
    }
}

// Measuring -----------------------------------------------------------------------------------------------------------

float LoudnessAudioControlBase::GetLoudness(int timeSample) {
    const Loudness* loudness = audioClip ? audioClip->GetLoudness() : nullptr;
    return loudness ? loudness->GetMean(timeSample, CONST_sampleDataLength) : 0;
}

float LoudnessAudioControlBase::GetLoudness() {
    const AudioSource* source = GetSource();
    return source ? GetLoudness(source->GetSamplePosition()) : 0;
}

bool LoudnessAudioControlBase::FindBands() {
    if (!_hasBands && (!audioClip || audioClip->GetLoudness())) {
        SetMinMaxLoudness();
        _hasBands = true;
    }
    return _hasBands;
}

void LoudnessAudioControlBase::SetMinMaxLoudness() {
    minLoudness = 100;
    maxLoudness = -100;
    const int blocks = audioClip ? audioClip->GetSampleCount() / CONST_sampleDataLength : 0;
    for (int block = 0; block < blocks; ++block) {
        const float loudness = GetLoudness(block * CONST_sampleDataLength);
        minLoudness = std::min(minLoudness, loudness);
        maxLoudness = std::max(maxLoudness, loudness);
    }
    CalculateIntervals();
}

void LoudnessAudioControlBase::CalculateIntervals() {
    const float step = (maxLoudness - minLoudness) / static_cast<float>(loudnessIntervals.size());
    for (size_t i = 0; i < loudnessIntervals.size(); ++i)
        loudnessIntervals[i].intervalLimit = {minLoudness + step * static_cast<float>(i),
                                              minLoudness + step * static_cast<float>(i + 1)};
}

void LoudnessAudioControlBase::SortLoudnessToInterval(float loudness) {
    if (loudness < kSilence) return LoudnessIsZero();
    for (size_t i = 0; i < loudnessIntervals.size(); ++i) {
        const Vector2 limits = loudnessIntervals[i].intervalLimit;
        if (loudness <= limits.x || loudness >= limits.y) continue;
        OnLoudnessReachedInterval(static_cast<int>(i));
        LoudnessSorted(static_cast<int>(i));
    }
}

void LoudnessAudioControlBase::LoudnessSorted(int index) { loudnessIntervals[index].LoudnessReachedInterval.Invoke(); }

void LoudnessAudioControlBase::LoudnessIsZero() {
    SilentSound.Invoke();
    OnSilentSound();
}

}  // namespace Framework::Custom
