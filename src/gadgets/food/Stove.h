#pragma once

#include "gadgets/food/FoodItem.h"
#include "rules/actions/ActionParticleSystemControl.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// One plate of a stove. While it is on, the food in the pan that stands on it cooks, and a kettle begins to steam. Pans
/// and kettles are things with a socket of their own; a kettle has the word "kettle" in a `DataHolderString`.
class Stove : public Behaviour {
public:
    static constexpr const char* KettleDataHolderStringValue = "kettle";
    /// Seconds until the water boils.
    static constexpr float KettleBoilDelay = 3;

    Ref<Socket> stoveSocket;
    // Designers are told first.
    FrameworkEvent BeginCook, EndCook;
    Event<> OnBeginCook, OnEndCook;
    bool isOn = false;
    /// Of the pan on the plate.
    Ref<Socket> fryingPanSocket;
    Ref<FoodItem> foodItem;

    WIRED void StartStove();
    WIRED void StopStove();
    /// The water that doesn't boil yet never will.
    WIRED void StopBoilingWater() { CancelCalls(&Stove::Steam); }

    void OnCreate() override;

private:
    void SocketReceived(SocketBase*, SocketHandlerBase* item);
    void SocketRemoved(SocketBase*, SocketHandlerBase*);
    void PanReceived(SocketBase*, SocketHandlerBase* item);
    void PanRemoved(SocketBase*, SocketHandlerBase*);
    void ListenToPan(Socket* pan);

    void StartCook();
    void StopCook();
    void FindAndStartKettle(const Component& thing);
    void StartBoilingWater();
    void Steam();

    Ref<Actions::ActionParticleSystemControl> _kettleParticleControl;
};

}  // namespace Framework::Custom
