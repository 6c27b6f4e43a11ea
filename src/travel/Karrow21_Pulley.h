#pragma once

#include "engine/content/Guid.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "rooms/navigation/RoomNavigator.h"
#include "rules/actions/ActionTransform.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A platform on ropes. A lever lowers it, and whoever and whatever stands on it then goes on to the street.
class Karrow21_Pulley final : public Behaviour, public IComeToRest, public IKeepThings {
public:
    /// Has the `RoomNavigator` to the street.
    GuidReference streetNavigatorReference;
    Ref<Socket> characterSocket, objectsSocket;
    Ref<Transform> transformToMove;
    Ref<Clickable> lever;
    Ref<Actions::ActionTransform> leverAction;
    /// Its height when it is down; up it is at 0.
    float YPositionToMove = 0;
    float speed = 1;
    FrameworkEvent onPulleyGoesDownStart, onPulleyGoesDownEnd, onPulleyGoesUpStart, onPulleyGoesUpEnd;

    /// Up at once. The next pull still leads the way that it would have led.
    void ComeToRest() override;
    /// Nobody reaches who is below the edge.
    bool IsKeeping(const Draggable& thing) const override;

    void OnStart() override;

private:
    void Lever_onPointerTap();
    void TakeObjectsToStreet();
    void TellUp() { onPulleyGoesUpEnd.Invoke(); }
    Tween MovePlatform(float height);
    static void AddTravellers(RoomNavigator& navigator, const Ref<Socket>& socket);

    bool _isGoingDown = false;
};

}  // namespace Framework::Custom
