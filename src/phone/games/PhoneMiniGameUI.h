#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Framework::Custom {

class PhoneMiniGameBase;

/// What lies over all games of the phone: the way out, the time and the score, the button that starts, and the card that
/// shows how well it went. Each game brings its own pictures for it.
class PhoneMiniGameUI : public Behaviour {
public:
    /// How the time that is left is shown: in seconds, as a bar, or both. The numbers are stored.
    enum class TimeLeftFormat { WithInt = 0, WithProgressBar = 1, Both = 2 };

    Ref<Image> progressBarBg, progressBarFill, timerIcon, scoreBg, scoreIcon;
    Ref<Button> playButton;
    Ref<Image> playAgainPanel;
    Ref<Button> playAgainButton, exitButton;
    Ref<RectTransform> playAgainScoreRectTransform, highscoreRectRectTransform, playAgainPanelImageRectTransform;
    std::vector<Ref<Text>> scoreTexts;
    Ref<Text> highscoreText;
    TimeLeftFormat timeLeftFormat = TimeLeftFormat::WithInt;
    Ref<Text> timeLeftText;
    /// What is there before the first play, and after each.
    Ref<GameObject> startUI, retryUI;

    /// From now on its buttons are those of this game.
    void Initialize(PhoneMiniGameBase* game);

    void ResetToFirstStart();
    void CleanScreenForGamePlay();
    void ShowRetrySreen();
    void UpdateTimeLeft(float timeLeft);
    void SetScoreText(int32_t score);
    void SetHighscoreText(int32_t highscore);

    // None hides the picture; the way out then can't be taken.
    void ChangeProgressBarBg(const Ref<Sprite>& sprite) { Dress(progressBarBg.Get(), sprite); }
    void ChangeProgressBarFill(const Ref<Sprite>& sprite) { Dress(progressBarFill.Get(), sprite); }
    void ChangeTimerIcon(const Ref<Sprite>& sprite) { Dress(timerIcon.Get(), sprite); }
    void ChangeScoreBg(const Ref<Sprite>& sprite) { Dress(scoreBg.Get(), sprite); }
    void ChangeScoreIcon(const Ref<Sprite>& sprite) { Dress(scoreIcon.Get(), sprite); }
    void ChangePlayButton(const Ref<Sprite>& sprite) { Dress(GetImage(playButton), sprite); }
    void ChangePlayAgainPanel(const Ref<Sprite>& sprite) { Dress(playAgainPanel.Get(), sprite); }
    void ChangePlayAgainButton(const Ref<Sprite>& sprite) { Dress(GetImage(playAgainButton), sprite); }
    void ChangeExitButton(const Ref<Sprite>& sprite);

    void ChangePlayAgainPanelImageDimensions(Vector2 dimensions);
    void ChangePlayAgainButtonPosition(Vector2 position);
    void ChangePlayAgainScorePosition(Vector2 position) { Place(playAgainScoreRectTransform.Get(), position); }
    void ChangeHighscorePosition(Vector2 position) { Place(highscoreRectRectTransform.Get(), position); }

    void OnDestroy() override;

private:
    static Image* GetImage(const Ref<Button>& button);
    static void Dress(Image* image, const Ref<Sprite>& sprite);
    static void Place(RectTransform* place, Vector2 position);
    void ForgetButtons();
    void ResetTimer();
    void FillBar(float share);

    Ref<PhoneMiniGameBase> _phoneMiniGameBase;
};

}  // namespace Framework::Custom
