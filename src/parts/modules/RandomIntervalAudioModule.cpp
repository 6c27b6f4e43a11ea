#include "parts/modules/RandomIntervalAudioModule.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

RandomIntervalAudioModule::~RandomIntervalAudioModule() {
    if (managerRunner) managerRunner->StopRoutine(_routine);
    _end.End();
    if (audioController) Object::Destroy(&audioController->GetGameObject());
}

RandomIntervalAudioModule& RandomIntervalAudioModule::operator=(const RandomIntervalAudioModule& other) {
    ExecuteStarted = other.ExecuteStarted;
    ExecuteEnded = other.ExecuteEnded;
    playPercentage = other.playPercentage;
    playSoundInterval = other.playSoundInterval;
    return *this;
}

void RandomIntervalAudioModule::Setup(AudioClip* clip, Transform* newTarget) {
    audioClip = clip;
    target = newTarget;
}

void RandomIntervalAudioModule::StartPlaying() {
    if (!managerRunner) managerRunner = ManagerRunner::FindManagerRunner();
    if (!target) {
        Debug::LogWarningFormat("{0} target must be set! Call Setup() before!",
                                "Framework.Custom.RandomIntervalAudioModule");
        return;
    }
    if (!managerRunner) return;
    managerRunner->StopRoutine(_routine);
    _routine = managerRunner->StartRoutine(PlayNowAndThen());
}

void RandomIntervalAudioModule::StopPlaying() {
    if (managerRunner) managerRunner->StopRoutine(_routine);
    StopSound();
}

Routine RandomIntervalAudioModule::PlayNowAndThen() {
    while (true) {
        co_await Seconds{playSoundInterval};
        if (playPercentage > static_cast<float>(World::Get().random.Integer(0, 100))) PlaySound();
    }
}

void RandomIntervalAudioModule::PlaySound() {
    if (!audioController && audioClip && managerRunner)
        if (auto* sounds = managerRunner->GetManager<SoundManager>())
            audioController = sounds->Allocate(audioClip.Get(), true, true, target.Get());
    if (!audioController || audioController->IsPlaying()) return;
    audioController->Play();
    _end = audioController->OnSoundEnd.Add([this](AudioController*) { EndSound(); });
    OnExecuteStarted();
    ExecuteStarted.Invoke();
}

void RandomIntervalAudioModule::StopSound() {
    if (!audioController || !audioController->IsPlaying()) return;
    audioController->Stop();
    EndSound();
}

void RandomIntervalAudioModule::EndSound() {
    _end.End();
    OnExecuteEnded();
    ExecuteEnded.Invoke();
}

}  // namespace Framework::Custom
