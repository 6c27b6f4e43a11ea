#include "characters/tails/CharacterFishTail.h"

#include <cmath>

#include "characters/BabyOutfit.h"
#include "characters/CharacterController.h"
#include "characters/CharacterHair.h"
#include "characters/tails/CoralynManager.h"
#include "engine/core/Time.h"
#include "engine/physics/Rigidbody2D.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

namespace {
constexpr float kWaterDrag = 2;
constexpr float kPlaceOfTail = 0.1f;
// The share of its way that a floating body makes in a thirtieth of a second: by itself, and when a finger takes it.
constexpr float kDrift = 0.1f, kDriftInHand = 0.4f;
/// Steps in which the touch area follows.
constexpr float kTouchStep = 0.1f;
constexpr float kAtRest = 0.01f;
// How far the water bends arms and hair, as shares of their length.
constexpr float kArmDrift = 0.16f, kHairDrift = 0.07f;

bool IsSeatedState(CharacterState state) {
    return state == CharacterState::Sitting || state == CharacterState::SittingOnToilet;
}
/// Of the body, only the head is seen.
bool IsInBed(CharacterState state) { return state == CharacterState::Sleeping || state == CharacterState::LayingDown; }
}  // namespace

void CharacterFishTail::SpriteLayer::SetPose(bool isSitting) {
    isOne = isSitting;
    if (renderer) renderer->GetTransform().SetLocalPosition(isOne ? offsetOne : offsetZero);
}

void CharacterFishTail::SpriteLayer::Swing(float phase) const {
    if (!renderer) return;
    const float swing = pattern.Evaluate(phase) * (isOne ? strengthOne : strength);
    renderer->GetTransform().SetLocalAngle((isOne ? rotationOne : rotationZero) + swing);
}

// On and off ----------------------------------------------------------------------------------------------------------

void CharacterFishTail::Init(CoralynManager* manager, CharacterController* character) {
    _coralynManager = manager;
    _character = character;
}

void CharacterFishTail::EquipAndSetup(bool forced) {
    if ((!IsEnabled() && !forced) || !_character) return;
    _rigidBody = _character->GetComponent<Rigidbody2D>();
    _draggable = _character->GetComponent<Draggable>();
    _body = _character->GetTransform().GetChild(0);
    // An open fan has left the person, and one below it may be that of a baby in its arms.
    for (const Transform* child : _character->GetTransform().GetChildren())
        if (!_menu) _menu = child->GetComponent<ContextMenu>();
    _character->onBodyStateChanged.Add(this, &CharacterFishTail::RefreshState);
    const bool isBaby = _character->GetAge() == CharacterAge::Baby;
    if (Socket* outfits = isBaby ? _character->socketData.outfit.Get() : nullptr) {
        outfits->onReceivingHandlerBase.Add(this, &CharacterFishTail::ReceivingOutfit);
        outfits->onRemovedHandlerBase.Add(this, &CharacterFishTail::RemovedOutfit);
    }
    GetTransform().SetLocalPosition({0, isBaby ? 0 : kPlaceOfTail, 0});
    GetTransform().SetLocalAngle(0);
    if (const Transform* hips = _body ? _body->GetChild(1) : nullptr) {
        GetTransform().SetLocalScale(hips->GetLocalScale());
        if (Transform* pictures = GetTransform().GetChild(0)) pictures->SetPosition(hips->GetPosition());
    }
    _equiped = true;
    RefreshState(_character.Get(), _character->GetState());
    TakeHold();
}

void CharacterFishTail::RemoveEventListeners() {
    if (!_character) return;
    _character->onBodyStateChanged.RemoveOwner(this);
    if (Socket* outfits = _character->socketData.outfit.Get()) {
        outfits->onReceivingHandlerBase.RemoveOwner(this);
        outfits->onRemovedHandlerBase.RemoveOwner(this);
    }
}

void CharacterFishTail::UnequipAndDestroy() {
    RemoveEventListeners();
    LetGo();
    _equiped = false;
    Object::DestroyNow(&GetGameObject());
}

void CharacterFishTail::OnDestroy() {
    RemoveEventListeners();
    LetGo();
}

// What the water changes ----------------------------------------------------------------------------------------------

void CharacterFishTail::TakeHold() {
    if (!_equiped || !_character) return;
    CoralynManager::DeactivateLegs(*_character);
    if (_rigidBody) {
        if (!_isHolding) _savedDrag = _rigidBody->GetDrag();
        // A thing that starts its life sets its weight anew.
        if (const auto* data = _coralynManager ? _coralynManager->coralynManagerData.Get() : nullptr)
            _rigidBody->SetGravityScale(data->underwaterGravity);
        _rigidBody->SetDrag(kWaterDrag);
    }
    HidePantsButton();
    if (std::exchange(_isHolding, true)) return;
    SetOutfitDisablePantsArea(true, nullptr);
    LetDrift();
}

void CharacterFishTail::LetDrift() {
    const auto move = [this](Component* part, float share) {
        if (!part || part->GetComponent<Wobble>()) return;
        auto& wobble = part->GetGameObject().AddComponent<Wobble>();
        wobble.hangs = true;
        wobble.wind = share;
        wobble.Nudge(0);  // it begins
        _drifting.emplace_back(&wobble);
    };
    move(_character->ArmLeft(), kArmDrift);
    move(_character->ArmRight(), kArmDrift);
    move(_character->GetComponentInChildren<CharacterHair>(Include::Inactive), kHairDrift);
}

void CharacterFishTail::LetGo() {
    if (!std::exchange(_isHolding, false) || !_character) return;
    CoralynManager::ActivateLegs(*_character);
    if (_rigidBody) {
        _rigidBody->SetGravityScale(_draggable ? _draggable->gravityScale : 1);
        _rigidBody->SetDrag(_savedDrag);
    }
    if (_menu && _menu->modules.size() > CHARACTER_OUTFIT_HIDE) {
        ContextMenuModule& pants = _menu->modules[CHARACTER_OUTFIT_HIDE];
        pants.disabledTint = _savedMenuDisableColor;
        pants.disabledTintUsage = _savedMenuDisableUsage;
        _menu->ChangeButtonState(CHARACTER_OUTFIT_HIDE, _savedMenuEnabledPants, _savedMenuEnabledPants);
    }
    SetOutfitDisablePantsArea(false, nullptr);
    for (const Ref<Wobble>& wobble : std::exchange(_drifting, {})) DestroyNow(wobble.Get());
    if (_body) _body->SetLocalPosition({});
    RaiseTouchArea(0);
}

void CharacterFishTail::ComeToRest() {
    if (_body && _isHolding) _restedFrom = _body->GetLocalPosition().y;
    LetGo();
}

void CharacterFishTail::HidePantsButton() {
    if (!_menu || _menu->modules.size() <= CHARACTER_OUTFIT_HIDE) return;
    const ContextMenuModule& pants = _menu->modules[CHARACTER_OUTFIT_HIDE];
    if (!_isHolding) {
        _savedMenuEnabledPants = pants.enabled;
        _savedMenuDisableColor = pants.disabledTint;
        _savedMenuDisableUsage = pants.disabledTintUsage;
        _menu->ChangeButtonDisableTint(CHARACTER_OUTFIT_HIDE, Color(0, 0, 0, 0));
    } else if (!pants.enabled) {
        return;
    }
    // Trousers may also be put on under water.
    _savedMenuEnabledPants = pants.enabled;
    _menu->ChangeButtonState(CHARACTER_OUTFIT_HIDE, false, false);
}

void CharacterFishTail::SetOutfitDisablePantsArea(bool setTo, Outfit* outfit) {
    if (!_character) _character = GetComponentInParent<CharacterController>(Include::Inactive);
    if (!_character || _character->GetAge() != CharacterAge::Baby) return;
    if (!outfit) outfit = _character->GetComponentInChildren<BabyOutfit>(Include::Inactive);
    auto* clothes = Cast<BabyOutfit>(outfit);
    if (!clothes || clothes->disableBabyPantsArea == setTo) return;
    clothes->disableBabyPantsArea = setTo;
    if (clothes->character != _character) return;
    if (setTo) {
        clothes->DisableBabyPantsAreaClone();
    } else {
        clothes->EnableBabyPantsAreaClone();
        clothes->UnlockAutoClonesUpdate();
    }
}

void CharacterFishTail::ReceivingOutfit(SocketBase*, SocketHandlerBase* handler, ReceiveData*) {
    if (_isHolding && handler)
        SetOutfitDisablePantsArea(true, handler->GetComponentInChildren<Outfit>(Include::Inactive));
}
void CharacterFishTail::RemovedOutfit(SocketBase*, SocketHandlerBase* handler) {
    if (handler) SetOutfitDisablePantsArea(false, handler->GetComponentInChildren<Outfit>(Include::Inactive));
}

// Swimming ------------------------------------------------------------------------------------------------------------

void CharacterFishTail::RefreshState(CharacterBase*, CharacterState state) {
    if (!IsEnabled()) return;
    const bool isSitting = IsSeatedState(state);
    if (mainRenderer) mainRenderer->SetSprite(isSitting ? mainSpriteOne : mainSpriteZero);
    for (SpriteLayer& layer : layers) layer.SetPose(isSitting);
    if (_body && (isSitting || IsInBed(state))) {
        _body->SetLocalPosition({});
        RaiseTouchArea(0);
    }
    GetGameObject().SetActive(!IsInBed(state));
}

bool CharacterFishTail::IsFloating() const {
    return _character->GetState() == CharacterState::Standing && !_character->IsInSocket() &&
           !(_draggable && _draggable->IsInHand() && _draggable->WasDragged()) &&
           // It comes down to its moods.
           !(_menu && (_menu->isOpen || _menu->GetTransform().GetParent() != &_character->GetTransform()));
}

bool CharacterFishTail::IsLifting(const Draggable& thing) const {
    const float highest = baseOffset + 3 * hoverHeight;
    return _body && &thing == _draggable.Get() && _body->GetLocalPosition().Length() < highest + kAtRest;
}

void CharacterFishTail::OnUpdate() {
    if (!_equiped || !_character || !_body) return;
    TakeHold();
    // The play goes on where it was.
    if (const float height = std::exchange(_restedFrom, 0); height != 0 && IsFloating()) {
        _body->SetLocalPosition({0, height, 0});
        RaiseTouchArea(height);
    }
    const float time = std::fmod(Time::Now() * hoverSpeed, TAU);
    const float peak = IsFloating() ? baseOffset + hoverHeight * (2 - std::cos(time)) : 0;
    // Once it is back in its place, others may move it: it goes ahead to a seat that it is carried past.
    if (peak != 0 || _raisedBy != 0) {
        const bool isInHand = _draggable && _draggable->IsInHand();
        const float way = 1 - std::pow(1 - (isInHand ? kDriftInHand : kDrift), Time::Delta() * 30);
        const Vector3 place = _body->GetLocalPosition();
        Vector3 next = place + (Vector3(0, peak, 0) - place) * way;
        if (peak == 0 && next.Length() < kAtRest) next = {};
        _body->SetLocalPosition(next);
        RaiseTouchArea(next.y);
    }
    for (const SpriteLayer& layer : layers) layer.Swing(time / TAU);
}

void CharacterFishTail::RaiseTouchArea(float height) {
    Collider2D* area = _draggable ? _draggable->draggableCollider.Get() : nullptr;
    const bool isNear = height != 0 && _raisedBy != 0 && std::abs(height - _raisedBy) < kTouchStep;
    if (!area || isNear || height == _raisedBy) return;
    area->SetOffset(area->GetOffset() + Vector2(0, height - _raisedBy));
    _raisedBy = height;
}

}  // namespace Framework::Custom
