#pragma once

#include "characters/CharacterController.h"
#include "minigames/BallFlight.h"
#include "rules/actions/ActionAudioControl.h"

namespace Framework::Custom {

/// A table for two. When both players hold a racket, a ball that is laid on one of them flies to and fro by itself, by way
/// of the table, until a racket is taken away.
class PingPong : public Behaviour, public IComeToRest {
public:
    struct RECORD PlayingPlace {
        Ref<Socket> socket;
        /// This side's half of the table.
        Ref<Collider2D> tableZone;

        // Follow from who is there.
        UNSAVED Ref<CharacterController> characterController;
        UNSAVED Ref<Draggable> thisRacketDraggable;
        UNSAVED Ref<Socket> ballSocket;
        /// Where the ball is hit.
        UNSAVED Ref<Collider2D> racketZone;
    };

    /// Two that face each other.
    std::vector<PlayingPlace> places;
    /// What a racket is.
    Ref<KeyTag> racketKeyTag;
    /// Two sounds, heard in turn.
    std::vector<Ref<Actions::ActionAudioControl>> audioHolder;

    bool IsPlaying() const { return static_cast<bool>(_ball); }
    /// The ball falls.
    void EndGame();

    void OnStart() override;
    void ComeToRest() override { EndGame(); }

private:
    void CharacterSocketReceive(SocketBase* seat, SocketHandlerBase* item);
    void CharacterSocketRemoved(SocketBase* seat);
    void HandChanged(SocketBase* hand);
    void BallSocketReceive(SocketBase* socket, SocketHandlerBase* item);
    PlayingPlace* GetCurrentPlace(const SocketBase* seat);
    /// The one that was used so far, as long as it is still in a hand.
    void SetRacket(PlayingPlace& place);
    Draggable* FindRacket(const PlayingPlace& place) const;
    bool HasTwoRackets() const { return places[0].thisRacketDraggable && places[1].thisRacketDraggable; }

    void MoveBall(Vector2 end);
    void MoveBallToNextCollider();
    void OnTweenComplete();
    void PlayHit();

    Ref<Draggable> _ball;
    int _server = 0;           // the place where the ball was laid on the racket
    int _currentCollider = 0;  // the other half of the table, the other racket, this half, this racket
    int _audioIndex = 0;
    Tween _sideways, _upAndDown;
};

}  // namespace Framework::Custom
