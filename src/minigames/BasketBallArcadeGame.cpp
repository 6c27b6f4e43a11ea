#include "minigames/BasketBallArcadeGame.h"

#include "minigames/ScoreText.h"

namespace Framework::Custom {

constexpr size_t kBasketDigits = 2;

void BasketBallArcadeGame::OnStart() {
    // A game that the room was left with is over.
    if (onOffScreen) onOffScreen->Revert();
    if (coinSocket) coinSocket->onReceivedHandlerBase.Add(this, &BasketBallArcadeGame::StartGame);
}

void BasketBallArcadeGame::StartGame() {
    if (onOffScreen) onOffScreen->Execute();
    _isPlaying = true;
    ResetGame();
    if (scoreText) scoreText->SetText(ToScoreText(0, kBasketDigits));
    CallRepeatedly(&BasketBallArcadeGame::DecrementTimer, 1, 1);
}

void BasketBallArcadeGame::ResetGame() {
    _timeLeft = playTime;
    _score = 0;
    if (timerText) timerText->SetText(std::to_string(_timeLeft));
}

void BasketBallArcadeGame::DecrementTimer() {
    if (_timeLeft < 1) return GameOver();
    --_timeLeft;
    if (timerText) timerText->SetText(ToScoreText(_timeLeft, kBasketDigits));
}

void BasketBallArcadeGame::GameOver() {
    if (gameOverSound) gameOverSound->Execute();
    if (gameOverParticle) gameOverParticle->Play();
    CancelCalls(&BasketBallArcadeGame::DecrementTimer);
    if (onOffScreen) onOffScreen->Revert();
    _isPlaying = false;
}

void BasketBallArcadeGame::IncrementScore() {
    ++_score;
    if (scoreText) scoreText->SetText(ToScoreText(_score, kBasketDigits));
}

void BasketBallArcadeGame::Triggered() {
    if (_isPlaying) IncrementScore();
}

}  // namespace Framework::Custom
