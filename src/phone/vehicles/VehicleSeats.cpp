#include "phone/vehicles/VehicleSeats.h"

#include "characters/CharacterController.h"
#include "characters/drawer/MenuCharacter.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "framework/input/InputManager.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/Shareable.h"
#include "touch/Draggable.h"

namespace Framework::Custom::VehicleSeats {
namespace {

constexpr float kPlaceAtEdge = 0.5f;  // for somebody to stand there

bool IsCalled(const CharacterController& character, const CharacterTag& tag) {
    const auto* shareable = character.GetComponent<Shareable>();
    return shareable && shareable->shareableTag && shareable->shareableTag->GetName() == tag.GetName();
}

void PutBabiesDown(SocketBase*, SocketHandlerBase* item) {
    if (!item) return;
    const auto people = item->GetGameObject().GetComponentsInChildren<CharacterController>();
    if (people.size() > 1) people.front()->DiscardElementsFromHands(true, true);
}

}  // namespace

void ListenForBabies(const Component& vehicle, const Seats& seats) {
    for (const Ref<Socket>& seat : Live(seats)) seat->onBeforeRecevingTry.Add(&vehicle, &PutBabiesDown);
}

void SetOpen(const Seats& seats, bool isOpen) {
    for (const Ref<Socket>& seat : Live(seats))
        if (seat->zone && seat->zone->zoneCollider) seat->zone->zoneCollider->SetEnabled(isOpen);
}

void SetInReach(const Seats& seats, bool isInReach) {
    SetOpen(seats, isInReach);
    for (const Ref<Socket>& seat : Live(seats)) {
        if (isInReach)
            seat->EnableAllElements();
        else
            seat->DisableAllElements();
    }
}

void Empty(const Seats& seats) {
    for (const Ref<Socket>& seat : Live(seats)) {
        if (!seat->GetComponentInChildren<SocketHandlerBase>(Include::Inactive)) continue;  // also a pet
        SetOpen({seat}, true);
        LetOut(*seat);
    }
}

void LetOut(Socket& seat) {
    seat.EnableAllElements();
    const auto* rooms = FindManager<RoomManager>();
    if (const Room* room = rooms ? rooms->GetCurrentRoom() : nullptr)
        for (const auto& rider : Live(seat.GetElements())) {
            const float x = rider->GetTransform().GetPosition().x;
            const float inside = std::max(std::min(x, room->RightLimit - kPlaceAtEdge), room->LeftLimit + kPlaceAtEdge);
            if (inside != x) rider->GetTransform().SetX(inside);
        }
    seat.TryToRemoveAll(true, true);
}

CharacterController* FindCharacter(const CharacterTag* tag) {
    auto* rooms = FindManager<RoomManager>();
    if (!tag || !rooms || !rooms->GetCurrentRoom()) return nullptr;
    if (GameObject* loaded = rooms->GetCurrentRoom()->GetRoomSaver().LoadCharacter(tag->GetName()))
        return loaded->GetComponent<CharacterController>();
    auto* menus = FindManager<MenuManager>();
    if (auto* drawer = menus ? Cast<MenuCharacter>(menus->GetMenuCharacter()) : nullptr)
        for (const Ref<CharacterController>& character : Live(drawer->GetLoadedCharacters()))
            if (IsCalled(*character, *tag)) return character.Get();
    return FindComponent<CharacterController>([&](const auto& character) { return IsCalled(character, *tag); });
}

bool IsHolding(Socket& seat, const CharacterTag* tag) {
    const auto* character = seat.GetCount() ? seat.ElementAt(0)->GetComponent<CharacterController>() : nullptr;
    return tag && character && IsCalled(*character, *tag);
}

bool Put(CharacterController& character, Socket& seat) {
    auto* item = character.GetComponent<SocketHandlerBase>();
    if (!item) return false;
    character.GetGameObject().SetActive(true);
    if (auto* thing = character.GetComponent<Draggable>()) {  // a finger may hold them
        thing->PointerUp({}, 0, 0, true);
        if (auto* input = FindManager<InputManager>()) input->DropInput(thing);
    }
    item->DiscardFromCurrentSocket(true);
    const Vector3 place = seat.GetTransform().GetPosition();
    character.GetTransform().SetPosition({place.x, place.y, character.GetTransform().GetPosition().z});
    const auto atOnce = ReceivingSetting::DisableTweens();
    if (!seat.TryToReceive(item, nullptr, nullptr, &atOnce)) return false;
    character.GetTransform().SetLocalScale(Vector3::one);  // as large as the vehicle's other guests
    return true;
}

bool Seat(const Component& vehicle, Socket* seat, const CharacterTag* tag) {
    if (seat && IsHolding(*seat, tag)) return true;
    CharacterController* character = seat && seat->GetCount() == 0 ? FindCharacter(tag) : nullptr;
    if (character) return Put(*character, *seat);
    Debug::LogWarning("Simple vehicle can not load character " + (tag ? tag->GetName() : std::string()), &vehicle);
    return false;
}

}  // namespace Framework::Custom::VehicleSeats
