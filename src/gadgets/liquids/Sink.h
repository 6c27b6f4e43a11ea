#pragma once

#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "gadgets/liquids/LiquidItem.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A tap with its basin. Water runs into whatever stands below it; the basin fills only while nothing else does, and
/// runs dry again otherwise. The `LiquidItem` beside this is the basin.
class Sink : public Behaviour, public IComeToRest {
public:
    static constexpr int kOrderOfSocket = -99;

    Ref<Clickable> tapClickable;
    Ref<Socket> dishSocket;
    /// The order of the stream while nothing stands below it. With -99 it is in front of the socket.
    int32_t psDefaultSortingOrder = kOrderOfSocket;
    /// The stream. It needs a `SortingGroup`.
    Ref<ParticleSystemEntity> psEntity;
    /// Of the water.
    Color color;
    bool isOn = false;
    // A second.
    float sinkFillingSpeed = 0;
    float dishFillingSpeed = 0;
    /// What stands below it, if it can be filled.
    Ref<LiquidItem> dishLiquidItem;
    // Heard all the time while it runs.
    Ref<AudioClip> withoutCupPouringSound, withCupPouringSound;
    // Each is told to designers first and then in code.
    FrameworkEvent BeginPouring, EndPouring;
    Event<> OnBeginPouring, OnEndPouring;
    /// Seconds until the basin begins to run dry, and how much faster than it fills.
    float startToEmptyDelay = 0;
    float sinkEmptyingMultiplier = 1;

    WIRED void StartSink();
    WIRED void StopSink();

    void OnStart() override;
    void ComeToRest() override;

private:
    void StartFillingDish();
    void StopFillingDish() { StopRoutine(std::exchange(_fillingDish, {})); }
    void StartFillingSinkCoroutine() { ChangeSink(true); }
    void StartEmptyingSinkCoroutine() { ChangeSink(false); }
    void ChangeSink(bool doFill);
    Routine FillSink(bool doFill);
    Routine FillDish();
    void PutPsInside();
    void PlaySound();
    void Tapped(UpInputData);
    void DishReceived(SocketBase*, SocketHandlerBase* item);
    void DishRemoved(SocketBase*, SocketHandlerBase*);

    Ref<AudioController> _soundAC;
    Ref<LiquidItem> _selfLiquidItem;
    RoutineHandle _fillingSink, _fillingDish;
    LiquidStream _stream;
};

}  // namespace Framework::Custom
