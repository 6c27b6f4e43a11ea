#pragma once

#include "framework/sound/SoundManager.h"
#include "touch/DraggableEventSubscriber.h"

namespace Framework::Custom {

/// Something to eat. Held at somebody's mouth, or put into it, it is gone after a bite or two, and grows again where it
/// came from.
class FoodItem : public DraggableEventSubscriber {
public:
    /// Seconds from one bite to the next. The first comes after half of it.
    float hoveringTime = 0.5f;
    SoundManager::DefaultConsumeSounds consumeSound = SoundManager::DefaultConsumeSounds::Default;

    /// It has come to a mouth, and tells which.
    Event<Transform*> OnSendConsumingTarget;
    /// It was eaten up, and is about to vanish.
    Event<> OnConsumed;
    FrameworkEvent consumed;

    void OnEnable() override;
    void OnDisable() override { _mouth = nullptr; }

protected:
    void OnSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) override { Begin(socket); }
    void OnSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) override { End(socket); }
    void OnSocketReceived(Socket* socket) override { Begin(socket); }
    void OnSocketRemove(Socket* socket) override { End(socket); }

private:
    void Begin(SocketBase* socket);
    void End(SocketBase* socket);
    void GoOn();
    Routine Eat();

    Ref<Socket> _mouth;
    RoutineHandle _eating;
};

}  // namespace Framework::Custom
