/*
 * Keeps track of who sits at each place and which racket they hold, and flies the ball between the
 * two places. Seats and hands report changes, and each change ends in SetRacket, which looks for
 * the racket anew and moves the listener to its ball socket. A ball received there starts the
 * rally: each flight is a pair of tweens, and the end of the vertical one chooses the next target.
 * A lost racket is noticed when the current flight ends, not at once. The ball reference is set
 * only during a rally, and EndGame may be called at any time.
 */
#include "minigames/PingPong.h"

#include <cmath>

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {
namespace {

constexpr int kCollidersInRally = 4;

Vector2 GetRandomPosition(const Collider2D& zone) {
    const Bounds area = zone.GetBounds();
    Random& random = World::Get().random;
    const float x = random.Between(area.Min().x, area.Max().x);
    return {x, random.Between(area.Min().y, area.Max().y)};
}

/// For a way that leads up by so much, or down when it is negative: it bulges upwards either way.
AnimationCurve GetArc(float rise) {
    // The tween multiplies the curve by the rise, so the strength takes the same sign and divides
    // by the size. A rise of 0.5 gives strength 2 and a first slope of 10, which makes 5 units
    // upwards; a rise of -0.5 gives -10, which makes 5 upwards again. From a size of 1 on the
    // strength stays at 1 or -1, and the arc grows with the way.
    const float strength = (rise < 0 ? -1 : 1) / std::min(std::abs(rise), 1.f);
    AnimationCurve arc;
    arc.keys = {{0, 0, 5 * strength, 5 * strength}, {1, 1, -strength, -strength}};
    return arc;
}

}  // namespace

void PingPong::OnStart() {
    const auto isComplete = [](const PlayingPlace& place) { return place.socket && place.tableZone; };
    // The handlers index two places and two sounds without asking again. When something is missing
    // none of them is attached, so no rally can start.
    if (places.size() != 2 || !std::ranges::all_of(places, isComplete) || audioHolder.size() < 2)
        return Debug::LogError("Needs two places and two sounds", this);
    for (PlayingPlace& place : places) {
        place.socket->onReceivedHandlerBase.Add(this, &PingPong::CharacterSocketReceive);
        place.socket->onRemovedHandlerBase.Add(this, &PingPong::CharacterSocketRemoved);
        // Somebody who already sits there at the start is taken in as if just arrived.
        if (place.socket->GetCount()) CharacterSocketReceive(place.socket.Get(), place.socket->ElementAt(0));
    }
}

// Who plays -----------------------------------------------------------------------------------------------------------

PingPong::PlayingPlace* PingPong::GetCurrentPlace(const SocketBase* seat) {
    const auto place =
        std::ranges::find_if(places, [&](const PlayingPlace& each) { return each.socket.Get() == seat; });
    return place == places.end() ? nullptr : &*place;
}

void PingPong::CharacterSocketReceive(SocketBase* seat, SocketHandlerBase* item) {
    PlayingPlace* place = GetCurrentPlace(seat);
    auto* person = item->GetComponent<CharacterController>();
    // The same person again would have their hands listened to twice.
    if (!place || !person || place->characterController == person) return;
    place->characterController = person;
    for (Socket* hand : {person->socketData.handRight.Get(), person->socketData.handLeft.Get()}) {
        if (!hand) continue;
        hand->onReceivedHandlerBase.Add(this, &PingPong::HandChanged);
        hand->onRemovedHandlerBase.Add(this, &PingPong::HandChanged);
    }
    SetRacket(*place);
}

void PingPong::CharacterSocketRemoved(SocketBase* seat) {
    PlayingPlace* place = GetCurrentPlace(seat);
    if (!place || !place->characterController) return;
    const CharacterBase::SocketData& hands = place->characterController->socketData;
    for (Socket* hand : {hands.handRight.Get(), hands.handLeft.Get()}) {
        if (!hand) continue;
        hand->onReceivedHandlerBase.Remove(this, &PingPong::HandChanged);
        hand->onRemovedHandlerBase.Remove(this, &PingPong::HandChanged);
    }
    // Cleared before SetRacket, which then finds no racket and lets go of the old one's ball
    // socket.
    place->characterController = nullptr;
    SetRacket(*place);
}

// A hand does not say whose it is, so the place is found by whose transform the hand is under.
void PingPong::HandChanged(SocketBase* hand) {
    for (PlayingPlace& place : places)
        if (place.characterController && hand->GetTransform().IsBelow(place.characterController->GetTransform()))
            SetRacket(place);
}

Draggable* PingPong::FindRacket(const PlayingPlace& place) const {
    if (!place.characterController) return nullptr;
    const CharacterBase::SocketData& hands = place.characterController->socketData;
    Draggable* found = nullptr;
    for (const Socket* hand : {hands.handRight.Get(), hands.handLeft.Get()})
        for (const Ref<SocketHandlerBase>& held : hand ? hand->GetElements() : std::vector<Ref<SocketHandlerBase>>()) {
            auto* thing = held ? held->GetComponent<Draggable>() : nullptr;
            if (!thing || !thing->keyTag || !(thing->keyTag == racketKeyTag)) continue;
            // The first match counts, right hand before left, unless a later one is the racket in
            // use. If the left hand plays and the right one takes a second racket, the left one's
            // replaces it here and the rally goes on.
            if (!found || place.thisRacketDraggable == thing) found = thing;
        }
    return found;
}

void PingPong::SetRacket(PlayingPlace& place) {
    Draggable* racket = FindRacket(place);
    // Hands report everything they take or lose. Without a change of racket the listener stays as
    // it is, and is not added a second time.
    if (place.thisRacketDraggable == racket) return;
    if (place.ballSocket) place.ballSocket->onReceivedHandlerBase.Remove(this, &PingPong::BallSocketReceive);
    place.thisRacketDraggable = racket;
    // Without a racket the ball socket and the zone become null too, so nothing of the old one is
    // used as a target.
    place.ballSocket = racket ? racket->GetComponentInChildren<Socket>(Include::Inactive) : nullptr;
    place.racketZone = place.ballSocket ? place.ballSocket->GetComponent<Collider2D>() : nullptr;
    if (place.ballSocket) place.ballSocket->onReceivedHandlerBase.Add(this, &PingPong::BallSocketReceive);
}

// A rally -------------------------------------------------------------------------------------------------------------

void PingPong::BallSocketReceive(SocketBase* socket, SocketHandlerBase* item) {
    auto* ball = item->GetComponent<Draggable>();
    if (!ball || !HasTwoRackets()) return;
    // A ball still flying from an earlier rally must fall before its reference is overwritten.
    EndGame();
    _server = places[0].ballSocket.Get() == socket ? 0 : 1;
    _currentCollider = 0;
    item->DiscardFromCurrentSocket(false);
    // It belongs to nobody, and nobody can take it.
    ball->GetTransform().SetParent(nullptr);
    RaiseBall(*ball);
    if (ball->draggableCollider) ball->draggableCollider->SetEnabled(false);
    _ball = ball;
    _audioIndex = 0;
    PlayHit();
    MoveBallToNextCollider();
}

void PingPong::MoveBallToNextCollider() {
    // Steps 0 and 1 belong to the other side, 2 and 3 to the server's; even steps aim at the
    // table, odd ones at the racket. With server 0 the ball goes to table 1, racket 1, table 0,
    // racket 0, and then begins again.
    const PlayingPlace& place = places[_currentCollider < 2 ? 1 - _server : _server];
    const Ref<Collider2D>& zone = _currentCollider % 2 ? place.racketZone : place.tableZone;
    if (zone)
        MoveBall(GetRandomPosition(*zone));
    else
        EndGame();
}

void PingPong::MoveBall(Vector2 end) {
    Transform& ball = _ball->GetTransform();
    const Vector2 way = end - Vector2(ball.GetPosition());
    // On a level way there would be nothing to bend.
    constexpr float kSmallestRise = 0.01f;
    // GetArc divides by the rise, so a way of 0.005 or of exactly 0 is replaced by one of -0.01.
    // The ball then ends a hair beside the chosen height.
    const float rise = std::abs(way.y) < kSmallestRise ? -kSmallestRise : way.y;
    const float seconds = way.Length() > 1.6f ? 0.65f : 0.55f;
    _sideways = TweenX(ball, end.x, seconds).SetEase(Ease::Linear);
    _upAndDown = TweenY(ball, ball.GetPosition().y + rise, seconds)
                     .SetEase(GetArc(rise))
                     .OnComplete(this, &PingPong::OnTweenComplete);
}

void PingPong::OnTweenComplete() {
    if (!_ball) return;
    if (HasTwoRackets()) {
        _currentCollider = (_currentCollider + 1) % kCollidersInRally;
        MoveBallToNextCollider();
    } else {
        EndGame();
    }
    // The ball has touched something even if the rally has just ended, so the sound is heard in
    // both cases.
    _audioIndex = 1 - _audioIndex;
    PlayHit();
}

void PingPong::PlayHit() {
    if (audioHolder[_audioIndex]) audioHolder[_audioIndex]->Execute();
}

void PingPong::EndGame() {
    _sideways.Kill();
    _upAndDown.Kill();
    if (_ball) LetBallFall(*std::exchange(_ball, nullptr), 0);
}

}  // namespace Framework::Custom
