#include "gadgets/liquids/Sink.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

void Sink::OnStart() {
    _selfLiquidItem = GetComponent<LiquidItem>();
    _soundAC = ReserveSoundAt(*this, withoutCupPouringSound, true);
    _stream.Init(psEntity.Get());
    const SortingGroup* front = dishSocket && dishSocket->zone ? dishSocket->zone->GetSortingGroup() : nullptr;
    if (psDefaultSortingOrder != kOrderOfSocket)
        _stream.SetHomeOrder(psDefaultSortingOrder);
    else if (front)
        _stream.SetHomeOrder(front->GetSortingOrder() + 1);

    if (tapClickable) tapClickable->onPointerTap.Add(this, &Sink::Tapped);
    if (dishSocket) {
        dishSocket->onReceivedHandlerBase.Add(this, &Sink::DishReceived);
        dishSocket->onRemovedHandlerBase.Add(this, &Sink::DishRemoved);
    }
    if (isOn)
        StartSink();
    else
        StartEmptyingSinkCoroutine();
}

void Sink::ComeToRest() {
    // What stands below it may be carried away from a room that is read again. The stream comes back to it by itself.
    _stream.PutBack();
}

// The water -----------------------------------------------------------------------------------------------------------

void Sink::Tapped(UpInputData) {
    if (isOn)
        StopSink();
    else
        StartSink();
}

void Sink::StartSink() {
    BeginPouring.Invoke();
    OnBeginPouring();
    isOn = true;
    PlaySound();
    if (psEntity) {
        psEntity->ChangeColor(color);
        psEntity->Play();
    }
    if (dishLiquidItem)
        StartFillingDish();
    else
        StartFillingSinkCoroutine();
}

void Sink::StopSink() {
    EndPouring.Invoke();
    OnEndPouring();
    isOn = false;
    if (_soundAC) _soundAC->Stop();
    if (psEntity) psEntity->Stop();
    StopFillingDish();
    StartEmptyingSinkCoroutine();
}

/// It sounds different while something stands below it.
void Sink::PlaySound() {
    if (!_soundAC) return;
    const bool hasDish = dishSocket && dishSocket->GetCount() > 0 && withCupPouringSound;
    _soundAC->Play(hasDish ? withCupPouringSound.Get() : withoutCupPouringSound.Get());
}

// The basin -----------------------------------------------------------------------------------------------------------

void Sink::ChangeSink(bool doFill) {
    StopRoutine(std::exchange(_fillingSink, {}));
    if (_selfLiquidItem && GetGameObject().IsActiveInHierarchy()) _fillingSink = StartRoutine(FillSink(doFill));
}

Routine Sink::FillSink(bool doFill) {
    const float rate = sinkFillingSpeed * (doFill ? 1 : -sinkEmptyingMultiplier);
    if (!doFill) co_await Seconds{startToEmptyDelay};
    while (!ApproximatelyEqual(_selfLiquidItem->ChangeAmountInternal(rate * Time::Delta(), color, false), 0))
        co_await NextFrame{};
}

// What stands below it ------------------------------------------------------------------------------------------------

void Sink::StartFillingDish() {
    if (!dishLiquidItem || !isOn) return;
    StopFillingDish();
    StartEmptyingSinkCoroutine();
    _fillingDish = StartRoutine(FillDish());
}

Routine Sink::FillDish() {
    while (
        dishLiquidItem &&
        !ApproximatelyEqual(dishLiquidItem->ChangeAmountInternal(dishFillingSpeed * Time::Delta(), color, false), 0)) {
        if (_stream.IsAtHome()) PutPsInside();
        co_await NextFrame{};
    }
    StartFillingSinkCoroutine();
}

void Sink::DishReceived(SocketBase*, SocketHandlerBase* item) {
    dishLiquidItem = item ? item->GetComponent<LiquidItem>() : nullptr;
    PutPsInside();
    StartFillingDish();
    if (isOn) PlaySound();
}

void Sink::DishRemoved(SocketBase*, SocketHandlerBase*) {
    _stream.PutBack();
    dishLiquidItem = nullptr;
    if (!isOn) return;
    PlaySound();
    StopFillingDish();
    StartFillingSinkCoroutine();
}

void Sink::PutPsInside() {
    if (dishLiquidItem && dishLiquidItem->GetLevelSprite()) _stream.PutInto(*dishLiquidItem);
}

}  // namespace Framework::Custom
