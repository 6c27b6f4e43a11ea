#pragma once

#include "characters/CharacterController.h"
#include "minigames/BallFlight.h"

namespace Framework::Custom {

/// A racket. Somebody who holds one hits a ball that is laid on it over to somebody else with a racket, who hits it back,
/// and so on until one of them has moved. The racket that got the ball drives the whole rally.
class GameWithRacket : public Behaviour, public IComeToRest {
public:
    /// Its own one when none is given.
    Ref<DraggableSocketHandler> draggableSocketHandler;
    /// What counts as a hand.
    std::vector<Ref<SocketTag>> socketTags;
    bool inHandSocket = false;
    /// Holds nothing but the ball.
    Ref<Socket> ballSocket;
    float ballSpeed = 1;
    /// How high the ball is above the straight line, over its way from 0 to 1.
    AnimationCurve yCurve = AnimationCurve::Linear();
    // How far to the side a partner stands.
    float maxRacketsDistance = 7;
    float minRacketsDistance = 2;
    Ref<AudioClip> onHitSound;
    /// Who holds it.
    Ref<CharacterController> character;

    /// None while nobody stands at the right distance. Once somebody does, a nearer one at any distance is preferred.
    GameWithRacket* FindClosestInHandRacketInScene() const;
    /// The ball falls straight down.
    void StopBehaviour() { EndRally(0); }
    static bool IsCharacterVisible(const CharacterController& character);

    void OnStart() override;
    void ComeToRest() override;

private:
    void Taken(Socket* hand);
    void PutDown(Socket* hand);
    void BallReceived(SocketBase* socket, SocketHandlerBase* item);
    void DrawerOpened();
    Routine MoveBallToNextRacket(Ref<GameWithRacket> start, Ref<GameWithRacket> end);
    void EndRally(float push);
    void SetInHand(bool isInHand);
    Vector2 GetBallPlace() const { return ballSocket->GetTransform().GetPosition(); }

    Ref<AudioController> _hit;
    Ref<Draggable> _ball;  // while a rally is on
    RoutineHandle _rally;
};

}  // namespace Framework::Custom
