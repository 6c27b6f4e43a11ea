/*
 * Turns a ball laid in the socket into a shot at a random point between the two posts, and gives
 * the gatekeeper the same x at that moment. Arrival and coming to rest both end the shot by
 * emptying the socket, and so does whoever takes the ball out. The clean-up therefore stands in
 * one place, the handler for the removal.
 */
#include "minigames/Karrow21_FootBallPlayer.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void Karrow21_FootBallPlayer::OnStart() {
    if (!ballSocket) return;
    ballSocket->onReceivedHandlerBase.Add(this, &Karrow21_FootBallPlayer::BallReceived);
    ballSocket->onRemovedHandlerBase.Add(this, &Karrow21_FootBallPlayer::BallRemoved);
}

void Karrow21_FootBallPlayer::BallReceived(SocketBase*, SocketHandlerBase* item) {
    if (!leftLimitToHitBall || !rightLimitToHitBall) return;
    Random& random = World::Get().random;
    const Vector2 post = leftLimitToHitBall->GetPosition();
    const float x = random.Between(post.x, rightLimitToHitBall->GetPosition().x);
    _flight = TweenPosition(item->GetTransform(), {x, post.y, 0}, 0)
                  .SetSpeed(random.Between(ballSpeed.x, ballSpeed.y))
                  .OnComplete(this, &Karrow21_FootBallPlayer::RemoveBallFromSocket);
    CallLater(&Karrow21_FootBallPlayer::ChangeSortingOrderOnSocket, changeSortingDelay);
    if (gateKeeper) gateKeeper->DefendGate(x);
}

void Karrow21_FootBallPlayer::RemoveBallFromSocket() {
    if (ballSocket) ballSocket->TryToRemoveAll(true, false);
}

void Karrow21_FootBallPlayer::BallRemoved() {
    _flight.Kill();
    // A shot may end before changeSortingDelay is over; the late call would then bring the empty
    // socket's group to the front again.
    CancelCalls(&Karrow21_FootBallPlayer::ChangeSortingOrderOnSocket);
    SetSortingOrder(ballEndSortingOrder);
}

void Karrow21_FootBallPlayer::ComeToRest() {
    // A ball that never flew, because a post is missing, stays where it lies.
    if (_flight.IsActive()) RemoveBallFromSocket();
}

void Karrow21_FootBallPlayer::SetSortingOrder(int32_t order) const {
    if (socketSortingGroup) socketSortingGroup->SetSortingOrder(order);
}

}  // namespace Framework::Custom
