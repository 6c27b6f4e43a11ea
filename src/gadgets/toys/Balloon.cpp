#include "gadgets/toys/Balloon.h"

#include "characters/CharacterFace.h"
#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "framework/input/InputManager.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"
#include "parts/Limbs.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {
namespace {

constexpr float kFirstSize = 0.4f, kFullSize = 1, kTooLarge = 1.4f;
constexpr float kDrag = 0.5f, kBreathGravity = 0.3f;
constexpr float kHighVoice = 0.5f;
constexpr float kSecondsToInhale = 0.5f, kSecondsToBurst = 0.5f;
/// Below the ceiling, and above the sky.
constexpr float kBelowCeiling = 1, kAboveSky = 5;
constexpr float kSpeedToCeiling = 0.6f, kSpeedToSky = 1;
/// In front of everything.
constexpr int kOrderInTheAir = 32000;
/// The arm that holds it up.
constexpr size_t kHoldingLimb = 2;

bool IsMouthOf(const SocketBase* socket) {
    const auto* place = Cast<Socket>(socket);
    return place && place->HasTag(SocketTagValues::CHARACTER_MOUTH());
}

template <class T>
const T* PickAny(const std::vector<T>& list) {
    return list.empty() ? nullptr : &World::Get().random.Pick(list);
}

}  // namespace

// Its life ------------------------------------------------------------------------------------------------------------

void Balloon::OnStart() {
    if (std::exchange(firstStart, false)) currentCharacterBlowsNeeded = characterBlowsNeeded;
    if (!FindParts()) return;
    _draggable->onPointerDown.Add(this, &Balloon::Catch);
    _draggable->onPointerUp.Add(this, &Balloon::PointerUp);
    _draggable->onPointerTap.Add(this, &Balloon::PointerTap);
    _draggable->onRespawned.Add(this, &Balloon::Respawned);
    if (IsInflated()) {
        if (_draggable->draggableCollider) _draggable->draggableCollider->SetEnabled(true);
        if (inflatedSpriteRenderer) inflatedSpriteRenderer->GetTransform().SetLocalScale(Vector3::one);
        SetGravity();
        if (inflatedWithHelium && !IsHeld()) RiseUp();
    }
    if (!_handler) return Debug::LogError("Balloon requires a DraggableSocketHandler in order to work", this);
    _handler->onReceivedBySocket.Add(this, &Balloon::Received);
    _handler->onRemovedFromSocket.Add(this, &Balloon::Removed);
    if (!mainSpriteRenderer) return;
    if (!GetComponent<FlatLight::FlatLightReceiver>())
        return Debug::LogError("Balloon requires a FlatLightReceiver in order to work", this);
    _handler->onOverSocketEnter.Add(this, &Balloon::Handler_onOverSocketEnter);
    _handler->onOverSocketExit.Add(this, &Balloon::Handler_onOverSocketExit);
}

bool Balloon::FindParts() {
    _rooms = FindManager<Managers::RoomManager>();
    if (_rooms)
        _rooms->OnRoomBeforeSave.Add(this, [this](Rooms::Room*) {
            if (shouldBeDestroyed) DestroyDraggable();
        });
    _draggable = GetComponent<Draggable>();
    _handler = GetComponent<DraggableSocketHandler>();
    if (!_draggable) Debug::LogError("Balloon requires a Draggable in order to work", this);
    if (_draggable && _draggable->draggableRigidbody2D) _draggable->draggableRigidbody2D->SetDrag(kDrag);
    return static_cast<bool>(_draggable);
}

// How it looks --------------------------------------------------------------------------------------------------------

void Balloon::ShowInflated() {
    if (!inflatedSpriteRenderer || inflatedSpriteRenderer->GetGameObject().IsActiveSelf()) return;
    if (const auto* sprite = PickAny(inflatedSprites)) inflatedSpriteRenderer->SetSprite(*sprite);
    const Color* color = PickAny(inflatedSpriteRendererColors);
    FlatLight::SetDayColor(*inflatedSpriteRenderer, color ? *color : Color::white);
    if (mainSpriteRenderer) mainSpriteRenderer->GetGameObject().SetActive(false);
    inflatedSpriteRenderer->GetTransform().SetLocalScale({kFirstSize, kFirstSize, 1});
    inflatedSpriteRenderer->GetGameObject().SetActive(true);
}

void Balloon::ShowFlat() {
    if (!mainSpriteRenderer || mainSpriteRenderer->GetGameObject().IsActiveSelf()) return;
    mainSpriteRenderer->GetGameObject().SetActive(true);
    if (inflatedSpriteRenderer) inflatedSpriteRenderer->GetGameObject().SetActive(false);
}

void Balloon::ShowString(bool isShown) {
    if (stringSpriteRenderer) stringSpriteRenderer->GetGameObject().SetActive(isShown);
}

void Balloon::SetOnBlowerSprite() {
    if (mainSpriteRenderer) mainSpriteRenderer->SetSprite(onBlowerSprite);
}

void Balloon::HidePictures() {
    for (SpriteRenderer* picture : GetGameObject().GetComponentsInChildren<SpriteRenderer>())
        picture->GetGameObject().SetActive(false);
}

/// Helium hangs in the air by itself; a full one bounces about, and a flat one falls as things do.
void Balloon::SetGravity() {
    _draggable->ignoreGravity = inflatedWithHelium;
    _draggable->kinematicWhenDown = !inflatedWithBreath;
    if (_draggable->supportCollider)
        _draggable->supportCollider->SetMaterial(inflatedWithBreath ? bounceMaterial : nullptr);
    if (Rigidbody2D* body = _draggable->draggableRigidbody2D.Get())
        body->SetGravityScale(inflatedWithHelium ? 0 : inflatedWithBreath ? kBreathGravity : _draggable->gravityScale);
}

// At a mouth ----------------------------------------------------------------------------------------------------------

void Balloon::Handler_onOverSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (!IsMouthOf(socket) || _character) return;
    _character = socket->GetComponentInParent<CharacterController>();
    if (inflatedWithHelium)
        CallLater(&Balloon::DeflateByCharacter, kSecondsToInhale);
    else
        CallLater(&Balloon::BlowByCharacter, characterBlowDelay);
}

void Balloon::Handler_onOverSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (!IsMouthOf(socket)) return;
    _character = nullptr;
    CancelCalls(&Balloon::BlowByCharacter);
    CancelCalls(&Balloon::DeflateByCharacter);
}

void Balloon::BlowByCharacter() {
    if (shouldBeDestroyed || !inflatedSpriteRenderer) return;
    PlaySoundAt(*this, characterBlowSound);
    ShowInflated();
    Transform& body = inflatedSpriteRenderer->GetTransform();
    const int missing = currentCharacterBlowsNeeded--;
    const float size = body.GetLocalScale().x;
    const bool isTooMuch = currentCharacterBlowsNeeded < 0;
    _blowing.Kill();
    _blowing = TweenScale(body, isTooMuch ? kTooLarge : size + (kFullSize - size) / static_cast<float>(missing), 0)
                   .SetSpeed(blowingSpeed)
                   .SetEase(isTooMuch ? Ease::SineOut : Ease::BackOut)
                   .OnComplete(this, &Balloon::BreathEnded);
    if (currentCharacterBlowsNeeded != 0) return;
    inflatedWithBreath = true;
    SetGravity();
}

void Balloon::BreathEnded() {
    Fit();
    if (currentCharacterBlowsNeeded < 0) {
        PopBalloon();
        CallLater(&Balloon::DestroyDraggable, kSecondsToBurst);
    } else if (_character && currentCharacterBlowsNeeded > 0) {
        CallLater(&Balloon::BlowByCharacter, characterBlowDelay);
    }
}

void Balloon::DeflateByCharacter() {
    if (!inflatedWithHelium || !inflatedSpriteRenderer) return;
    PlaySoundAt(*this, characterDeflateSound);
    ShowString(false);
    if (CharacterFace* face = _character ? _character->GetFace() : nullptr) face->SetEmotionPitchOffset(kHighVoice);
    inflatedWithHelium = false;
    _blowing.Kill();
    _blowing = TweenScale(inflatedSpriteRenderer->GetTransform(), kFirstSize, 0)
                   .SetSpeed(blowingSpeed * 2)
                   .SetEase(Ease::SineOut)
                   .OnComplete(this, &Balloon::Deflated);
}

void Balloon::Deflated() {
    if (_handler) _handler->DiscardFromCurrentSocket(true);
    ResetRuntimeSettings();
    // A finger may have left it hanging in the air.
    if (!_inPointer) _draggable->BeginFall();
}

// On a blower ---------------------------------------------------------------------------------------------------------

void Balloon::BlowByMachine() {
    if (!_draggable || !inflatedSpriteRenderer || IsInflated() || shouldBeDestroyed) return;
    if (_draggable->draggableCollider) _draggable->draggableCollider->SetEnabled(false);
    currentCharacterBlowsNeeded = -1;
    ShowInflated();
    PlaySoundAt(*this, machineBlowSound);
    inflatedWithHelium = true;
    SetGravity();
    ShowString(true);
    _blowing.Kill();
    _blowing = TweenScale(inflatedSpriteRenderer->GetTransform(), kFullSize, 0)
                   .SetSpeed(blowingSpeed * 2)
                   .SetEase(Ease::Linear)
                   .OnComplete(this, &Balloon::FilledByMachine);
}

void Balloon::FilledByMachine() {
    if (_draggable->draggableCollider) _draggable->draggableCollider->SetEnabled(true);
    Fit();
    if (_handler) _handler->DiscardFromCurrentSocket(true);
    GetTransform().SetParent(nullptr);  // a room that is saved now would put it back
    RiseUp();
}

// In the air ----------------------------------------------------------------------------------------------------------

void Balloon::RiseUp() {
    const Rooms::Room* room = _rooms ? _rooms->GetCurrentRoom() : nullptr;
    if (!room || !_draggable->draggableCollider) return;
    CallLater(&Balloon::SetSortingOrder, 0.01f);
    _rising.Kill();
    Transform& transform = GetTransform();
    if (room->environmentType == EnvironmentType::Indoors) {
        const float top = _draggable->draggableCollider->GetBounds().Max().y - transform.GetPosition().y;
        _rising = TweenY(transform, room->UpperLimit - kBelowCeiling - top, 0)
                      .SetSpeed(kSpeedToCeiling)
                      .SetEase(Ease::BounceOut);
    } else {
        _rising = TweenY(transform, room->UpperLimit + kAboveSky, 0)
                      .SetSpeed(kSpeedToSky)
                      .SetEase(Ease::SineIn)
                      .OnComplete(this, &Balloon::FlownAway);
    }
}

/// By then the finger has put it where it belongs by its height.
void Balloon::SetSortingOrder() {
    if (!_rising.IsActive()) return;
    GetTransform().SetParent(nullptr);
    if (_draggable->sortingGroup) _draggable->sortingGroup->SetSortingOrder(kOrderInTheAir);
    // Other things that have left the room are brought back.
    const Rooms::Room* room = _rooms ? _rooms->GetCurrentRoom() : nullptr;
    if (room && room->environmentType != EnvironmentType::Indoors) _draggable->CancelCalls(&Draggable::EndUpInRoom);
}

void Balloon::FlownAway() {
    HidePictures();
    inflatedWithHelium = false;
    SetGravity();
    DestroyDraggable();
}

// In a hand -----------------------------------------------------------------------------------------------------------

void Balloon::Catch() {
    _inPointer = true;
    _rising.Kill();
}

void Balloon::PointerUp(UpInputData data) {
    _inPointer = false;
    if (!data.isTap && inflatedWithHelium && !IsHeld()) RiseUp();
}

void Balloon::PointerTap(UpInputData) {
    if (!IsInflated()) return;
    PopBalloon();
    CallLater(&Balloon::DestroyDraggable, kSecondsToBurst);
}

void Balloon::Received(Socket* socket) {
    _rising.Kill();
    auto* holder = inflatedWithHelium ? socket->GetComponentInParent<CharacterController>() : nullptr;
    if (!holder) return;
    for (const CharacterHandPosition& hand : characterHandPositions)
        if (hand.characterAge == holder->GetAge()) StartRoutine(SetPositionWithDelay(hand, holder));
}

Routine Balloon::SetPositionWithDelay(CharacterHandPosition hand, Ref<CharacterController> holder) {
    co_await EndOfFrame{};
    if (!holder || !_handler->InSocket()) co_return;
    GetTransform().SetLocalPosition({hand.inHandLocalPosition.x, hand.inHandLocalPosition.y, 0});
    const auto* limbs = holder->GetComponentInChildren<Limbs>();
    if (limbs && limbs->limbs.size() > kHoldingLimb)
        GetTransform().SetLocalAngle(std::abs(limbs->limbs[kHoldingLimb].defaultRotation));
}

void Balloon::Removed(Socket*) {
    if (inflatedWithHelium && !_inPointer) RiseUp();
}

// The end -------------------------------------------------------------------------------------------------------------

void Balloon::PopBalloon() {
    inflatedWithBreath = inflatedWithHelium = false;
    shouldBeDestroyed = true;
    PlaySoundAt(*this, popSound);
    if (particleSystemEntity) particleSystemEntity->Play();
    if (auto* input = FindManager<InputManager>()) input->DropInput(_draggable.Get());
    if (_draggable->draggableRigidbody2D) _draggable->draggableRigidbody2D->SetSimulated(false);
    SetGravity();
    _rising.Kill();
    HidePictures();
}

void Balloon::DestroyDraggable() {
    CancelCalls(&Balloon::DestroyDraggable);
    _draggable->DestroyMe();
    shouldBeDestroyed = false;
}

void Balloon::Respawned() {
    if (mainSpriteRenderer) return ResetRuntimeSettings();
    for (SpriteRenderer* picture : GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        picture->GetGameObject().SetActive(true);
    inflatedWithHelium = true;
    SetGravity();
    if (!IsHeld()) RiseUp();
}

void Balloon::ResetRuntimeSettings() {
    _character = nullptr;
    inflatedWithBreath = inflatedWithHelium = false;
    currentCharacterBlowsNeeded = characterBlowsNeeded;
    ShowString(false);
    mainSpriteRenderer->SetSprite(defaultMainSprite);
    ShowFlat();
    SetGravity();
    Fit();
}

}  // namespace Framework::Custom
