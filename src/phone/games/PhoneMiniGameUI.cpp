#include "phone/games/PhoneMiniGameUI.h"

#include "engine/math/Numbers.h"
#include "framework/core/Debug.h"
#include "phone/games/PhoneMiniGameBase.h"

namespace Framework::Custom {

void PhoneMiniGameUI::Initialize(PhoneMiniGameBase* game) {
    _phoneMiniGameBase = game;
    if (!game) return Debug::LogWarning("phoneMiniGameBase not found");
    ForgetButtons();
    if (playButton) playButton->OnClick.Add(game, &PhoneMiniGameBase::StartGame);
    if (playAgainButton) playAgainButton->OnClick.Add(game, &PhoneMiniGameBase::StartGame);
    if (exitButton) exitButton->OnClick.Add(game, &PhoneMiniGameBase::HideMiniGame);
}

void PhoneMiniGameUI::OnDestroy() { ForgetButtons(); }

void PhoneMiniGameUI::ForgetButtons() {
    for (const Ref<Button>& button : Live(playButton, playAgainButton, exitButton)) button->OnClick.Clear();
}

// Screens -------------------------------------------------------------------------------------------------------------

void PhoneMiniGameUI::ResetToFirstStart() {
    if (retryUI) retryUI->SetActive(false);
    if (startUI) startUI->SetActive(true);
    ResetTimer();
    SetScoreText(0);
}

void PhoneMiniGameUI::CleanScreenForGamePlay() {
    if (startUI) startUI->SetActive(false);
    if (retryUI) retryUI->SetActive(false);
    ResetTimer();
}

void PhoneMiniGameUI::ShowRetrySreen() {
    if (retryUI) retryUI->SetActive(true);
}

void PhoneMiniGameUI::SetScoreText(int32_t score) {
    for (const Ref<Text>& text : Live(scoreTexts)) text->text = std::to_string(score);
}
void PhoneMiniGameUI::SetHighscoreText(int32_t highscore) {
    if (highscoreText) highscoreText->text = std::to_string(highscore);
}

// Time ----------------------------------------------------------------------------------------------------------------

void PhoneMiniGameUI::ResetTimer() {
    if (timeLeftText && _phoneMiniGameBase) timeLeftText->text = std::to_string(_phoneMiniGameBase->gamePlayDuration);
    FillBar(1);
}

void PhoneMiniGameUI::UpdateTimeLeft(float timeLeft) {
    if (!_phoneMiniGameBase) return;
    if (timeLeftText && timeLeftFormat != TimeLeftFormat::WithProgressBar)
        timeLeftText->text = std::to_string(static_cast<int>(std::ceil(timeLeft)));
    const auto duration = static_cast<float>(_phoneMiniGameBase->gamePlayDuration);
    if (timeLeftFormat == TimeLeftFormat::WithProgressBar)
        FillBar(timeLeft / duration);
    else if (timeLeftFormat == TimeLeftFormat::Both && progressBarFill)
        FillBar(progressBarFill->fillAmount - Time::Delta() / duration);
}

/// The picture keeps its round ends: it gets shorter, in the room that its parent gives it.
void PhoneMiniGameUI::FillBar(float share) {
    if (!progressBarFill) return;
    progressBarFill->fillAmount = Clamp01(share);
    RectTransform& rect = progressBarFill->GetRectTransform();
    if (progressBarFill->type == ImageType::Sliced)
        rect.SetAnchorMax({progressBarFill->fillAmount, rect.GetAnchorMax().y});
}

// Looks ---------------------------------------------------------------------------------------------------------------

Image* PhoneMiniGameUI::GetImage(const Ref<Button>& button) { return button ? button->GetComponent<Image>() : nullptr; }

void PhoneMiniGameUI::Dress(Image* image, const Ref<Sprite>& sprite) {
    if (!image) return;
    image->sprite = sprite;
    image->SetEnabled(static_cast<bool>(sprite));
}

void PhoneMiniGameUI::ChangeExitButton(const Ref<Sprite>& sprite) {
    if (!exitButton) return;
    if (Image* image = GetImage(exitButton); image && sprite) image->sprite = sprite;
    exitButton->SetEnabled(static_cast<bool>(sprite));
}

void PhoneMiniGameUI::Place(RectTransform* place, Vector2 position) {
    if (place) place->SetAnchoredPosition(position);
}
void PhoneMiniGameUI::ChangePlayAgainPanelImageDimensions(Vector2 dimensions) {
    if (playAgainPanelImageRectTransform) playAgainPanelImageRectTransform->SetSizeDelta(dimensions);
}
void PhoneMiniGameUI::ChangePlayAgainButtonPosition(Vector2 position) {
    if (playAgainButton) Place(playAgainButton->GetComponent<RectTransform>(), position);
}

}  // namespace Framework::Custom
