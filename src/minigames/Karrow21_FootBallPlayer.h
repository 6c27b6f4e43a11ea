#pragma once

#include "framework/core/ComeToRest.h"
#include "minigames/Karrow21_FootBallGatekeeper.h"

namespace Framework::Custom {

/// Shoots a ball that is laid before it at the goal, anywhere between two posts.
class Karrow21_FootBallPlayer : public Behaviour, public IComeToRest {
public:
    /// Told where the ball will come; may be missing.
    Ref<Karrow21_FootBallGatekeeper> gateKeeper;
    Ref<Socket> ballSocket;
    /// The ends of the goal line. The left one says how high it is.
    Ref<Transform> leftLimitToHitBall, rightLimitToHitBall;
    /// The slowest and the fastest, in units a second.
    Vector2 ballSpeed;
    // The ball is drawn in front a little after the shot, and as before at its end.
    float changeSortingDelay = 0.1f;
    int32_t ballStartSortingOrder = 550;
    int32_t ballEndSortingOrder = 250;
    Ref<SortingGroup> socketSortingGroup;

    WIRED void ChangeSortingOrderOnSocket() { SetSortingOrder(ballStartSortingOrder); }
    /// Ends the shot: the ball falls.
    WIRED void RemoveBallFromSocket();

    void OnStart() override;
    void ComeToRest() override;

private:
    void BallReceived(SocketBase* socket, SocketHandlerBase* item);
    void BallRemoved();
    void SetSortingOrder(int32_t order) const;

    Tween _flight;
};

}  // namespace Framework::Custom
