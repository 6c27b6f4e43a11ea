#include "testtools/CharactersTestModule.h"

#include "engine/core/Copy.h"
#include "online/games/AppStatusController.h"
#include "rooms/sharing/CharacterClone.h"

namespace Framework::FrameworkTests {
namespace {

template <class T>
void RemoveComponent(const Component& owner) {
    if (T* component = owner.GetComponent<T>()) Object::DestroyNow(component);
}

}  // namespace

void CharactersTestModule::HandleStart(ManagerRunner& runner) {
    _roomLoaded = runner.GetManager<RoomManager>()->OnRoomLoaded.Add([this](Room* room) { RoomLoaded(room); });
}

void CharactersTestModule::RoomLoaded(Room* room) {
    if (!clonedCharacters.empty() || room->RoomType != Room::RoomTypes::MainMenu) return;
    const Scene scenery = room->StaticHierarchy.Find();
    if (!scenery.IsLoaded()) return;
    CloneCharacters(SceneManager::FindAllIn<CharacterController>(scenery, Include::Inactive));
    OnCharactersCloned(clonedCharacters);
}

void CharactersTestModule::CloneCharacters(const std::vector<CharacterController*>& characters) {
    for (const CharacterController* character : characters) {
        auto& copy = Copy(*character);
        RemoveComponent<Sharing::Shareable>(copy);
        RemoveComponent<Sharing::CharacterClone>(copy);
        RemoveComponent<Core::App::AppStatusController>(copy);
        if (auto* body = copy.GetComponent<Rigidbody2D>()) body->SetSimulated(false);
        copy.GetGameObject().SetActive(false);
        if (auto* draggable = copy.GetComponent<Draggable>()) draggable->SetEnabled(false);
        clonedCharacters.emplace_back(&copy);
        ClearAndHideCharacter(copy);
    }
}

void CharactersTestModule::ClearAndHideCharacter(CharacterController& character) {
    UnequipOutfitFromCharacter(character);
    UnequipHatFromCharacter(character);
    UnequipGlassesFromCharacter(character);
    UnequipNecklaceFromCharacter(character);
    UnequipShoesFromCharacter(character);
    character.GetGameObject().SetActive(false);
}

void CharactersTestModule::ChangeCharacterState(CharacterController& character) {
    character.ChangeBodyState(character.state == CharacterState::Standing ? CharacterState::Sitting
                                                                          : CharacterState::Standing);
}

void CharactersTestModule::UnequipShoesFromCharacter(CharacterController& who) {
    Unequip(*who.socketData.shoeRight);
    Unequip(*who.socketData.shoeLeft);
}
void CharactersTestModule::UnequipGlovesFromCharacter(CharacterController& who) {
    Unequip(*who.socketData.gloveRight);
    Unequip(*who.socketData.gloveLeft);
}
void CharactersTestModule::EquipShoesOnCharacter(GameObject* item, CharacterController& who) {
    UnequipShoesFromCharacter(who);
    Equip(item, *who.socketData.shoeRight);
}
void CharactersTestModule::EquipGlovesOnCharacter(GameObject* item, CharacterController& who) {
    UnequipGlovesFromCharacter(who);
    Equip(item, *who.socketData.gloveRight);
}

void CharactersTestModule::Unequip(Socket& place) {
    place.DeactivateAllElements();
    for (const Ref<SocketHandlerBase>& item : Live(std::vector(place.GetElements())))
        if (item->DiscardFromCurrentSocket(true)) item->GetTransform().SetParent(&wearableHolder->GetTransform());
}

void CharactersTestModule::PutOn(GameObject* item, Socket& place) {
    if (!item) return;
    item->SetActive(true);
    place.TryToReceive(item);
}

void CharactersTestModule::Equip(GameObject* item, Socket& place) {
    Unequip(place);
    if (!item) return;
    PutOn(item, place);
    item->GetTransform().SetRotation({});
    item->GetTransform().SetLocalScale(Vector3::one);
}

}  // namespace Framework::FrameworkTests
