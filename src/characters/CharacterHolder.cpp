#include "characters/CharacterHolder.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/extensions/SceneExtensions.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/ShareableClone.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void CharacterHolder::OnCreate() {
    _roomManager = FindManager<RoomManager>();
    if (_roomManager) _roomManager->OnRoomLoaded.Add(this, &CharacterHolder::OnRoomLoaded);
}

bool CharacterHolder::IsCharacterOnScene() const {
    const Room* room = _roomManager->GetCurrentRoom();
    if (!room) return false;
    for (const Shareable* shareable : FindComponentsIterator<Shareable>(room->GetSaveScene()))
        if (IsSameTag(shareable->shareableTag.Get(), characterTag.Get())) return true;
    return false;
}

void CharacterHolder::OnRoomLoaded(Room*) {
    if (!characterTag || !_roomManager->GetCurrentRoom()) return;
    if (_roomManager->CharacterWasLoaded(*characterTag) || IsCharacterOnScene()) return Object::DestroyNow(this);
    DestroyClones(_roomManager->GetCurrentRoom()->GetRoomSaver().LoadCharacters(characterTag.Get()));
}

void CharacterHolder::DestroyClones(const std::vector<GameObject*>& characters) {
    std::vector<ShareableClone*> clones;
    for (const GameObject* character : characters)
        if (auto* clone = character->GetComponent<ShareableClone>()) clones.push_back(clone);
    std::stable_sort(clones.begin(), clones.end(), [](const ShareableClone* a, const ShareableClone* b) {
        return a->GetLastSaved().ticks < b->GetLastSaved().ticks;
    });
    if (clones.empty()) return;
    GameObject& newest = clones.back()->GetGameObject();
    clones.pop_back();
    for (ShareableClone* clone : clones) Object::DestroyNow(&clone->GetGameObject());
    SetCharacterDefaultProperties(&newest);
}

void CharacterHolder::SetCharacterDefaultProperties(GameObject* character) {
    if (!character) return;
    character->GetTransform().SetParent(&GetTransform());
    character->GetTransform().SetPosition(GetTransform().GetPosition());
    character->SetActive(true);
    auto* draggable = character->GetComponent<Draggable>();
    Socket* socket = setAsParent ? GetComponent<Socket>() : nullptr;
    bool isReceived = false;
    if (socket) {
        const auto zone = ZoneEventData::CreateZoneEventData(socket->zone.Get());
        const auto carried = DraggableEventData::CreateDraggableEventData(draggable);
        isReceived = socket->TryToReceive(character, &zone, &carried, nullptr);
    }
    if (setTokinematic || isReceived) {
        if (auto* body = character->GetComponent<Rigidbody2D>()) body->SetBodyType(BodyType::Kinematic);
    } else if (draggable) {
        draggable->BeginFall();
    }
    OnCharacterLoaded(character);
    Object::DestroyNow(this);
}

}  // namespace Framework::Custom
