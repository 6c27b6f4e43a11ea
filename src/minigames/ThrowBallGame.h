#pragma once

#include "characters/CharacterController.h"
#include "minigames/BallFlight.h"

namespace Framework::Custom {

/// Two seats that face each other. As soon as somebody sits in each and one of them has the ball, they throw it to and
/// fro, until a finger takes it or one of them leaves. They hold nothing else meanwhile.
class ThrowBallGame : public Behaviour, public IComeToRest {
public:
    Ref<Socket> leftSocket, rightSocket;
    /// What the ball is.
    Ref<KeyTag> throwableBallKeyTag;
    /// How high the ball is above the straight line, over its way from 0 to 1.
    AnimationCurve yCurve = AnimationCurve::Linear();
    float ballSpeed = 1;
    /// At each catch.
    Ref<AudioClip> throwSound;

    bool IsThrowableBall(const Draggable* thing) const;
    /// The ball falls, and flies on a little.
    void StopThrowing();

    void OnStart() override;
    void ComeToRest() override { StopThrowing(); }

private:
    enum class Side { Left, Right };

    void SeatReceived(SocketBase* seat, SocketHandlerBase* item);
    void SeatRemoved(SocketBase* seat);
    void HandReceived(SocketBase* hand, SocketHandlerBase* item);
    void Seat(Side side, CharacterController* person);
    void HandleOtherDraggables(const CharacterController& person) const;
    /// In a hand, or wherever else the person has it.
    Draggable* GetThrowableBallInChildren(const CharacterController& person) const;

    void TryToStartThrowing();
    Routine ThrowBall();
    void Catch();
    void LowerHand();

    Side SideOf(const SocketBase* seat) const { return seat == leftSocket.Get() ? Side::Left : Side::Right; }
    Ref<CharacterController>& PersonAt(Side side) { return side == Side::Left ? _leftCharacter : _rightCharacter; }
    /// The one that is nearer to the partner.
    Socket* GetInnerHand(Side side);

    Ref<CharacterController> _leftCharacter, _rightCharacter;
    Ref<Draggable> _ball;
    Side _target = Side::Left;          // of the ball
    Ref<CharacterController> _catcher;  // whose hand is still up
    Ref<AudioController> _catch;
    RoutineHandle _flight;
};

}  // namespace Framework::Custom
