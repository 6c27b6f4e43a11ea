#pragma once

#include "framework/core/ComeToRest.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/Draggable.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A board on which burgers are made: first the lower half of a bun, then whatever a child piles up on it, and with the
/// upper half it is a burger. It stands beside the board's `Socket`.
///
/// The lower half has a socket of its own, an `ActionSpriteAnimator`, a `FoodItem` that is off until then, and its looks
/// in a `DataHolderTransform`: the first one for several fillings, the others for a single one of that kind. Fillings
/// say their kind in a `DataHolderInt` and lie on each other as `DraggableStackable`s.
class BurgerMaking : public Behaviour, public IComeToRest, public IKeepThings {
public:
    // What lies on the board, and its own socket.
    Ref<Draggable> burgerBottomDraggable;
    Ref<Socket> socketDraggable;
    Ref<ParticleSystemEntity> psEntity;
    Ref<Actions::ActionAudioControl> burgerReadyAudioControl;
    /// The upper half has it in a `DataHolderKeyTag`.
    Ref<KeyTag> topBreadKeyTag;
    /// No finished burger fits there: the board's own kind.
    Ref<SocketTag> socketTagToDisable;
    Ref<Draggable> burgerTopDraggable;
    /// The board takes the finished burger back.
    bool ignoreEvent = false;
    /// Fillings that are still to vanish.
    std::vector<Ref<Draggable>> draggables;

    /// No filling is saved on a finished burger.
    void ComeToRest() override;
    /// The lower half stays on the board until it is a burger.
    bool IsKeeping(const Draggable& thing) const override { return IsOutOfReachBelow(GetTransform(), thing); }
    void OnStart() override;

private:
    void PreparingSocketReceive(SocketBase* board, SocketHandlerBase* bun);
    void PreparingSocketRemove(SocketBase* board, SocketHandlerBase* bun);
    void BurgerSocketReceive(SocketBase* bun, SocketHandlerBase* item);
    void ListenToBun();
    /// On the board the bun takes fillings, elsewhere it can be taken.
    void SetupBurger(bool receive);
    void GetFoodTransform();
    bool MultipleItems() const;
    void EnableFoodAndPlayParticle(Transform& insideFoodTransform);
    void FreeBurger();
    Routine IE_DestroyChildren();

    Ref<Socket> _socket;
};

}  // namespace Framework::Custom
