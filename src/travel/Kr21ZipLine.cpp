#include "travel/Kr21ZipLine.h"

#include "characters/CharacterController.h"
#include "engine/core/Copy.h"
#include "rules/actions/BringBack.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void Kr21ZipLine::OnStart() {
    if (GameObject* object = roomNavigatorGuid.GetGameObject()) _roomNavigator = object->GetComponent<RoomNavigator>();
    if (socket) socket->onRemovedHandlerBase.Add(this, &Kr21ZipLine::SocketRemoved);
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) return;
    // The ride may have been saved half-way, or the child has stayed here after all.
    rooms->OnRoomLoaded.Add(this, &Kr21ZipLine::ComeBack);
    rooms->OnLoadingScreenHide.Add(this, &Kr21ZipLine::ComeBack);
}

void Kr21ZipLine::ComeBack() {
    _isLeaving = false;
    if (actionTransform) {
        BringBack(actionTransform);
        Transform& handle = actionTransform->target ? *actionTransform->target : actionTransform->GetTransform();
        handle.SetLocalPosition(actionTransform->m_transform.position.origin);
    }
    if (socket && socket->GetCount()) socket->TryToRemoveAll(true, true);
}

// A ride --------------------------------------------------------------------------------------------------------------

void Kr21ZipLine::HandleSocketReceive() {
    if (!socket) return;
    const CharacterController* rider = FindRider();
    const bool isHarnessWorn = rider && !FindHarnesses(*rider).empty();
    const bool isSafe = (isClothThereByDefault || isHarnessWorn) && beltSocket && beltSocket->GetCount();
    if (!isSafe) socket->TryToRemoveAll(true, true);
    if (isClothThereByDefault && rider && !isHarnessWorn) PutHarnessOn(*rider);
    if (socket->GetCount() && actionTransform) actionTransform->Execute();
}

void Kr21ZipLine::TransferCharacterAndChangeRoom() {
    auto* rider = socket && socket->GetCount() ? socket->GetComponentInChildren<Draggable>() : nullptr;
    if (!rider || !_roomNavigator) return ComeBack();
    _isLeaving = true;
    _roomNavigator->ClearItemsTransferList();
    _roomNavigator->AddToTransferList(rider);
    _roomNavigator->LoadRoom();
}

void Kr21ZipLine::SocketRemoved(SocketBase*, SocketHandlerBase* handler) {
    if (_isLeaving) return;
    const auto* rider = handler ? handler->GetComponent<CharacterController>() : nullptr;
    if (rider) TakeHarnessOff(*rider);
}

bool Kr21ZipLine::IsKeeping(const Draggable& thing) const {
    return (beltSocket && thing.GetTransform().IsBelow(beltSocket->GetTransform())) ||
           (socket && actionTransform && actionTransform->IsOn() &&
            thing.GetTransform().IsBelow(socket->GetTransform()));
}

// The harness ---------------------------------------------------------------------------------------------------------

CharacterController* Kr21ZipLine::FindRider() const {
    return socket ? socket->GetComponentInChildren<CharacterController>() : nullptr;
}

std::vector<Draggable*> Kr21ZipLine::FindHarnesses(const CharacterController& wearer) const {
    std::vector<Draggable*> worn;
    const Ref<Socket>& outfits = wearer.socketData.outfit;
    if (!outfits || !clothKeyTag) return worn;
    worn = outfits->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive);
    std::erase_if(worn, [this](const Draggable* cloth) { return !(cloth->keyTag == clothKeyTag); });
    return worn;
}

void Kr21ZipLine::PutHarnessOn(const CharacterController& wearer) {
    if (!wearableTransform || !wearer.socketData.outfit) return;
    GameObject& harness = Copy(wearableTransform->GetGameObject(), {}, {}, &GetTransform());
    // Babies wear none.
    if (!wearer.socketData.outfit->TryToReceive(&harness)) Object::DestroyNow(&harness);
}

void Kr21ZipLine::TakeHarnessOff(const CharacterController& wearer) const {
    for (Draggable* harness : FindHarnesses(wearer)) harness->DestroyMe(false, false, true);
}

void Kr21ZipLine::DeleteCloth() {
    if (const CharacterController* rider = FindRider()) TakeHarnessOff(*rider);
}

}  // namespace Framework::Custom
