#include "gadgets/kitchen/FoodItem.h"

#include "framework/core/SocketTagValues.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void FoodItem::OnEnable() {
    // Others listen from their own start on.
    CallLater(&FoodItem::GoOn, 0);
}

/// The room was left with it in a mouth, or the person was switched off.
void FoodItem::GoOn() {
    if (auto* handler = GetHandler()) Begin(handler->GetCurrentSocket());
}

void FoodItem::Begin(SocketBase* socket) {
    auto* mouth = Cast<Socket>(socket);
    if (!mouth || !mouth->HasTag(SocketTagValues::CHARACTER_MOUTH()) || _mouth) return;
    _mouth = mouth;
    OnSendConsumingTarget(&mouth->GetTransform());
    _eating = StartRoutine(Eat());
}

void FoodItem::End(SocketBase* socket) {
    // Let go over the mouth, it is in there.
    if (!_mouth || _mouth.Get() != socket || _mouth->HasElement(GetHandler())) return;
    _mouth = nullptr;
    StopRoutine(_eating);
}

Routine FoodItem::Eat() {
    co_await Seconds{hoveringTime / 2};
    if (auto* sounds = FindManager<SoundManager>()) sounds->Play(consumeSound, -1, 0, false, true, &GetTransform());
    co_await Seconds{hoveringTime};
    OnConsumed();
    consumed.Invoke();
    // The mouth is free for the next one, also when this one was still on its way into it.
    const Ref<Socket> mouth = std::exchange(_mouth, nullptr);
    if (mouth && mouth->HasElement(GetHandler())) mouth->TryToRemove(GetHandler(), false, true);
    if (Draggable* thing = GetOwner()) thing->DestroyMe(!GetGameObject().IsSaved());
}

}  // namespace Framework::Custom
