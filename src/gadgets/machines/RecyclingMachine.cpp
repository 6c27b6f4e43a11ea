/*
 * Swaps a thing dropped into one socket for a copy of a template, chosen by the name of the
 * thing's picture. ItemReceived empties the output socket, asks FindProduct for the template and
 * puts the copy into the output socket or lets it fall. The thing itself stays in the mouth,
 * remembered in _currentItemDraggable, until it is taken out or TyToDestroyRecycledItem destroys
 * it.
 */
#include "gadgets/machines/RecyclingMachine.h"

#include "engine/core/Copy.h"
#include "engine/core/Text.h"
#include "engine/graphics/SpriteRenderer.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void RecyclingMachine::OnStart() {
    if (recyclableItemsSocket) {
        recyclableItemsSocket->onReceivedHandlerBase.Add(this, &RecyclingMachine::ItemReceived);
        recyclableItemsSocket->onRemovedHandlerBase.Add(this, &RecyclingMachine::ItemRemoved);
    }
    if (socketToSpawn)
        socketToSpawn->onReceivedHandlerBase.Add(this,
                                                 [this](SocketBase*, SocketHandlerBase*) { OnItemRecycled.Invoke(); });
}

GameObject* RecyclingMachine::FindProduct(const GameObject& item) const {
    const auto* picture = item.GetComponentInChildren<SpriteRenderer>();
    if (!picture || !picture->GetSprite()) return nullptr;
    // Only the picture's name is lowered, so a recyclableName with a capital letter never fits.
    // "Bottle_Green" becomes "bottle_green" and fits "bottle"; an empty recyclableName would fit
    // every picture.
    const std::string name = ToLower(picture->GetSprite()->GetName());
    const auto pack = std::ranges::find_if(
        recyclePacks, [&](const RecyclePack& one) { return name.find(one.recyclableName) != std::string::npos; });
    return pack == recyclePacks.end() ? nullptr : pack->result.Get();
}

void RecyclingMachine::ItemReceived(SocketBase*, SocketHandlerBase* item) {
    if (socketToSpawn) socketToSpawn->TryToRemoveAll(true, true);
    GameObject* product = FindProduct(item->GetGameObject());
    if (!product) {
        recyclableItemsSocket->TryToRemoveAll(true, true);
        return;
    }
    OnRecyclableItemReceived.Invoke();
    _currentItemDraggable = item->GetComponent<Draggable>();
    GameObject& made = Copy(*product, GetTransform());
    made.GetTransform().SetLocalPosition({});
    auto* thing = made.GetComponent<Draggable>();
    if (thing) thing->destroyForever = true;
    // Without an output socket, or when that refuses the copy, the copy falls from the machine's
    // own position, where it was just put.
    if (!(socketToSpawn && socketToSpawn->TryToReceive(&made)) && thing) thing->BeginFall();
}

void RecyclingMachine::ItemRemoved(SocketBase*, SocketHandlerBase* item) {
    // What a child has taken back is the child's.
    if (item && _currentItemDraggable == item->GetComponent<Draggable>()) _currentItemDraggable = nullptr;
    OnRecyclableItemRemoved.Invoke();
}

void RecyclingMachine::TyToDestroyRecycledItem() {
    // The field is emptied before DestroyMe, so a second call finds nothing left to destroy.
    if (const Ref<Draggable> item = std::exchange(_currentItemDraggable, nullptr)) item->DestroyMe();
}

}  // namespace Framework::Custom
