#include "phone/games/PhoneMiniGameBase.h"

#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "phone/PhoneRecords.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/games/PhoneMiniGameUI.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/Shareable.h"

namespace Framework::Custom {

// Coming and going ----------------------------------------------------------------------------------------------------

void PhoneMiniGameBase::OnCreate() {
    phoneMiniGameAnimation = World::Get().scenes.FindFirst<PhoneMiniGameAnimation>();
    if (!phoneMiniGameAnimation) return Debug::LogWarning("Could not find PhoneMiniGameAnimation in scene");
    if (auto* rooms = FindManager<RoomManager>()) {
        rooms->OnRoomBeforeSave.Add(this, &PhoneMiniGameBase::ForceClose);
        rooms->OnBeforeRoomLoaded.Add(this, &PhoneMiniGameBase::ForceClose);
    }
    Transform& place = GetTransform();
    place.SetParent(&phoneMiniGameAnimation->GetTransform());
    place.SetLocalPosition({});
    place.SetLocalScale(Vector3::one);
    const Vector3 size = place.GetWorldScale();
    place.SetLocalScale({1 / size.x, 1 / size.y, 1 / size.z});
    _phoneMiniGameUI = phoneMiniGameAnimation->phoneMiniGameUI;
    if (_phoneMiniGameUI) DressOverlay();
}

void PhoneMiniGameBase::DressOverlay() {
    PhoneMiniGameUI& ui = *_phoneMiniGameUI;
    ui.Initialize(this);
    ui.ChangeProgressBarBg(progressBarBg);
    ui.ChangeProgressBarFill(progressBarFill);
    ui.ChangeTimerIcon(timerIcon);
    ui.ChangeScoreBg(scoreBg);
    ui.ChangeScoreIcon(scoreIcon);
    ui.ChangePlayButton(playButton);
    ui.ChangePlayAgainPanel(playAgainPanel);
    ui.ChangePlayAgainButton(playAgainButton);
    ui.ChangeExitButton(exitButton);
    ui.ChangePlayAgainPanelImageDimensions(playAgainPanelImageDimensions);
    ui.ChangePlayAgainButtonPosition(playAgainButtonPosition);
    ui.ChangePlayAgainScorePosition(playAgainScorePositon);
    ui.ChangeHighscorePosition(highscorePosition);
    ui.ResetToFirstStart();
    ui.SetHighscoreText(GetHighscore());
}

void PhoneMiniGameBase::OnStart() {
    _miniGameOpenedAudioController = AllocateAudioController(miniGameOpenedSound, false);
    _startGameAudioController = AllocateAudioController(startGameSound, false);
    _gameOverAudioController = AllocateAudioController(gameOverSound, false);
    _backGroundLoopingAudioController = AllocateAudioController(backGroundLoopingSound, true);
    _highScoreDefeatedAudioController = AllocateAudioController(highScoreDefeatedSound, false);
    if (phoneMiniGameAnimation)
        phoneMiniGameAnimation->OnOpeningAnimationEnded.Add(this, &PhoneMiniGameBase::ShowMiniGame);
}

void PhoneMiniGameBase::Execute(int32_t) {
    if (phoneMiniGameAnimation) phoneMiniGameAnimation->StartOpening();
}

void PhoneMiniGameBase::ShowMiniGame() {
    phoneMiniGameAnimation->OnOpeningAnimationEnded.Remove(this, &PhoneMiniGameBase::ShowMiniGame);
    const auto* phone = FindManager<PhoneSystemManager>();
    if (phone && phone->GetPhoneUI()) phone->GetPhoneUI()->EnableButton(GetTaskName());
    if (minigameGameObject) minigameGameObject->SetActive(true);
    PlayAudioController(_miniGameOpenedAudioController);
    PlayAudioController(_backGroundLoopingAudioController);
    OnMiniGameShowed();
}

void PhoneMiniGameBase::HideMiniGame() {
    if (_isOver || !phoneMiniGameAnimation) return;
    _isOver = true;
    OnMiniGameHid();
    if (auto* phone = FindManager<PhoneSystemManager>(); phone && phone->IsTaskActiveInCurrentGame(GetTaskName()))
        phone->EndActiveTask();
    phoneMiniGameAnimation->StartClosing();
    if (_phoneMiniGameUI) _phoneMiniGameUI->ResetToFirstStart();
    // The game's own sounds end with it.
    PlayEverywhere(miniGameClosedSound);
    Object::Destroy(&GetGameObject());
}

/// Its room is saved or left: nothing of the game may go on behind it.
void PhoneMiniGameBase::ForceClose() {
    if (_isOver) return;
    _isOver = true;
    OnMiniGameHid();
    StopPlaying();
    phoneMiniGameAnimation->ForceCloseMiniGame(GetTaskName());
    if (_phoneMiniGameUI) _phoneMiniGameUI->ResetToFirstStart();
    GetGameObject().SetActive(false);  // silent at once
    Object::Destroy(&GetGameObject());
}

ShareableTag* PhoneMiniGameBase::GetTaskId() const {
    const auto* shareable = GetComponent<Shareable>();
    return shareable ? shareable->shareableTag.Get() : nullptr;
}

// A play --------------------------------------------------------------------------------------------------------------

void PhoneMiniGameBase::StartGame() {
    _highScoreDefeated = false;
    OnGameStarted();
    if (_phoneMiniGameUI) _phoneMiniGameUI->CleanScreenForGamePlay();
    SetScore(0);
    if (gamePlayDuration > 0) timeLeft = static_cast<float>(gamePlayDuration);
    StopRoutine(_gamePlayCoroutine);
    _gamePlayCoroutine = StartRoutine(PlayGame());
    _gameIsRunning = true;
    PlayAudioController(_startGameAudioController);
}

Routine PhoneMiniGameBase::PlayGame() {
    for (;; co_await NextFrame{}) {
        if (gamePlayDuration <= 0) {
            OnPlayingGame();
            continue;
        }
        if (timeLeft <= 0) {
            StopGame();
            co_return;
        }
        OnPlayingGame();  // may add time
        timeLeft -= Time::Delta();
        if (_phoneMiniGameUI) _phoneMiniGameUI->UpdateTimeLeft(timeLeft);
    }
}

void PhoneMiniGameBase::StopPlaying() {
    _gameIsRunning = false;
    StopRoutine(std::exchange(_gamePlayCoroutine, {}));
}

void PhoneMiniGameBase::StopGame() {
    OnGameStopped();
    if (_phoneMiniGameUI) _phoneMiniGameUI->ShowRetrySreen();
    StopPlaying();
    PlayAudioController(_gameOverAudioController);
    if (!std::exchange(_highScoreDefeated, false)) return;
    PhoneRecords(GetManager<SaveManager>()).SetMiniGameHighScore(GetTaskName(), _highscore);
    PlayAudioController(_highScoreDefeatedAudioController);
}

void PhoneMiniGameBase::SetScore(int32_t newScore) {
    _score = newScore;
    if (GetHighscore() < _score) SetHighscore(_score);
    if (_phoneMiniGameUI) _phoneMiniGameUI->SetScoreText(_score);
}

int32_t PhoneMiniGameBase::GetHighscore() {
    auto* saves = FindManager<SaveManager>();
    _highscore = saves ? PhoneRecords(*saves).GetMiniGameHighScore(GetTaskName()) : 0;
    return _highscore;
}

void PhoneMiniGameBase::SetHighscore(int32_t newHighscore) {
    _highscore = newHighscore;
    _highScoreDefeated = true;
    if (_phoneMiniGameUI) _phoneMiniGameUI->SetHighscoreText(_highscore);
}

PrimaryPointer PhoneMiniGameBase::GetPointer() const {
    PrimaryPointer pointer = Input::Get().GetPrimaryPointer();
    const Camera* camera = phoneMiniGameAnimation ? phoneMiniGameAnimation->miniGameCamera.Get() : nullptr;
    if (camera) pointer.position = camera->ScreenToWorldPoint(pointer.position);
    return pointer;
}

// Sound ---------------------------------------------------------------------------------------------------------------

AudioController* PhoneMiniGameBase::AllocateAudioController(const Ref<AudioClip>& clip, bool loop) {
    auto* sounds = clip ? FindManager<SoundManager>() : nullptr;
    AudioController* controller = sounds ? sounds->Allocate(clip.Get(), true, false, &GetTransform()) : nullptr;
    if (controller) controller->SetLoop(loop);
    return controller;
}
void PhoneMiniGameBase::PlayAudioController(const Ref<AudioController>& controller) {
    if (controller) controller->Play();
}
void PhoneMiniGameBase::StopAudioController(const Ref<AudioController>& controller) {
    if (controller) controller->Stop();
}

}  // namespace Framework::Custom
