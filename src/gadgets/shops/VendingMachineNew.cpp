#include "gadgets/shops/VendingMachineNew.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

/// From here on notes are worth nothing.
constexpr int kMaxCredit = 200;
constexpr int kFullAmount = 5;
constexpr float kSecondsUntilRestocked = 30;

void VendingMachineNew::OnStart() {
    if (moneySocket) {
        _socketInitialPosition = moneySocket->GetTransform().GetLocalPosition();
        moneySocket->onReceivedHandlerBase.Add(this, &VendingMachineNew::MoneyReceived);
        moneySocket->onRemovedHandlerBase.Add(this, &VendingMachineNew::MoneyRemoved);
    }
    for (const VendingItem& item : items)
        if (item.clickable) item.clickable->onPointerTap.Add(this, &VendingMachineNew::ItemTapped);
    ToggleButtons(true);
    SetCredit(machineCredit);
    for (size_t i = 0; i < items.size(); ++i)
        if (items[i].refill) RefillItem(static_cast<int>(i));
}

void VendingMachineNew::ComeToRest() {
    _slide.Kill(KillMode::Complete);  // the way in: the note is swallowed...
    _slide.Kill(KillMode::Complete);  // ...or comes out again
    if (_spawnedItem) {
        _fall.Kill();
        AddSpawnedItemToItemSocket(_spawnedIndex);
    }
}

void VendingMachineNew::PlaySound(AudioClip* clip) {
    auto* source = GetComponent<AudioSource>();
    if (!source) return;
    source->SetClip(clip);
    source->Play();
}

// Notes --------------------------------------------------------------------------------------------------------------

void VendingMachineNew::MoneyReceived(SocketBase*, SocketHandlerBase* note) {
    _currentCash = note->GetComponent<Draggable>();
    note->GetTransform().SetLocalAngle(rotateSocketElement);
    _slide.Kill();
    _slide = TweenLocalPosition(moneySocket->GetTransform(), {}, socketMoveDuration)
                 .SetEase(socketTransformExecuteEase)
                 .OnComplete(this, &VendingMachineNew::MoneyCheck);
}

void VendingMachineNew::MoneyCheck() {
    if (_currentCash && World::Get().random.Share() < returnCashChance / 100) return ReturnMoney();
    moneySocket->GetTransform().SetLocalPosition(_socketInitialPosition);
    if (!_currentCash) return;  // somebody has pulled it out
    _currentCash->DestroyMe(false, true, true);
    AddCredit(moneyValue);
    DispachItemsThatCanBeBought();
}

void VendingMachineNew::ReturnMoney() {
    _slide = TweenLocalPosition(moneySocket->GetTransform(), _socketInitialPosition, socketMoveDuration)
                 .SetEase(socketTransformRevertEase);
}

void VendingMachineNew::AddCredit(int32_t value) {
    if (machineCredit < kMaxCredit) SetCredit(machineCredit + value);
}

void VendingMachineNew::SetCredit(int credit) {
    machineCredit = credit;
    if (creditText) creditText->SetText(GetMachineCredit());
}

void VendingMachineNew::DispachItemsThatCanBeBought() {
    for (size_t i = 0; i < items.size(); ++i)
        (CheckCredit(static_cast<int>(i)) ? items[i].onCanBuyItem : items[i].onCantBuyItem).Invoke();
}

// Sales --------------------------------------------------------------------------------------------------------------

void VendingMachineNew::ToggleButtons(bool isOn) {
    for (const VendingItem& item : items)
        if (item.clickable) item.clickable->SetEnabled(isOn);
}

int VendingMachineNew::GetSelectedItemIndex(const UpInputData& data) const {
    const auto item = std::find_if(items.begin(), items.end(), [&](const VendingItem& one) {
        return one.clickable && one.clickable.Get() == data.target;
    });
    return item == items.end() ? -1 : static_cast<int>(item - items.begin());
}

void VendingMachineNew::GiveItem(int32_t index) {
    if (index < 0 || index >= static_cast<int>(items.size()) || _spawnedItem) return;
    if (!CheckAmount(index) || !CheckCredit(index) || !items[index].itemSample || !itemSocket) return;
    ToggleButtons(false);
    SpawnItem(index);
    PlaySound(workingSound.Get());
    SetCredit(machineCredit - items[index].cost);
    RemoveAmount(index);
    DispachItemsThatCanBeBought();
}

void VendingMachineNew::SpawnItem(int index) {
    const GameObject& sample = *items[index].itemSample;
    const Vector3 start = sample.GetTransform().GetPosition(), tray = itemSocket->GetTransform().GetPosition();
    GameObject& copy = Copy(sample, start, {}, &itemSocket->GetTransform());
    if (auto* thing = copy.GetComponent<Draggable>()) {
        thing->destroyForever = true;
        // Nobody catches it on its way.
        if (thing->draggableCollider) thing->draggableCollider->SetEnabled(false);
    }
    _spawnedItem = &copy;
    _spawnedIndex = index;
    const float way = (Vector2(tray) - Vector2(start)).Length();
    _fall = TweenPosition(copy.GetTransform(), {start.x, tray.y, 0}, way / itemFallSpeed)
                .SetEase(dropItemEase)
                .OnComplete(this, [this, index] { AddSpawnedItemToItemSocket(index); });
}

void VendingMachineNew::AddSpawnedItemToItemSocket(int index) {
    ToggleButtons(true);
    GameObject* item = std::exchange(_spawnedItem, nullptr).Get();
    if (!item) return;
    PlaySound(items[index].dropSound.Get());
    auto* thing = item->GetComponent<Draggable>();
    if (thing && thing->draggableCollider) thing->draggableCollider->SetEnabled(true);
    const auto atOnce = Sockets::ReceivingSetting::DisableTweens();
    if (itemSocket->TryToReceive(item, nullptr, nullptr, &atOnce) || !thing) return;
    item->GetTransform().SetParent(nullptr);
    thing->BeginFall();
}

void VendingMachineNew::RemoveAmount(int index) {
    VendingItem& item = items[index];
    if (--item.amount > 0) return;
    item.refill = true;
    item.onOutOfItems.Invoke();
    CallLater(&VendingMachineNew::RefillItem, index, kSecondsUntilRestocked);
}

void VendingMachineNew::RefillItem(int index) {
    items[index].amount = kFullAmount;
    items[index].refill = false;
    items[index].onItemRefill.Invoke();
}

}  // namespace Framework::Custom
