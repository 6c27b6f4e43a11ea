#include "ambience/magic/ElectricHair.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/core/Copy.h"
#include "engine/physics/Collision2D.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// Without that of people whom it carries.
static std::vector<CharacterHair*> GetHairOf(const CharacterController& character) {
    std::vector<CharacterHair*> all =
        character.GetGameObject().GetComponentsInChildren<CharacterHair>(Include::Inactive);
    std::erase_if(all, [&](const CharacterHair* hair) {
        return hair->GetComponentInParent<CharacterController>(Include::Inactive) != &character;
    });
    return all;
}

static CharacterController* FindCharacter(const Collision2D& collision) {
    return collision.gameObject ? collision.gameObject->GetComponent<CharacterController>() : nullptr;
}

void ElectricHair::OnCollisionEnter(const Collision2D& collision) {
    if (IsVisible() && !IsTrue(isOnDHB)) MakeHairStaticNew(FindCharacter(collision));
}

void ElectricHair::OnCollisionExit(const Collision2D& collision) {
    CharacterController* character = FindCharacter(collision);
    if (character && IsVisible() && !IsTrue(isOnDHB) && character->GetTransform().GetParent() != &GetTransform())
        MakeHairNormalNew(character);
}

void ElectricHair::TurnOn() {
    if (!IsTrue(isOnDHB)) ForceTurnOn();
}
void ElectricHair::ForceTurnOn() {
    for (CharacterController* character : GetCharactersOnIt()) MakeHairStaticNew(character);
}
void ElectricHair::TurnOff() {
    // Also of those who have left it in another way than in a hand: own hair that is hidden would be saved so.
    for (const Standing& one : std::vector(_standing)) MakeHairNormalNew(one.character.Get());
    _standing.clear();
}

void ElectricHair::MakeHairStaticNew(CharacterController* character) {
    if (!character || !staticHairNew) return;
    const std::vector<CharacterHair*> all = GetHairOf(*character);
    CharacterHair* hair = all.size() == 1 ? all.front() : nullptr;
    // Below a wig there is none to be seen.
    if (!hair || !hair->GetGameObject().IsActiveInHierarchy() || !hair->GetTransform().GetParent()) return;
    hair->GetGameObject().SetActive(false);
    Transform& head = *hair->GetTransform().GetParent();
    // Magic may have made the whole body small.
    const Vector2 offset = (character->GetAge() == CharacterAge::Baby ? babyStaticHairOffset : staticHairOffset) *
                           character->GetTransform().GetChild(0)->GetWorldScale().y;
    CharacterHair& standing = Copy(*staticHairNew, head.GetPosition() + Vector3(offset), {}, &head);
    standing.GetGameObject().hideFlags = HideFlags::DontSave;
    // A beard hangs on the hair that is hidden.
    for (const auto piece : {&CharacterHair::facialHair, &CharacterHair::facialShine})
        if (const SpriteRenderer* own = (hair->*piece).Get()) {
            const Transform& place = own->GetTransform();
            standing.*piece = &Copy(*own, place.GetPosition(), place.GetRotation(), &standing.GetTransform());
        }
    standing.SetColor(hair->GetColor(), 0);
    _standing.push_back({character, hair, &standing});
    if (auto* thing = character->GetComponent<Draggable>())
        thing->onPointerDrag.Add(this, &ElectricHair::Character_OnPointerDrag);
}

void ElectricHair::MakeHairNormalNew(CharacterController* character) {
    const auto found =
        std::ranges::find_if(_standing, [&](const Standing& one) { return character && one.character == character; });
    if (found == _standing.end()) return;
    const Standing one = *found;
    _standing.erase(found);
    if (auto* thing = character->GetComponent<Draggable>())
        thing->onPointerDrag.Remove(this, &ElectricHair::Character_OnPointerDrag);
    if (one.standing) Object::DestroyNow(&one.standing->GetGameObject());
    // A wig that was put on meanwhile goes on hiding it.
    const Socket* wig = character->socketData.wig.Get();
    if (one.own && (!wig || wig->GetElements().empty())) one.own->GetGameObject().SetActive(true);
}

void ElectricHair::Character_OnPointerDrag(DragInputData data) {
    if (const auto* thing = dynamic_cast<Draggable*>(data.target))
        MakeHairNormalNew(thing->GetComponent<CharacterController>());
}

}  // namespace Framework::Custom
