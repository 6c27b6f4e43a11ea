#pragma once

#include "engine/text/TextMesh.h"
#include "framework/core/ComeToRest.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionSpriteSwap.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A meadow with moles that peep out for a coin. Each tap on one counts, until the time is over. Nobody comes back to a
/// game that has begun: it ends when the room is left.
class WhackAMole : public Behaviour, public IComeToRest {
public:
    // Seconds.
    float timeBetweenMoles = 0.5f;
    int32_t playTime = 0;

    Ref<ActionSpriteSwap> onOffScreen;
    /// Each lets a mole come up. The mole itself, which can be tapped, is the object that it stands on.
    std::vector<Ref<ActionTransform>> moleActionTransforms;
    Ref<TextMesh> scoreText, timerText;
    /// Whatever it receives starts a game.
    Ref<Socket> coinSocket;
    Ref<ActionAudioControl> endGameSound;
    Ref<ParticleSystemEntity> endGameParticleTop, endGameParticleBot;

    /// Begins anew where one is under way.
    WIRED void StartGame();
    WIRED void ResetGame(bool shouldPlaySound);
    WIRED void MoveRandomMoleUp();
    WIRED void DecrementTimer();
    WIRED void IncrementScore();

    void OnStart() override;
    void ComeToRest() override {
        if (IsActiveAndEnabled()) ResetGame(false);
    }

private:
    /// The calls that keep a game going.
    void StopCalls();
    /// It doesn't stay up to be tapped again.
    void MoleTapped(UpInputData data);

    int32_t _score = 0, _timeLeft = 0;
};

}  // namespace Framework::Custom
