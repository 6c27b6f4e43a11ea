#pragma once

#include "engine/text/TextMesh.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionSpriteSwap.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A basket to throw balls into. For a coin it counts them, as long as the time runs. A `BasketballCollision2` below the
/// hoop tells it of each.
class BasketBallArcadeGame : public Behaviour {
public:
    /// Seconds.
    int32_t playTime = 0;
    Ref<TextMesh> timerText, scoreText;
    /// Whatever it receives starts a game.
    Ref<Socket> coinSocket;
    Ref<ActionSpriteSwap> onOffScreen;
    Ref<ActionAudioControl> gameOverSound;
    Ref<ParticleSystemEntity> gameOverParticle;

    /// A second coin lets the time run twice as fast.
    WIRED void StartGame();
    WIRED void ResetGame();
    WIRED void DecrementTimer();
    WIRED void GameOver();
    WIRED void IncrementScore();
    /// Counts one, if a game runs.
    WIRED void Triggered();

    bool IsPlaying() const { return _isPlaying; }

    void OnStart() override;

private:
    int32_t _timeLeft = 0, _score = 0;
    bool _isPlaying = false;
};

}  // namespace Framework::Custom
