/*
 * Lets two seated people throw a ball to each other for as long as both stay and catch it. Seats
 * and hands report who and what arrives, and each arrival tries to start a game, which needs both
 * people and a ball on one of them. One routine then flies the ball, checks the catch and turns
 * the target round, until a miss, a touch on the ball, or somebody leaving ends it. Each of these
 * ends goes through StopThrowing, which alone lets go of the ball.
 */
#include "minigames/ThrowBallGame.h"

#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {
namespace {

/// Whose hand has moved farther than this misses the ball.
constexpr float kReachOfHand = 0.2f;
/// So long the hand that has caught it stays up.
constexpr float kCatchSeconds = 0.2f;

std::array<Socket*, 2> HandsOf(const CharacterController& person) {
    return {person.socketData.handRight.Get(), person.socketData.handLeft.Get()};
}

}  // namespace

void ThrowBallGame::OnStart() {
    _catch = ReserveSoundAt(*this, throwSound);
    for (Socket* seat : {leftSocket.Get(), rightSocket.Get()}) {
        if (!seat) continue;
        seat->onReceivedHandlerBase.Add(this, &ThrowBallGame::SeatReceived);
        seat->onRemovedHandlerBase.Add(this, &ThrowBallGame::SeatRemoved);
        // Whoever sits there from the start is only noted. The throwing begins with the next
        // arrival on a seat or in a hand.
        if (seat->GetCount()) Seat(SideOf(seat), seat->ElementAt(0)->GetComponent<CharacterController>());
    }
}

// Who sits there ------------------------------------------------------------------------------------------------------

void ThrowBallGame::SeatReceived(SocketBase* seat, SocketHandlerBase* item) {
    auto* person = item->GetComponent<CharacterController>();
    if (!person) return;
    Seat(SideOf(seat), person);
    HandleOtherDraggables(*person);
    TryToStartThrowing();
}

void ThrowBallGame::Seat(Side side, CharacterController* person) {
    // Seating the same person again would add the listeners to their hands twice.
    if (!person || PersonAt(side) == person) return;
    PersonAt(side) = person;
    for (Socket* hand : HandsOf(*person))
        if (hand) hand->onReceivedHandlerBase.Add(this, &ThrowBallGame::HandReceived);
}

void ThrowBallGame::SeatRemoved(SocketBase* seat) {
    Ref<CharacterController>& person = PersonAt(SideOf(seat));
    // Must come before the person is cleared, since the routine asks that person for a hand at
    // each throw.
    StopThrowing();
    if (person)
        for (Socket* hand : HandsOf(*person))
            if (hand) hand->onReceivedHandlerBase.Remove(this, &ThrowBallGame::HandReceived);
    person = nullptr;
}

void ThrowBallGame::HandReceived(SocketBase* hand, SocketHandlerBase* item) {
    auto* thing = item->GetComponent<Draggable>();
    if (!IsThrowableBall(thing)) {
        // While somebody sits here, their hands keep nothing but the ball.
        item->DiscardFromCurrentSocket(true);
        return;
    }
    const bool isLeft = _leftCharacter && hand->GetTransform().IsBelow(_leftCharacter->GetTransform());
    // One ball is enough: who sits on the right begins anew with the new one, who sits on the left keeps it.
    if (_ball && isLeft) return;
    StopThrowing();
    TryToStartThrowing();
}

void ThrowBallGame::HandleOtherDraggables(const CharacterController& person) const {
    for (const Socket* hand : HandsOf(person)) {
        auto* held = hand ? hand->GetComponentInChildren<DraggableSocketHandler>() : nullptr;
        // What was in the hands before sitting down has not been reported by HandReceived, so it
        // is looked for here.
        if (held && !IsThrowableBall(held->GetComponent<Draggable>())) held->DiscardFromCurrentSocket(true);
    }
}

bool ThrowBallGame::IsThrowableBall(const Draggable* thing) const {
    return thing && thing->keyTag && thing->keyTag == throwableBallKeyTag;
}

Draggable* ThrowBallGame::GetThrowableBallInChildren(const CharacterController& person) const {
    for (Draggable* thing : person.GetGameObject().GetComponentsInChildren<Draggable>())
        if (IsThrowableBall(thing)) return thing;
    return nullptr;
}

Socket* ThrowBallGame::GetInnerHand(Side side) {
    // Somebody's left hand is the one farther right.
    const CharacterBase::SocketData& places = PersonAt(side)->socketData;
    return (side == Side::Left ? places.handLeft : places.handRight).Get();
}

// The ball ------------------------------------------------------------------------------------------------------------

void ThrowBallGame::TryToStartThrowing() {
    if (_ball || !_leftCharacter || !_rightCharacter) return;
    // The right side is searched first: if both have a ball, the right one throws and the left
    // one's stays where it is.
    _ball = GetThrowableBallInChildren(*_rightCharacter);
    _target = Side::Left;
    if (!_ball) {
        _ball = GetThrowableBallInChildren(*_leftCharacter);
        _target = Side::Right;
    }
    if (!_ball) return;
    _ball->onPointerDown.Add(this, &ThrowBallGame::StopThrowing);
    if (auto* handler = _ball->GetComponent<DraggableSocketHandler>()) handler->DiscardFromCurrentSocket(false);
    // Under the game the ball no longer follows the thrower's hand, and a search through either
    // person does not find it again.
    _ball->GetTransform().SetParent(&GetTransform());
    RaiseBall(*_ball);
    _flight = StartRoutine(ThrowBall());
}

Routine ThrowBallGame::ThrowBall() {
    // Asked anew for each throw, because Catch has turned the target round in the meantime.
    while (const Ref<Socket> hand = GetInnerHand(_target)) {
        const Vector2 from = _ball->GetTransform().GetPosition(), to = hand->GetTransform().GetPosition();
        BallFlight flight(from, to, ballSpeed, yCurve);
        while (_ball && flight.Move(_ball->GetTransform())) co_await NextFrame{};
        // Either may have gone while the routine waited for a frame.
        if (!_ball || !hand) break;
        // The flight aims at where the hand was at the throw. A hand that has moved by 0.1 since
        // then still catches, one that has moved by 0.2 misses.
        if ((Vector2(hand->GetTransform().GetPosition()) - to).Length() >= kReachOfHand) break;
        Catch();
    }
    StopThrowing();
}

void ThrowBallGame::Catch() {
    if (_catch) _catch->Play();
    // On a short way the last catcher's hand may still be up. It is lowered first, and its waiting
    // call is cancelled, or that call would lower the new hand too early.
    LowerHand();
    _catcher = PersonAt(_target);
    if (_target == Side::Left)
        _catcher->ChangeLeftHandState(true);
    else
        _catcher->ChangeRightHandState(true);
    CallLater(&ThrowBallGame::LowerHand, kCatchSeconds);
    _target = _target == Side::Left ? Side::Right : Side::Left;
}

void ThrowBallGame::LowerHand() {
    // Also called directly by Catch and StopThrowing, so a call that still waits has to go.
    CancelCalls(&ThrowBallGame::LowerHand);
    if (_catcher) std::exchange(_catcher, nullptr)->SetHandsToDefault();
}

void ThrowBallGame::StopThrowing() {
    StopRoutine(_flight);
    LowerHand();
    // Without a ball there is only a hand to lower, so this may be called at any time, even twice.
    if (!_ball) return;
    _ball->onPointerDown.Remove(this, &ThrowBallGame::StopThrowing);
    // Half the speed in the direction of the flight: with a ballSpeed of 4, 2 towards the right
    // person and -2 towards the left. The reference is emptied in the same step, so that a new
    // ball can be taken up.
    LetBallFall(*std::exchange(_ball, nullptr), _target == Side::Right ? ballSpeed / 2 : -ballSpeed / 2);
}

}  // namespace Framework::Custom
