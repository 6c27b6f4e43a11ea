#include "travel/TransferCharacterToSocket.h"

#include "engine/physics/Rigidbody2D.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/ClonesHandler.h"
#include "touch/Draggable.h"
#include "touch/ZoneEventData.h"

namespace Framework::Custom {
namespace {

constexpr int32_t kBabies = 6;  // their page in the drawer

}  // namespace

void TransferCharacterToSocket::OnStart() {
    _roomManager = FindManager<RoomManager>();
    if (socket) socket->receiveData.snapDuration = 0;
}

uint32_t TransferCharacterToSocket::GetFlagFromAgeAndGender(CharacterAge age, CharacterGender gender) {
    return (static_cast<uint32_t>(gender) + 1) << (2 * static_cast<uint32_t>(age));
}

bool TransferCharacterToSocket::IsWanted(const CharacterController& character) const {
    const auto* draggable = character.GetComponent<Draggable>();
    return (GetFlagFromAgeAndGender(character.GetAge(), character.GetGender()) &
            static_cast<uint32_t>(selectedCharacterType)) != 0 &&
           !(draggable && draggable->IsInHand());
}

void TransferCharacterToSocket::FilterAndFillCharacterSelectList() {
    _characterList.clear();
    _fromDrawer.clear();
    for (auto* character : World::Get().scenes.FindAll<CharacterController>()) _characterList.emplace_back(character);
    if (!_roomManager || !_roomManager->GetCurrentRoom()) return;
    for (GameObject* baby : _roomManager->GetCurrentRoom()->GetRoomSaver().LoadCharactersForCategory(kBabies, false)) {
        auto* character = baby->GetComponent<CharacterController>();
        if (!character) continue;
        _characterList.emplace_back(character);
        _fromDrawer.emplace_back(character);
    }
    std::erase_if(_characterList, [this](const auto& character) { return !IsWanted(*character); });
}

bool TransferCharacterToSocket::GetRandomCharacterAndAddItToSocket() {
    if (!socket || socket->GetCount()) return false;
    FilterAndFillCharacterSelectList();
    CharacterController* picked = _characterList.empty() ? nullptr : World::Get().random.Pick(_characterList).Get();
    DestroyOthers(picked);
    if (!picked) return false;
    auto* handler = picked->GetComponent<DraggableSocketHandler>();
    if (Socket* seat = handler ? handler->GetCurrentSocket() : nullptr) seat->TryToRemove(handler, true, false);
    return AddToSocket(*picked);
}

void TransferCharacterToSocket::DestroyOthers(const CharacterController* picked) {
    bool isAnyGone = false;
    for (const Ref<CharacterController>& baby : Live(std::exchange(_fromDrawer, {}))) {
        if (baby == picked) continue;
        Object::DestroyNow(&baby->GetGameObject());
        isAnyGone = true;
    }
    _characterList.clear();
    if (isAnyGone) _roomManager->CleanInstancesCache();
}

bool TransferCharacterToSocket::AddToSocket(CharacterController& character) {
    GameObject& object = character.GetGameObject();
    if (!character.IsActiveAndEnabled()) {
        object.GetTransform().SetParent(nullptr);
        object.SetActive(true);
    }
    // Seats look at where somebody is before they take it.
    object.GetTransform().SetPosition(socket->GetTransform().GetPosition());
    const ZoneEventData zone = ZoneEventData::CreateZoneEventData(socket->zone.Get());
    const DraggableEventData draggable = DraggableEventData::CreateDraggableEventData(object.GetComponent<Draggable>());
    if (!socket->TryToReceive(&object, &zone, &draggable, nullptr)) {
        LetFall(character);
        return false;
    }
    Transform& place = object.GetTransform();
    const float head = character.Head() ? character.Head()->GetTransform().GetLocalPosition().y : 0;
    place.SetLocalPosition({place.GetLocalPosition().x, -head, 0});
    place.SetLocalRotation({});
    if (auto* body = object.GetComponent<Rigidbody2D>()) {
        body->SetBodyType(BodyType::Kinematic);
        body->SetSimulated(true);
        body->SetVelocity({});
    }
    // It may be here already, as an older self.
    ClonesHandler::HandleClones();
    return true;
}

/// Who came from the drawer stands in no room yet, and would not be saved.
void TransferCharacterToSocket::LetFall(CharacterController& character) {
    Transform& place = character.GetTransform();
    place.SetParent(nullptr);
    World::Get().scenes.MoveToScene(character.GetGameObject(), socket->GetScene());
    if (auto* draggable = character.GetComponent<Draggable>()) draggable->BeginFall();
}

}  // namespace Framework::Custom
