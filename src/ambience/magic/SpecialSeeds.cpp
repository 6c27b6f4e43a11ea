#include "ambience/magic/SpecialSeeds.h"

#include "ambience/magic/HalcyraGlimmerwing.h"
#include "characters/drawer/MenuCharacter.h"
#include "engine/core/Time.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kRise = 2, kRiseSeconds = 1, kTurn = -359, kTurnSeconds = 5;
constexpr float kSmall = 0.2f, kResizeSeconds = 0.2f, kSmallSeconds = 5;
constexpr float kFadeSeconds = 1, kTintSeconds = 6;
constexpr std::string_view kGameWithoutMagic = "Coralyn1";

// The seed ------------------------------------------------------------------------------------------------------------

void SpecialSeeds::OnStart() {
    if (auto* food = GetComponent<FoodItem>()) {
        food->OnSendConsumingTarget.Add(this, [this](Transform* mouth) { target = mouth; });
        food->OnConsumed.Add(this, &SpecialSeeds::Consumed);
        return;
    }
    auto* menus = FindManager<MenuManager>();
    if (auto* drawer = menus ? menus->GetMenuCharacter() : nullptr)
        drawer->OnOpened.Add(this, &SpecialSeeds::ResetEffects);
}

void SpecialSeeds::Consumed() {
    if (!target) return;
    const auto* saves = FindManager<SaveManager>();
    const bool isMagic = !saves || saves->GetGameName() != kGameWithoutMagic;
    if (auto* sound = GetComponent<Actions::ActionAudioControl>()) sound->SetEnabled(isMagic);
    if (isMagic) AddEffectToCharacter(target.Get());
}

void SpecialSeeds::AddEffectToCharacter(Transform* characterTransform) {
    auto* character = characterTransform ? characterTransform->GetComponentInParent<CharacterController>() : nullptr;
    Transform* body = character ? character->GetTransform().GetChild(0) : nullptr;
    if (!body || body->GetComponent<SpecialSeeds>() || character->GetComponentInChildren<HalcyraGlimmerwing>()) return;
    auto& magic = body->GetGameObject().AddComponent<SpecialSeeds>();
    magic.effect = effect;
    magic.tintColor = tintColor;
    magic.target = &character->GetTransform();
    magic.StartEffect();
}

// The effect ----------------------------------------------------------------------------------------------------------

void SpecialSeeds::StartEffect() {
    _isEffect = true;
    _character = GetComponentInParent<CharacterController>();
    _thing = GetComponentInParent<Draggable>();
    // What has no effect must not keep the next seed from having one.
    if (!_character || !_thing || GetComponentInParent<Socket>()) return End();
    _running = effect;
    if (effect == SpecialEffects::floating) StartRoutine(FloatEffect());
    if (effect == SpecialEffects::minimizing) StartRoutine(MinimizeEffect());
    if (effect == SpecialEffects::tinting) StartRoutine(TintEffect());
}

void SpecialSeeds::Undo() {
    StopAllRoutines();
    const SpecialEffects running = std::exchange(_running, SpecialEffects::none);
    if (!_character || !_thing) return;
    if (running == SpecialEffects::floating) SetFloating(false);
    if (running == SpecialEffects::minimizing) SetSmall(false);
    if (running == SpecialEffects::tinting) _character->ResetSkinColor();
}

void SpecialSeeds::ResetEffects() {
    Undo();
    _isEffect = false;
    DestroyNow(this);
}

void SpecialSeeds::End() {
    Undo();
    _isEffect = false;
    Destroy(this);
}

void SpecialSeeds::ComeToRest() {
    if (_isEffect) ResetEffects();
}

bool SpecialSeeds::IsKeeping(const Draggable& thing) const {
    return _running == SpecialEffects::floating && _thing == &thing;
}

/// Nothing goes on while the person is switched off.
void SpecialSeeds::OnDisable() {
    if (_isEffect) End();
}

// Floating ------------------------------------------------------------------------------------------------------------

void SpecialSeeds::SetFloating(bool isFloating) {
    Transform& person = _thing->GetTransform();
    if (const Collider2D* area = isFloating ? _thing->draggableCollider.Get() : nullptr)
        _toMiddle = {0, area->GetBounds().center.y - person.GetPosition().y, 0};
    if (auto* limbs = GetComponent<Limbs>()) limbs->SetEnabled(!isFloating);
    if (_thing->draggableCollider) _thing->draggableCollider->SetEnabled(!isFloating);
    if (_thing->draggableRigidbody2D) _thing->draggableRigidbody2D->SetSimulated(!isFloating);
    _character->SetMenuActive(!isFloating);
    if (isFloating) {
        person.SetParent(nullptr);  // the ground would put whoever is high up behind all the others
        _character->ChangeRightHandState(true);
        _character->ChangeLeftHandState(true);
        if (Transform* shadow = _character->GetTransform().FindChild("Shadow"))
            shadow->GetGameObject().SetActive(false);
    } else {
        _character->SetHandsToDefault();
        const Vector3 middle = person.GetPosition() + person.GetRotation() * _toMiddle;
        person.SetLocalRotation({});
        person.SetPosition(middle - _toMiddle);
        _thing->BeginFall();
    }
}

Routine SpecialSeeds::FloatEffect() {
    // A finger that carries the person lets go first.
    if (auto* input = FindManager<InputManager>(); input && _thing->IsInHand()) {
        input->DropInput(_thing.Get());
        while (_thing->IsInHand()) co_await NextFrame{};
    }
    _thing->EndFall();
    SetFloating(true);
    Transform& person = _thing->GetTransform();
    const Vector3 begin = person.GetPosition();
    for (float time = 0; time < kRiseSeconds; time += Time::Delta()) {
        person.SetPosition(begin + Vector3(0, kRise * time / kRiseSeconds));
        co_await NextFrame{};
    }
    person.SetPosition(begin + Vector3(0, kRise));
    // About the middle: the person's own point is between the feet.
    const Vector3 angles = person.GetLocalEulerAngles(), middle = person.GetPosition() + _toMiddle;
    for (float time = 0; time < kTurnSeconds; time += Time::Delta()) {
        person.SetLocalEulerAngles(angles + Vector3(0, 0, kTurn * time / kTurnSeconds));
        person.SetPosition(middle - person.GetRotation() * _toMiddle);
        co_await NextFrame{};
    }
    End();
    person.SetLocalEulerAngles({1, 1, 1});  // a little dizzy: a degree off upright
}

// Small ---------------------------------------------------------------------------------------------------------------

void SpecialSeeds::SetSize(float size) {
    GetTransform().SetLocalScale({size, size, size});
    if (Transform* shadow = _character->GetTransform().FindChild("Shadow")) shadow->SetLocalScale(_shadowSize * size);
}

void SpecialSeeds::SetSmall(bool isSmall) {
    Collider2D* colliders[] = {_thing->draggableCollider.Get(), _thing->supportCollider.Get()};
    Transform& person = _character->GetTransform();
    if (isSmall) {
        if (_thing->supportCollider) _sunk = (person.GetPosition().y - _thing->GetLowestPoint()) * (1 - kSmall);
        person.SetY(person.GetPosition().y - _sunk);
        for (Collider2D* collider : colliders) {
            const auto* box = Cast<BoxCollider2D>(collider);
            _shapes.push_back(box ? Shape{box->GetSize(), box->GetOffset()} : Shape());
        }
        const Transform* shadow = person.FindChild("Shadow");
        _shadowSize = shadow ? shadow->GetLocalScale() : Vector3::one;
    }
    if (auto* handler = _thing->GetComponent<DraggableSocketHandler>()) handler->SetEnabled(!isSmall);
    _character->SetMenuActive(!isSmall);
    if (isSmall) return;
    RiseFromFeet();
    SetSize(1);
    for (size_t i = 0; i < _shapes.size(); ++i)
        if (auto* box = Cast<BoxCollider2D>(colliders[i])) {
            box->SetSize(_shapes[i].size);
            box->SetOffset(_shapes[i].offset);
        }
}

void SpecialSeeds::RiseFromFeet() {
    Transform& person = _character->GetTransform();
    person.SetY(person.GetPosition().y + std::exchange(_sunk, 0.f));
}

Routine SpecialSeeds::Resize(float from, float to) {
    for (float time = 0; time < kResizeSeconds; time += Time::Delta()) {
        SetSize(Blend(from, to, time / kResizeSeconds));
        co_await NextFrame{};
    }
    SetSize(to);
    _thing->CalculateColliders();
}

Routine SpecialSeeds::MinimizeEffect() {
    SetSmall(true);
    co_await Resize(1, kSmall);
    co_await Seconds{kSmallSeconds};
    RiseFromFeet();
    co_await Resize(kSmall, 1);
    End();
}

// Another colour ------------------------------------------------------------------------------------------------------

Routine SpecialSeeds::TintEffect() {
    const Color own = _character->skinColor;
    for (const bool isFading : {false, true}) {
        for (float time = 0; time < kFadeSeconds; time += Time::Delta()) {
            const float share = time / kFadeSeconds;
            _character->SetSkinColor(Blend(own, tintColor, isFading ? 1 - share : share), false);
            co_await NextFrame{};
        }
        if (isFading) break;
        _character->SetSkinColor(tintColor, false);
        co_await Seconds{kTintSeconds};
    }
    End();
}

}  // namespace Framework::Custom
