#include "gadgets/food/Dishwasher.h"

#include "engine/core/Text.h"
#include "gadgets/food/FoodItem.h"
#include "gadgets/liquids/LiquidItem.h"
#include "parts/DraggableStackable.h"

namespace Framework::Custom {

void Dishwasher::OnStart() {
    if (!socket) return;
    socket->onReceivedHandlerBase.Add(this, &Dishwasher::Socket_onReceivedHandlerBase);
    socket->onRemovedHandlerBase.Add(this, &Dishwasher::Socket_onRemovedHandlerBase);
    for (const auto& dish : Live(socket->GetElements())) DisableColliders(dish.Get());
}

bool Dishwasher::IsDish(const SocketHandlerBase& item) const {
    const auto* stackable = item.GetComponent<DraggableStackable>();
    const KeyTag* kind = stackable ? stackable->KeyTag.Get() : nullptr;
    if (kind && (IsSameTag(kind, plateKeyTag.Get()) || kind->GetName() == "FoodTray")) return true;
    return ToLower(item.GetName()).find("cup") != std::string::npos;
}

void Dishwasher::Socket_onReceivedHandlerBase(SocketBase*, SocketHandlerBase* item) {
    DisableColliders(item);
    if (!IsDish(*item)) item->DiscardFromCurrentSocket(true);
}

void Dishwasher::SetSocketsOpen(const SocketHandlerBase& item, bool open) {
    for (const Socket* dish : item.GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive))
        if (dish->zone && dish->zone->zoneCollider) dish->zone->zoneCollider->SetEnabled(open);
}

void Dishwasher::CleanPlates() {
    for (Draggable* thing : GetGameObject().GetComponentsInChildren<Draggable>()) {
        if (!thing->GetComponent<DraggableStackable>() && thing->GetComponent<FoodItem>())
            thing->DestroyMe(false, true, true);
        if (auto* drink = thing->GetComponent<LiquidItem>()) drink->StartAutoEmpty();
    }
}

}  // namespace Framework::Custom
