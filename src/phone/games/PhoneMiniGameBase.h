#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "framework/sound/AudioController.h"
#include "phone/IShareableTask.h"
#include "phone/games/PhoneMiniGameAnimation.h"

namespace Framework::Custom {

/// A game on the phone's screen. It comes from its task's file and ends with its play: it is in no room's save. Its first
/// play starts with a button, and each ends with the score; the best one is kept for all apps of the group.
class PhoneMiniGameBase : public Behaviour, public IShareableTask {
public:
    /// Seconds; with 0 only the game itself ends it.
    int32_t gamePlayDuration = 60;
    /// All that is seen, switched off until the game fills the view.
    Ref<GameObject> minigameGameObject;
    /// What comes during play stands below it.
    Ref<Transform> gameTransform;

    /// Each frame of a play.
    Event<> OnPlayingGame;
    Event<> OnGameStarted, OnGameStopped, OnMiniGameShowed, OnMiniGameHid;

    Ref<AudioClip> miniGameOpenedSound, miniGameClosedSound, startGameSound, gameOverSound, backGroundLoopingSound,
        highScoreDefeatedSound;

    // What lies over the game, as `PhoneMiniGameUI` has it.
    Ref<Sprite> progressBarBg, progressBarFill, timerIcon, scoreBg, scoreIcon, playButton, playAgainPanel,
        playAgainButton;
    Vector2 playAgainButtonPosition{-6, -149};
    Ref<Sprite> exitButton;
    Vector2 playAgainPanelImageDimensions{380, 380}, playAgainScorePositon{-2, -28.1f}, highscorePosition{-2, -73.7f};

    bool IsGameRunning() const { return _gameIsRunning; }
    float GetTimeLeft() const { return timeLeft; }
    int32_t GetScore() const { return _score; }
    void SetScore(int32_t newScore);
    /// The best of all plays.
    int32_t GetHighscore();
    /// The finger that plays, in the world.
    PrimaryPointer GetPointer() const;

    void Execute(int32_t gameId) override;
    void Revert() override { HideMiniGame(); }
    void Stop(bool /*playSound*/) override { HideMiniGame(); }
    void End() override { HideMiniGame(); }
    WIRED void Cancel() { HideMiniGame(); }
    ShareableTag* GetTaskId() const override;

    virtual void ShowMiniGame();
    /// Back to the phone. The game is over for good.
    virtual void HideMiniGame();
    virtual void StartGame();
    virtual void StopGame();

    // Derived classes that override these call them.
    void OnCreate() override;
    void OnStart() override;

protected:
    /// A sound of this game's own; none without a clip.
    AudioController* AllocateAudioController(const Ref<AudioClip>& clip, bool loop);
    static void PlayAudioController(const Ref<AudioController>& controller);
    static void StopAudioController(const Ref<AudioController>& controller);

    float timeLeft = 60;
    Ref<PhoneMiniGameAnimation> phoneMiniGameAnimation;

private:
    Routine PlayGame();
    void StopPlaying();
    void DressOverlay();
    void ForceClose();
    void SetHighscore(int32_t newHighscore);

    Ref<PhoneMiniGameUI> _phoneMiniGameUI;
    RoutineHandle _gamePlayCoroutine;
    bool _gameIsRunning = false;
    bool _isOver = false;
    int32_t _score = 0, _highscore = 0;
    bool _highScoreDefeated = false;
    Ref<AudioController> _miniGameOpenedAudioController, _startGameAudioController, _gameOverAudioController,
        _backGroundLoopingAudioController, _highScoreDefeatedAudioController;
};

}  // namespace Framework::Custom
