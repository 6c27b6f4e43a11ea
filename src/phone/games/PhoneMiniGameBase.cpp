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
    phoneMiniGameUI = phoneMiniGameAnimation->phoneMiniGameUI;
    if (phoneMiniGameUI) DressOverlay();
}

void PhoneMiniGameBase::DressOverlay() {
    PhoneMiniGameUI& ui = *phoneMiniGameUI;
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
    miniGameOpenedAudioController = AllocateAudioController(miniGameOpenedSound, false);
    startGameAudioController = AllocateAudioController(startGameSound, false);
    gameOverAudioController = AllocateAudioController(gameOverSound, false);
    backGroundLoopingAudioController = AllocateAudioController(backGroundLoopingSound, true);
    highScoreDefeatedAudioController = AllocateAudioController(highScoreDefeatedSound, false);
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
    PlayAudioController(miniGameOpenedAudioController);
    PlayAudioController(backGroundLoopingAudioController);
    OnMiniGameShowed();
}

void PhoneMiniGameBase::HideMiniGame() {
    if (_isOver || !phoneMiniGameAnimation) return;
    _isOver = true;
    OnMiniGameHid();
    if (auto* phone = FindManager<PhoneSystemManager>(); phone && phone->IsTaskActiveInCurrentGame(GetTaskName()))
        phone->EndActiveTask();
    phoneMiniGameAnimation->StartClosing();
    if (phoneMiniGameUI) phoneMiniGameUI->ResetToFirstStart();
    // The game's own sounds end with it.
    if (auto* sounds = FindManager<SoundManager>()) sounds->Play(miniGameClosedSound.Get());
    Object::Destroy(&GetGameObject());
}

/// Its room is saved or left: nothing of the game may go on behind it.
void PhoneMiniGameBase::ForceClose() {
    if (_isOver) return;
    _isOver = true;
    OnMiniGameHid();
    StopPlaying();
    phoneMiniGameAnimation->ForceCloseMiniGame(GetTaskName());
    if (phoneMiniGameUI) phoneMiniGameUI->ResetToFirstStart();
    GetGameObject().SetActive(false);  // silent at once
    Object::Destroy(&GetGameObject());
}

ShareableTag* PhoneMiniGameBase::GetTaskId() const {
    const auto* shareable = GetComponent<Shareable>();
    return shareable ? shareable->shareableTag.Get() : nullptr;
}

// A play --------------------------------------------------------------------------------------------------------------

void PhoneMiniGameBase::StartGame() {
    highScoreDefeated = false;
    OnGameStarted();
    if (phoneMiniGameUI) phoneMiniGameUI->CleanScreenForGamePlay();
    SetScore(0);
    if (gamePlayDuration > 0) timeLeft = static_cast<float>(gamePlayDuration);
    StopRoutine(gamePlayCoroutine);
    gamePlayCoroutine = StartRoutine(PlayGame());
    gameIsRunning = true;
    PlayAudioController(startGameAudioController);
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
        if (phoneMiniGameUI) phoneMiniGameUI->UpdateTimeLeft(timeLeft);
    }
}

void PhoneMiniGameBase::StopPlaying() {
    gameIsRunning = false;
    StopRoutine(std::exchange(gamePlayCoroutine, {}));
}

void PhoneMiniGameBase::StopGame() {
    OnGameStopped();
    if (phoneMiniGameUI) phoneMiniGameUI->ShowRetrySreen();
    StopPlaying();
    PlayAudioController(gameOverAudioController);
    if (!std::exchange(highScoreDefeated, false)) return;
    PhoneRecords(*FindManager<SaveManager>()).SetMiniGameHighScore(GetTaskName(), highscore);
    PlayAudioController(highScoreDefeatedAudioController);
}

void PhoneMiniGameBase::SetScore(int32_t newScore) {
    score = newScore;
    if (GetHighscore() < score) SetHighscore(score);
    if (phoneMiniGameUI) phoneMiniGameUI->SetScoreText(score);
}

int32_t PhoneMiniGameBase::GetHighscore() {
    auto* saves = FindManager<SaveManager>();
    highscore = saves ? PhoneRecords(*saves).GetMiniGameHighScore(GetTaskName()) : 0;
    return highscore;
}

void PhoneMiniGameBase::SetHighscore(int32_t newHighscore) {
    highscore = newHighscore;
    highScoreDefeated = true;
    if (phoneMiniGameUI) phoneMiniGameUI->SetHighscoreText(highscore);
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
