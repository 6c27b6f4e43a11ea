#pragma once

#include "gadgets/common/SimpleSpawner.h"
#include "gadgets/liquids/LiquidPouringMachine.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionSpriteTint.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Makes something sweet of what is put into its bowl, in the mixed colours of that: ice cream that stands in a cup, or
/// juice that runs into it. It works for longer when there is more in the bowl, and uses all of it up.
///
/// Without `isLiquid` a `SimpleSpawner` below it and the `ActionSpriteTint` beside it make and colour the sweet, which
/// goes into the socket of the container. Otherwise the first tap of the juice machine below it pours.
class SweetDispenser : public Behaviour {
public:
    /// The bowl, and the place of the container.
    Ref<Socket> FoodSocket, FillSocket;
    Ref<Clickable> StartProcess;
    // All of these are optional.
    Ref<Actions::ActionBaseAnimator> FoodMakingAnimation;
    Ref<Actions::ActionTransform> FoodSocketTransform;
    /// Shines while there is something in the bowl.
    Ref<Actions::ActionBase> NotificationLight;
    /// It works only as long as the button is held, and goes on from there the next time.
    bool isHoldToMake = false;
    bool isLiquid = false;
    Ref<Actions::ActionBase> ActionAudioStart, ActionAudioStop;
    FrameworkEvent OnActionStart, OnActionStop;
    /// Of what it makes.
    Color currentColor;
    /// Of juice, a second.
    float fillSpeed = 0.05f;
    /// Seconds of the present work, and how many it takes.
    UNSAVED float count = 0;
    UNSAVED int defDuration = 2;
    /// There is something in the bowl.
    bool gotJuce = false;

    Color GetThisColor() const { return currentColor.WithAlpha(currentColor.a - 0.6f); }

    void OnStart() override;

private:
    void HandleRoomLoaded(Room*);
    void FoodReceived(SocketBase*, SocketHandlerBase*);
    void FoodRemoved(SocketBase*, SocketHandlerBase*);
    void ContainerReceived(SocketBase*, SocketHandlerBase*);
    void ContainerRemoved(SocketBase*, SocketHandlerBase*) { _fillSocket = nullptr; }

    /// By what lies in the bowl.
    void Setup();
    Color GetAllColors();
    LiquidPouringMachine::JuiceTap* GetTap();
    Socket* FindContainerSocket();

    // Both begin when everything is there, the one at a tap, the other when the button is pressed.
    void StartJuicerTap() { StartIfReady(); }
    void StartJuicerPointerDown() { StartIfReady(); }
    void StartIfReady();
    void SetBowlOpen(bool isOpen);
    void StartCount();
    Routine TimeCounter();
    void StopCount();
    void StopFood();
    void Done();
    void EnableButton();

    Ref<Socket> _fillSocket;  // of the container
    Ref<LiquidPouringMachine> _liquidPM;
    Ref<SimpleSpawner> _simpleSP;
    Ref<Actions::ActionSpriteTint> _spriteTint;
    int _pace = 0;  // twice as fast when it began by itself; 0 at rest
    RoutineHandle _counting;
};

}  // namespace Framework::Custom
