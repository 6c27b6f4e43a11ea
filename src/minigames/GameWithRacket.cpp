#include "minigames/GameWithRacket.h"

#include <cmath>

#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/extensions/SceneExtensions.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "menus/MenuCharacterBase.h"
#include "menus/MenuManager.h"

namespace Framework::Custom {
namespace {

/// Whose racket has moved farther than this misses the ball.
constexpr float kReachOfRacket = 0.1f;

/// The ball looks where it flies.
void MirrorBall(const Draggable& ball, bool isMirrored) {
    if (auto* picture = ball.GetComponentInChildren<SpriteRenderer>(Include::Inactive))
        picture->SetFlippedX(isMirrored);
}

}  // namespace

void GameWithRacket::OnStart() {
    if (auto* menus = FindManager<MenuManager>())
        if (auto* drawer = menus->GetMenuCharacter()) drawer->OnOpened.Add(this, &GameWithRacket::DrawerOpened);
    _hit = ReserveSoundAt(*this, onHitSound);
    if (!draggableSocketHandler) draggableSocketHandler = GetComponent<DraggableSocketHandler>();
    if (!ballSocket) return Debug::LogError("This will work only with a Socket for the ball", this);
    ballSocket->onReceivedHandlerBase.Add(this, &GameWithRacket::BallReceived);
    SetInHand(false);
    if (!draggableSocketHandler) return;
    draggableSocketHandler->onReceivedBySocket.Add(this, &GameWithRacket::Taken);
    draggableSocketHandler->onRemovedFromSocket.Add(this, &GameWithRacket::PutDown);
    if (Socket* holder = draggableSocketHandler->GetCurrentSocket()) Taken(holder);
}

void GameWithRacket::SetInHand(bool isInHand) {
    inHandSocket = isInHand;
    character = isInHand ? GetComponentInParent<CharacterController>(Include::Inactive) : nullptr;
    if (ballSocket->zone && ballSocket->zone->zoneCollider) ballSocket->zone->zoneCollider->SetEnabled(isInHand);
}

void GameWithRacket::Taken(Socket* hand) {
    if (hand->HasTag(socketTags)) SetInHand(true);
}

void GameWithRacket::PutDown(Socket* hand) {
    if (!hand->HasTag(socketTags)) return;
    StopBehaviour();
    SetInHand(false);
}

void GameWithRacket::BallReceived(SocketBase*, SocketHandlerBase* item) {
    // The ball of a running rally still belongs to the racket.
    if (ballSocket->GetTransform().GetChildCount() >= 2) {
        ballSocket->TryToRemove(item, true, false);
        return;
    }
    GameWithRacket* partner = FindClosestInHandRacketInScene();
    auto* ball = item->GetComponent<Draggable>();
    if (!partner || !ball) {
        ballSocket->TryToRemoveAll(true, false);
        return;
    }
    _ball = ball;
    ballSocket->TryToRemoveAll(false, false);
    RaiseBall(*ball);
    _rally = StartRoutine(MoveBallToNextRacket(this, partner));
}

GameWithRacket* GameWithRacket::FindClosestInHandRacketInScene() const {
    GameWithRacket* closest = nullptr;
    float closestDistance = 0;
    const Vector2 own = GetTransform().GetPosition();
    for (GameWithRacket* other : FindComponentsIterator<GameWithRacket>(GetGameObject().GetScene())) {
        if (other == this || !other->inHandSocket || !other->ballSocket) continue;
        const Vector2 way = Vector2(other->GetTransform().GetPosition()) - own;
        const float aside = std::abs(way.x);
        const bool isBetter =
            closest ? way.Length() < closestDistance : aside > minRacketsDistance && aside < maxRacketsDistance;
        if (!isBetter) continue;
        closest = other;
        closestDistance = way.Length();
    }
    return closest;
}

Routine GameWithRacket::MoveBallToNextRacket(Ref<GameWithRacket> start, Ref<GameWithRacket> end) {
    bool goesRight = true;
    while (start && end) {
        if (_hit) _hit->Play();
        const Vector2 from = start->GetBallPlace(), to = end->GetBallPlace();
        goesRight = to.x > from.x;
        if (_ball->draggableCollider) _ball->draggableCollider->SetEnabled(false);
        MirrorBall(*_ball, !goesRight);
        BallFlight flight(from, to, ballSpeed, yCurve);
        while (_ball && flight.Move(_ball->GetTransform())) co_await NextFrame{};
        if (!_ball) co_return;
        if (!end || (end->GetBallPlace() - to).Length() >= kReachOfRacket) break;
        std::swap(start, end);
    }
    EndRally(goesRight ? ballSpeed / 2 : -ballSpeed / 2);
}

void GameWithRacket::EndRally(float push) {
    StopRoutine(_rally);
    if (!_ball) return;
    MirrorBall(*_ball, false);
    LetBallFall(*std::exchange(_ball, nullptr), push);
}

void GameWithRacket::DrawerOpened() {
    if (character && !IsCharacterVisible(*character)) StopBehaviour();
}

bool GameWithRacket::IsCharacterVisible(const CharacterController& character) {
    const Rect view = CalculateMainCameraBounds();
    const Rect person = CalculateBoundsFromRenderers(character);  // x is its middle
    return std::abs(person.x - view.Center().x) < (person.width + view.width) / 2;
}

void GameWithRacket::ComeToRest() { EndRally(ballSpeed / 2); }

}  // namespace Framework::Custom
