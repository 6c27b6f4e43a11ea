#include "minigames/WhackAMole.h"

#include "minigames/ScoreText.h"

namespace Framework::Custom {
namespace {

constexpr size_t kMoleDigits = 3;
constexpr float kDuckSeconds = 0.2f;

}  // namespace

void WhackAMole::OnStart() {
    for (const Ref<ActionTransform>& mole : Live(moleActionTransforms)) {
        mole->Revert();
        if (auto* clickable = mole->GetComponent<Clickable>())
            clickable->onPointerTap.Add(this, &WhackAMole::MoleTapped);
    }
    if (coinSocket) coinSocket->onReceivedHandlerBase.Add(this, &WhackAMole::StartGame);
}

void WhackAMole::StartGame() {
    StopCalls();
    if (onOffScreen) onOffScreen->Execute();
    _timeLeft = playTime;
    _score = 0;
    CallRepeatedly(&WhackAMole::MoveRandomMoleUp, timeBetweenMoles, timeBetweenMoles);
    CallRepeatedly(&WhackAMole::DecrementTimer, 1, 1);
}

void WhackAMole::MoveRandomMoleUp() {
    if (moleActionTransforms.empty()) return;
    if (const Ref<ActionTransform> mole = World::Get().random.Pick(moleActionTransforms)) mole->Execute();
}

void WhackAMole::MoleTapped(UpInputData data) {
    IncrementScore();
    auto* clickable = dynamic_cast<Clickable*>(data.target);
    auto* mole = clickable ? clickable->GetComponent<ActionTransform>() : nullptr;
    // The action's own way back would first wait as long as a mole stays up.
    if (mole) mole->m_transform.Revert(mole->target.Get(), kDuckSeconds);
}

void WhackAMole::IncrementScore() {
    ++_score;
    if (scoreText) scoreText->SetText(ToScoreText(_score, kMoleDigits));
}

void WhackAMole::DecrementTimer() {
    if (_timeLeft < 0) return ResetGame(true);
    if (timerText) timerText->SetText(ToScoreText(_timeLeft, kMoleDigits));
    --_timeLeft;
}

void WhackAMole::ResetGame(bool shouldPlaySound) {
    if (shouldPlaySound && endGameSound) endGameSound->Execute();
    if (endGameParticleBot) endGameParticleBot->Play();
    if (endGameParticleTop) endGameParticleTop->Play();
    if (onOffScreen) onOffScreen->Revert();
    StopCalls();
    if (timerText) timerText->SetText(ToScoreText(0, kMoleDigits));
}

void WhackAMole::StopCalls() {
    CancelCalls(&WhackAMole::MoveRandomMoleUp);
    CancelCalls(&WhackAMole::DecrementTimer);
}

}  // namespace Framework::Custom
