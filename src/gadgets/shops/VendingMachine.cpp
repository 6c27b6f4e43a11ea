#include "gadgets/shops/VendingMachine.h"

#include "engine/core/Copy.h"
#include "engine/core/GameObject.h"
#include "engine/core/Transform.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/physics/Collider2D.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

constexpr float kSecondsUntilRefill = 10;
constexpr int kPlacesInTray = 3;
constexpr float kPlaceWidth = 0.5f, kSecondsToRoll = 0.2f;

static void ChangeOrder(const Socket& shelf, int by) {
    if (auto* group = shelf.GetComponent<SortingGroup>()) group->SetSortingOrder(group->GetSortingOrder() + by);
}

static void SetTouchable(const Ref<Collider2D>& area, bool isTouchable) {
    if (area) area->SetEnabled(isTouchable);
}

/// The last one may still lie where they fall, and whoever took one has left a gap.
static void LineUp(const Socket& tray) {
    int place = 0;
    for (const Ref<SocketHandlerBase>& sold : tray.GetElements()) {
        auto* product = sold ? sold->GetComponent<Draggable>() : nullptr;
        if (!product) continue;
        const float x = -kPlaceWidth * static_cast<float>(place++ % kPlacesInTray);
        product->TransformOffset({x, product->GetTransform().GetLocalPosition().y}, kSecondsToRoll);
    }
}

// Life ---------------------------------------------------------------------------------------------------------------

void VendingMachine::OnStart() {
    if (auto* sounds = FindManager<SoundManager>(); sounds && !machineItems.empty())
        _audioController = sounds->Allocate(machineItems[0].dropSound.Get(), true, true, &GetTransform());
    if (coinSocket) coinSocket->onReceivedHandlerBase.Add(this, &VendingMachine::CoinSocketReceive);
    for (MachineItems& slot : machineItems) {
        std::erase_if(slot.items, [](const Ref<Transform>& item) { return !item; });
        if (slot.socket) slot.socket->DisableAllElements();
        if (slot.buttonClickable) slot.buttonClickable->onPointerTap.Add(this, &VendingMachine::HandleItemButtonTapped);
    }
    if (endSocket && endSocket->GetCount() > 0) endSocket->ElementAt(0)->GetTransform().SetLocalPosition({});
    RevertMachine();
    for (size_t i = 0; i < itemsToInstantiate.size(); ++i)
        CallLater(&VendingMachine::InstantiateBoughtItem, kSecondsUntilRefill);
}

void VendingMachine::ComeToRest() {
    if (!IsActiveAndEnabled()) return;
    if (_coinTween.IsActive()) {
        _coinTween.Kill();
        CoinTweenCompleted();
    }
    CancelCalls(&VendingMachine::InstantiateBoughtItem);
    while (!itemsToInstantiate.empty()) InstantiateBoughtItem();
    if (isAnimating) {
        _itemTween.Kill();
        MoveYAnimationCompleted();
    }
}

void VendingMachine::RevertMachine() {
    canInsertCoin = true;
    isAnimating = false;
    if (coinSocket && coinSocket->zone) SetTouchable(coinSocket->zone->zoneCollider, true);
    ShowLights(false);
}

void VendingMachine::ShowLights(bool isOn) {
    for (const Ref<GameObject>& light : Live(gameObjectsToEnableWhenOn)) light->SetActive(isOn);
}

void VendingMachine::SetButtonsOn(bool isOn) {
    for (const MachineItems& slot : machineItems)
        if (slot.buttonClickable) SetTouchable(slot.buttonClickable->clickableCollider, isOn);
}

VendingMachine::MachineItems* VendingMachine::GetCurrentSlot() {
    const bool isThere = machineItemIndex >= 0 && machineItemIndex < static_cast<int>(machineItems.size());
    return isThere ? &machineItems[machineItemIndex] : nullptr;
}

// The coin -----------------------------------------------------------------------------------------------------------

void VendingMachine::CoinSocketReceive(SocketBase* socket, SocketHandlerBase* coin) {
    if (socket->zone) SetTouchable(socket->zone->zoneCollider, false);
    coinTransform = &coin->GetTransform();
    if (auto* draggable = coin->GetComponent<Draggable>()) SetTouchable(draggable->draggableCollider, false);
    TweenScale(*coinTransform, {0.3f, 0.3f, 1}, coinAnimationDuration);
    _coinTween = TweenPosition(*coinTransform, coinEndPosition, coinAnimationDuration)
                     .OnComplete(this, &VendingMachine::CoinTweenCompleted);
}

void VendingMachine::CoinTweenCompleted() {
    SocketHandlerBase* item = coinSocket && coinSocket->GetCount() > 0 ? coinSocket->ElementAt(0) : nullptr;
    auto* coin = item ? item->GetComponent<Draggable>() : nullptr;
    if (!coin) return RevertMachine();
    SetTouchable(coin->draggableCollider, true);
    // It may be one of the few in town: then it comes back to where it belongs.
    coin->DestroyMe(false, false, true);
    SetupMachine();
}

void VendingMachine::SetupMachine() {
    canInsertCoin = false;
    ShowLights(true);
    SetButtonsOn(true);
}

// A sale -------------------------------------------------------------------------------------------------------------

void VendingMachine::HandleItemButtonTapped(UpInputData data) {
    const auto slot = std::find_if(machineItems.begin(), machineItems.end(), [&](const MachineItems& one) {
        return one.buttonClickable && one.buttonClickable.Get() == data.target;
    });
    if (slot == machineItems.end() || isAnimating) return;
    machineItemIndex = static_cast<int32_t>(slot - machineItems.begin());
    if (slot->items.empty()) {
        if (deniedAudioControl) deniedAudioControl->Execute();
    } else if (!canInsertCoin) {
        StartMovingAnimation();
    }
}

void VendingMachine::StartMovingAnimation() {
    MachineItems& slot = *GetCurrentSlot();
    isAnimating = true;
    SetButtonsOn(false);
    boughtItem = slot.items.front();
    slot.items.erase(slot.items.begin());
    if (slot.socket) ChangeOrder(*slot.socket, 1);
    itemDefaultPosition = boughtItem->GetPosition();
    if (pushItemAudioControl) pushItemAudioControl->Execute();
    _itemTween = TweenX(*boughtItem, itemFallEndPosition.x, itemsAnimationDuration)
                     .OnComplete(this, &VendingMachine::MoveXAnimationCompleted);
}

void VendingMachine::MoveXAnimationCompleted() {
    if (!boughtItem) return MoveYAnimationCompleted();
    _itemTween = TweenY(*boughtItem, itemFallEndPosition.y, itemsAnimationDuration)
                     .OnComplete(this, &VendingMachine::MoveYAnimationCompleted);
    const MachineItems* slot = GetCurrentSlot();
    AudioSource* source = _audioController ? _audioController->GetSource() : nullptr;
    if (!source || !slot || !slot->dropSound) return;
    source->SetClip(slot->dropSound);
    _audioController->Play();
}

void VendingMachine::MoveYAnimationCompleted() {
    const MachineItems* slot = GetCurrentSlot();
    auto* product = boughtItem ? boughtItem->GetComponent<Draggable>() : nullptr;
    if (slot && slot->socket) {
        ChangeOrder(*slot->socket, -1);
        if (product && slot->socket->TryToRemove(product, false, true)) {
            // It never comes back by itself: a new one takes its place.
            product->destroyForever = true;
            const auto atOnce = Sockets::ReceivingSetting::DisableTweens();
            if (endSocket && endSocket->TryToReceive(&product->GetGameObject(), nullptr, nullptr, &atOnce)) {
                LineUp(*endSocket);
            } else {
                product->GetTransform().SetParent(nullptr);
                product->BeginFall();
            }
        }
        itemsToInstantiate.push_back({machineItemIndex, itemDefaultPosition});
        CallLater(&VendingMachine::InstantiateBoughtItem, kSecondsUntilRefill);
    }
    RevertMachine();
}

void VendingMachine::InstantiateBoughtItem() {
    if (itemsToInstantiate.empty()) return;
    const VendingMachineInstantiatedItems sold = itemsToInstantiate.front();
    itemsToInstantiate.erase(itemsToInstantiate.begin());
    if (sold.machineIndex < 0 || sold.machineIndex >= static_cast<int>(machineItems.size())) return;
    MachineItems& slot = machineItems[sold.machineIndex];
    if (!slot.itemPrefab || !slot.socket) return;
    const Vector3 place(sold.defaultPosition);
    GameObject& product = Copy(*slot.itemPrefab, place, {}, &slot.socket->GetTransform());
    slot.items.push_back(&product.GetTransform());
    const auto atOnce = Sockets::ReceivingSetting::DisableTweens();
    slot.socket->TryToReceive(&product, nullptr, nullptr, &atOnce);
    slot.socket->DisableAllElements();
    product.GetTransform().SetPosition(place);
    PunchScale(product.GetTransform(), {0.2f, 0.2f, 0}, 0.4f, 2, 0.4f);
}

}  // namespace Framework::Custom
