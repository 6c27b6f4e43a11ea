#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionParticleSystemControl.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Burns the logs that lie in it. Each lasts for some seconds of fire and grows again where it came from; with the last
/// one the fire goes out. A tap lights it and puts it out.
class FirePlace : public Behaviour, public IComeToRest {
public:
    struct RECORD Log {
        Ref<Draggable> draggable;
        /// When it caught fire, in game time.
        float startTime = 0;
        /// Seconds of fire that were left then.
        float remainingTime = 30;
        UNSAVED RoutineHandle destroyCoroutine;
    };

    Ref<Clickable> clickable;
    Ref<Socket> socket;
    /// The fire, and the flare when a log comes into it.
    std::vector<Ref<Actions::ActionParticleSystemControl>> firePsControl;
    Ref<Actions::ActionAudioControl> fireAudioControl;
    /// Nobody lights it: it burns as soon as it is full, until something is taken out.
    bool workingWhenFull = false;
    /// Not told when the fire went out by itself.
    FrameworkEvent onFireOn, onFireOff;
    std::vector<Log> logs;
    /// Seconds that a log burns.
    float destroyDelayTime = 10;
    bool fireIsOn = false;

    WIRED void ToggleFire();

    void OnStart() override;
    /// The logs wait until the fire is lit again, or the room is entered.
    void ComeToRest() override;

private:
    void Tapped(UpInputData);
    void ListenToTaps(const SocketHandlerBase& item, bool isInside);
    void SocketReceive(SocketBase*, SocketHandlerBase* item);
    void SocketOnRemoved(SocketBase*, SocketHandlerBase* item);

    void StartBurningLogs();
    void StartBurningLog(Draggable& draggable);
    void StopBurning(Log& log);
    Routine Burn(Ref<Draggable> draggable, float seconds);
    Log* FindLog(const Draggable* draggable);
    void Extinguish();
    void SetFire(size_t entry, bool burns);
};

}  // namespace Framework::Custom
