#include "ambience/magic/ElectricCharacter.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/core/Copy.h"
#include "engine/physics/Collision2D.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kAboveRoom = 20;
constexpr Vector3 kDoubleOffset{-0.1f, 0.1f, 0}, kDropOffset{0, 0.5f, 0};

int ElectricCharacter::GetCharacterType(const CharacterController& character) {
    const int age = static_cast<int>(character.GetAge()), male = character.GetGender() == CharacterGender::Male ? 1 : 0;
    return age >= 0 && age <= static_cast<int>(CharacterAge::Baby) ? 2 * age + male : male;
}

// Who touches it ------------------------------------------------------------------------------------------------------

void ElectricCharacter::OnCollisionEnter(const Collision2D& collision) {
    auto* character = collision.gameObject ? collision.gameObject->GetComponent<CharacterController>() : nullptr;
    if (character && IsVisible()) StartRoutine(DelayElectrocution(character));
}

Routine ElectricCharacter::DelayElectrocution(Ref<CharacterController> character) {
    co_await EndOfFrame{};
    // Two feet may have touched it in one frame, and a quick finger may have the person back.
    if (!character || !character->GetGameObject().IsActiveInHierarchy()) co_return;
    if (const auto* thing = character->GetComponent<Draggable>(); thing && thing->IsInHand()) co_return;
    character->DiscardElementsFromHands(true, true);
    if (!IsTrue(isOnDHB)) ChangeToElectricCharacter(character.Get());
}

void ElectricCharacter::OnCollisionExit(const Collision2D& collision) {
    GameObject* object = collision.gameObject.Get();
    const auto* tags = object ? object->GetComponent<Actions::DataHolderKeyTag>() : nullptr;
    if (tags && IsVisible() && !IsTrue(isOnDHB) && !tags->values.empty() && tags->values[0] == kTag)
        ChangeBackToNormalCharacter(object, true);
}

void ElectricCharacter::TurnOnFeature() {
    if (IsTrue(isOnDHB)) return;
    for (CharacterController* character : GetCharactersOnIt()) ChangeToElectricCharacter(character);
}

void ElectricCharacter::TurnOffFeature(bool hasToSwitchInput) {
    for (const Shocked& one : std::vector(_shocked))
        ChangeBackToNormalCharacter(one.electricCharacter.Get(), hasToSwitchInput);
}

// The change ----------------------------------------------------------------------------------------------------------

void ElectricCharacter::ChangeToElectricCharacter(CharacterController* character) {
    const size_t type = character ? GetCharacterType(*character) : electricCharacters.size();
    if (type >= electricCharacters.size() || !electricCharacters[type]) return;
    if (std::ranges::any_of(_shocked, [&](const Shocked& one) { return one.character == character; })) return;
    Transform& person = character->GetTransform();
    if (character->GetName().find("Yeti") != std::string::npos && character->GetAge() != CharacterAge::Baby)
        person.SetPosition(person.GetPosition() + person.GetUp() * 0.5f);
    if (zapSound) zapSound->Execute();

    GameObject& shocked = Copy(*electricCharacters[type], person.GetPosition() + kDoubleOffset, {});
    World::Get().scenes.MoveToScene(shocked, GetScene());
    shocked.hideFlags = HideFlags::DontSave;
    if (auto* thing = shocked.GetComponentInChildren<Draggable>())
        thing->onPointerDown.Add(this, &ElectricCharacter::Double_OnPointerDown);
    _shocked.push_back({&shocked, character, character->showInMenu});

    character->ComeToRest();  // its fan may be open
    character->DisableEmotionsMenu();
    // The drawer offers everybody who can't be seen, and whatever got lost is fetched back.
    character->showInMenu = false;
    person.SetParent(nullptr);
    person.SetPosition({GetTransform().GetPosition().x, kAboveRoom, 0});
    character->GetGameObject().SetActive(false);
}

void ElectricCharacter::Double_OnPointerDown(DownInputData data) {
    for (const Shocked& one : std::vector(_shocked))
        if (one.electricCharacter && one.electricCharacter->GetComponentInChildren<Draggable>() == data.target)
            ChangeBackToNormalCharacter(one.electricCharacter.Get(), true);
}

void ElectricCharacter::ChangeBackToNormalCharacter(GameObject* electricCharacter, bool hasToSwitchInput) {
    const auto found = std::ranges::find_if(
        _shocked, [&](const Shocked& one) { return electricCharacter && one.electricCharacter == electricCharacter; });
    if (found == _shocked.end()) return;
    const Shocked one = *found;
    _shocked.erase(found);  // what follows may come back here

    if (CharacterController* character = one.character.Get()) {
        auto* held = electricCharacter->GetComponentInChildren<Draggable>();
        const Vector3 place = (held ? held->GetTransform() : electricCharacter->GetTransform()).GetPosition();
        Transform& person = character->GetTransform();
        auto* thing = character->GetComponent<Draggable>();
        character->showInMenu = one.wasInMenu;
        if (!hasToSwitchInput) person.SetParent(&GetTransform());
        person.SetPosition(place + kDropOffset);
        character->GetGameObject().SetActive(true);
        auto* input = hasToSwitchInput ? FindManager<InputManager>() : nullptr;
        if (input && held && thing) input->SwitchInput(held, thing, place);
        if (thing) thing->BeginFall();
        character->EnableEmotionsMenu();
    }
    electricCharacter->SetActive(false);
    Destroy(electricCharacter);
}

}  // namespace Framework::Custom
