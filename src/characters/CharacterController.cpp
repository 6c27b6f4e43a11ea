#include "characters/CharacterController.h"

#include "characters/BabyOutfit.h"
#include "engine/core/Text.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "menus/MenuManagerData.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr size_t kRightArm = 1, kLeftArm = 2;
constexpr float kHandsComeBack = 0.5f;

// What a place is for -------------------------------------------------------------------------------------------------

static bool IsPlaceFor(const Socket* socket, std::initializer_list<SocketTag*> tags) {
    return socket && std::any_of(tags.begin(), tags.end(), [=](SocketTag* tag) { return tag && socket->HasTag(tag); });
}
bool CharacterController::IsSittingSocket(const Socket* socket) {
    return IsPlaceFor(socket, {SocketTagValues::AREA_CHARACTER_SITTING(),
                               SocketTagValues::AREA_CHARACTER_SITTING_BABY(), SocketTagValues::AREA_YETI_SITTING()});
}
bool CharacterController::IsSleepingSocket(const Socket* socket) {
    return IsPlaceFor(socket,
                      {SocketTagValues::AREA_CHARACTER_SLEEPING(), SocketTagValues::AREA_CHARACTER_SLEEPING_BABY(),
                       SocketTagValues::AREA_YETI_SLLEEPING()});
}
bool CharacterController::IsLayingDownSocket(const Socket* socket) {
    return IsPlaceFor(socket, {SocketTagValues::AREA_CHARACTER_LAYING_DOWN()});
}
bool CharacterController::IsSittingOnToiletSocket(const Socket* socket) {
    return IsPlaceFor(socket, {SocketTagValues::AREA_CHARACTER_SITTING_ON_TOILET()});
}

// Life ----------------------------------------------------------------------------------------------------------------

void CharacterController::OnCreate() {
    CharacterBase::OnCreate();
    _limbs = GetComponentInChildren<Limbs>(Include::Inactive);
    _socketHandler = GetComponent<DraggableSocketHandler>();
    if (!_socketHandler) return Debug::LogError("SocketHandler not found on CharacterController!", this);
    HandleBodyGameObjectActivation();
    _socketHandler->onReceivedBySocket.Add(this, &CharacterController::ReceivedIntoSocket);
    _socketHandler->onRemovedFromSocket.Add(this, &CharacterController::RemovedFromSocket);
    _socketHandler->overrideSnappingOffset.Add(this, &CharacterController::OverrideSnappingOffsetForSleeping);
    if (Draggable* draggable = GetComponent<Draggable>()) {
        draggable->onPointerDown.Add(this, &CharacterController::PointerDown);
        draggable->onPointerMoved.Add(this, &CharacterController::PointerMoved);
    }
    InitUnderwear();
}

void CharacterController::OnStart() {
    CharacterBase::OnStart();
    _inputManager = FindManager<InputManager>();
    if (const MenuManagerData* menus = _inputManager ? MenuManagerData::GetInstance() : nullptr)
        _emotionsContextMenu = menus->SetupCharacterContextMenu(*this);
    if (_emotionsContextMenu) {
        _emotionsPlace = _emotionsContextMenu->GetTransform().GetLocalPosition();
        _emotionsSize = _emotionsContextMenu->GetTransform().GetLocalScale();
        _emotionsContextMenu->OnMenuOpen.Add(this, &CharacterController::EmotionsContextMenu_OnMenuOpen);
        _emotionsContextMenu->OnMenuClose.Add(this, &CharacterController::EmotionsContextMenu_OnMenuClose);
    }
    _face = GetComponentInChildren<CharacterFace>(Include::Inactive);
    if (_face) _emotionsStartIndexInContextMenu = static_cast<int>(_face->emotions.size());
    for (const Ref<Socket>& hand : Live(socketData.handRight, socketData.handLeft))
        hand->shouldReceiveSocketHandler.Add(this, &CharacterController::ShouldHandReceive);
    // Who was saved in a bed goes on sleeping there.
    ChangeBodyState(IsInSocket() ? state : CharacterState::Standing);
    SetHandsToDefault();
    Socket_OutfitChange(nullptr, nullptr);
    if (_limbs) _limbs->GetTransform().SetLocalPosition({});
    OnInitialized(this);
}

void CharacterController::OnEnable() {
    if (underwearTorso) underwearTorso->SetSprite(underwearTorsoSprite);
    if (underwearPelvis) underwearPelvis->SetSprite(underwearPelvisSprite);
}

void CharacterController::OnDestroy() {
    _snoringModule = nullptr;
    _fartingModule = nullptr;
    // An open fan has left the person.
    if (_emotionsContextMenu && !_emotionsContextMenu->GetTransform().IsBelow(GetTransform()))
        Object::Destroy(&_emotionsContextMenu->GetGameObject());
}

void CharacterController::ComeToRest() {
    FoldEmotionsMenu();
    ReparentEmotionsMenu();
    if (!_limbs) return;
    for (Limbs::Module& limb : _limbs->limbs) limb.lookAtTransform = nullptr;
}

// Places --------------------------------------------------------------------------------------------------------------

void CharacterController::ReceivedIntoSocket(Socket* socket) {
    const auto lieDown = [&](CharacterState newState) {
        for (const Ref<Socket>& held : Live(socketData.handRight, socketData.handLeft, socketData.mouth))
            held->TryToRemoveAll(true, false);
        ChangeBodyState(newState);
    };
    if (IsSittingSocket(socket)) {
        ChangeBodyState(CharacterState::Sitting);
    } else if (IsSleepingSocket(socket)) {
        lieDown(CharacterState::Sleeping);
    } else if (IsLayingDownSocket(socket)) {
        lieDown(CharacterState::LayingDown);
    } else if (IsSittingOnToiletSocket(socket)) {
        ChangeBodyState(CharacterState::SittingOnToilet);
    } else if (GetAge() == CharacterAge::Baby && socket->GetComponentInParent<CharacterController>(Include::Inactive)) {
        if (Draggable* draggable = GetComponent<Draggable>()) draggable->resetScaleAndRotationDuration = 0;
        FreezeLimbs();
    }
    if (_emotionsContextMenu) _emotionsContextMenu->Close(-1, true, IsSleeping());
}

void CharacterController::RemovedFromSocket(Socket* socket) {
    ChangeBodyState(CharacterState::Standing);
    if (GetAge() != CharacterAge::Baby || !socket ||
        !socket->GetComponentInParent<CharacterController>(Include::Inactive))
        return;
    UnfreezeLimbs();
    CallLater(&CharacterController::EnableHandSocketsLater, kHandsComeBack);
}

Vector2 CharacterController::OverrideSnappingOffsetForSleeping(Socket* socket, Vector2 offset) {
    // It lies with its head where others stand.
    if (Head() && (IsSleepingSocket(socket) || IsLayingDownSocket(socket)))
        offset.y -= Head()->GetTransform().GetLocalPosition().y;
    return offset;
}

void CharacterController::ChangeBodyState(CharacterState newState) {
    if (IsSleeping() && _face) _face->StartBlinking();
    CharacterBase::ChangeBodyState(newState);
    if (newState == CharacterState::Standing)
        SetToStandingState();
    else if (IsInSocket()) {
        if (newState == CharacterState::Sitting) SetSittingState();
        if (newState == CharacterState::Sleeping) SetSleepingState();
        if (newState == CharacterState::LayingDown) SetToLayingDownState();
        if (newState == CharacterState::SittingOnToilet) SetToSittingOnToiletState();
    }
    if (newState != CharacterState::Sleeping) _snoringModule = nullptr;
    if (newState != CharacterState::SittingOnToilet) _fartingModule = nullptr;
}

void CharacterController::HandleBodyGameObjectActivation() {
    Socket* socket = _socketHandler->GetCurrentSocket();
    ShowBody(!IsSleepingSocket(socket) && !IsLayingDownSocket(socket));
}

void CharacterController::ShowBody(bool shown) {
    if (Transform* body = Torso() ? Torso()->GetTransform().GetParent() : nullptr)
        body->GetGameObject().SetActive(shown);
}

void CharacterController::ShowLegUnderwear(const Ref<Sprite>& sprite) {
    if (underwearLegRight) underwearLegRight->SetSprite(sprite);
    if (underwearLegLeft) underwearLegLeft->SetSprite(sprite);
}

static void SwitchFan(const Ref<ContextMenu>& fan, bool enabled) {
    if (!fan) return;
    // A fan that is switched off can't close any more.
    if (!enabled) fan->Close(-1, true, true);
    fan->SetEnabled(enabled);
}

void CharacterController::SetSittingState() {
    ShowBody(true);
    ShowLegUnderwear(underwearLegSitting);
    SwitchFan(_emotionsContextMenu, true);
}
void CharacterController::SetSleepingState() {
    ShowBody(false);
    SwitchFan(_emotionsContextMenu, false);
    if (_face) {
        _face->CloseEyes();
        _face->StopBlinking();
    }
    SetupSnoringModule();
}
void CharacterController::SetToLayingDownState() {
    ShowBody(false);
    SwitchFan(_emotionsContextMenu, false);
}
void CharacterController::SetToSittingOnToiletState() {
    SetSittingState();
    SetupFartingModule();
}
void CharacterController::SetToStandingState() {
    ShowBody(true);
    ShowLegUnderwear(underwearLegStanding);
    SwitchFan(_emotionsContextMenu, true);
    if (_face) _face->ChangeEyes();
}

void CharacterController::SetupSnoringModule() {
    _snoringModule = std::make_unique<CharacterSnoringModule>();
    _snoringModule->Setup(*this);
    _snoringModule->StartPlaying();
}
void CharacterController::SetupFartingModule() {
    _fartingModule = std::make_unique<CharacterFartingModule>();
    _fartingModule->Setup(*this);
    _fartingModule->StartPlaying();
}

// Hands ---------------------------------------------------------------------------------------------------------------

bool CharacterController::ShouldHandReceive(SocketHandlerBase* handler, const ZoneEventData*,
                                            const DraggableEventData*) {
    const auto* person = handler->GetComponent<CharacterController>();
    return !person || (GetAge() != CharacterAge::Baby && person->GetAge() == CharacterAge::Baby);
}

bool CharacterController::DraggableIsHeavy(SocketHandlerBase* handler) {
    return handler && handler->HasTag(SocketTagValues::CHARACTER_HAND_HEAVY(), false);
}

void CharacterController::SocketReceived_HandRight(SocketBase*, SocketHandlerBase* handler) {
    ChangeRightHandState(!DraggableIsHeavy(handler));
}
void CharacterController::SocketRemoved_HandRight(SocketBase*, SocketHandlerBase*) { ChangeRightHandState(false); }
void CharacterController::SocketReceived_HandLeft(SocketBase*, SocketHandlerBase* handler) {
    ChangeLeftHandState(!DraggableIsHeavy(handler));
}
void CharacterController::SocketRemoved_HandLeft(SocketBase*, SocketHandlerBase*) { ChangeLeftHandState(false); }

void CharacterController::SetHandsToDefault() {
    const auto isRaised = [](const Ref<Socket>& hand) {
        return hand && hand->GetCount() > 0 && !DraggableIsHeavy(hand->ElementAt(0));
    };
    ChangeRightHandState(isRaised(socketData.handRight));
    ChangeLeftHandState(isRaised(socketData.handLeft));
}

void CharacterController::DiscardElementsFromHands(bool discardLeft, bool discardRight) {
    if (discardLeft && socketData.handLeft) socketData.handLeft->TryToRemoveAll(true, false);
    if (discardRight && socketData.handRight) socketData.handRight->TryToRemoveAll(true, false);
}

static void SwitchHand(const Ref<Socket>& hand, bool chosen, bool enabled) {
    if (chosen && hand) hand->SetEnabled(enabled);
}
void CharacterController::DisableHandSockets(bool disableLeft, bool disableRight) {
    SwitchHand(socketData.handLeft, disableLeft, false);
    SwitchHand(socketData.handRight, disableRight, false);
}
void CharacterController::EnableHandSockets(bool enableLeft, bool enableRight) {
    SwitchHand(socketData.handLeft, enableLeft, true);
    SwitchHand(socketData.handRight, enableRight, true);
}
void CharacterController::EnableMouthSocket(bool forced) {
    if (socketData.mouth && (forced || socketData.mouth->GetCount() == 0)) socketData.mouth->SetEnabled(true);
}
void CharacterController::DisableMouthSocket() {
    if (socketData.mouth) socketData.mouth->SetEnabled(false);
}

void CharacterController::OnUpdate() {
    if (!_inputManager || !_limbs || _limbs->limbs.size() <= kLeftArm) return;
    Limbs::Module &right = _limbs->limbs[kRightArm], &left = _limbs->limbs[kLeftArm];
    right.lookAtTransform = left.lookAtTransform = nullptr;
    const Socket *rightHand = socketData.handRight.Get(), *leftHand = socketData.handLeft.Get();
    const bool rightIsFree = rightHand && !rightHand->IsFull(), leftIsFree = leftHand && !leftHand->IsFull();
    if (!rightIsFree && !leftIsFree) return;
    float nearestRight = HANDS_REACH_DISTANCE, nearestLeft = HANDS_REACH_DISTANCE;
    for (const InputManager::Pointer& pointer : _inputManager->GetInputData()) {
        auto* thing = dynamic_cast<Draggable*>(pointer.target.Get());
        if (!thing) continue;
        const Vector2 place = thing->GetTransform().GetPosition();
        // Each arm only reaches away from the body.
        const auto reach = [&](const Socket& hand, float side, float& nearest, Limbs::Module& arm) {
            const Vector2 way = place - Vector2(hand.GetTransform().GetPosition());
            if (way.x * side <= 0 || way.Length() >= nearest) return;
            nearest = way.Length();
            arm.lookAtTransform = &thing->GetTransform();
        };
        if (leftIsFree) reach(*leftHand, 1, nearestLeft, left);
        if (rightIsFree) reach(*rightHand, -1, nearestRight, right);
    }
}

// Limbs ---------------------------------------------------------------------------------------------------------------

void CharacterController::FreezeLimbs() {
    if (_limbs) _limbs->SetFreeze(true);
}
void CharacterController::UnfreezeLimbs() {
    if (_limbs) _limbs->SetFreeze(false);
}
void CharacterController::SetLimbsToDefault() {
    for (auto* limbs : GetGameObject().GetComponentsInChildren<Limbs>(Include::Inactive)) limbs->SetToDefaults(false);
}
void CharacterController::LimbsSetActive(bool active, bool setToDefault) {
    if (!_limbs) return;
    if (setToDefault) _limbs->SetToDefaults(false);
    _limbs->SetEnabled(active);
}

// Clothes -------------------------------------------------------------------------------------------------------------

void CharacterController::InitUnderwear() {
    if (!characterData || !Torso()) return;
    const auto find = [](SpriteRenderer* part, std::string_view name) -> SpriteRenderer* {
        if (!part) return nullptr;
        for (auto* renderer : part->GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
            if (ContainsIgnoringCase(renderer->GetName(), name)) return renderer;
        return nullptr;
    };
    underwearLegStanding = characterData->underwearSprites.state1;
    underwearLegSitting = characterData->underwearSprites.state2;
    underwearTorso = find(Torso(), "torso underwear");
    underwearPelvis = find(Torso(), "pelvis underwear");
    underwearLegRight = find(LegRight(), "underwear");
    underwearLegLeft = find(LegLeft(), "underwear");
}

void CharacterController::SetUnderwearRenderer(const Ref<SpriteRenderer>& renderer, bool hasIt) {
    if (renderer) renderer->GetGameObject().SetActive(!hasIt);
}

void CharacterController::Socket_OutfitChange(SocketBase*, SocketHandlerBase*) {
    bool hasBaby = false, hasShirt = false, hasJacket = false, hasPants = false;
    if (socketData.outfit) {
        // In bed the whole body is switched off, and yet it wears them.
        for (const auto* outfit :
             socketData.outfit->GetGameObject().GetComponentsInChildren<Outfit>(Include::Inactive)) {
            if (!outfit->GetGameObject().IsActiveSelf()) continue;
            hasBaby |= Cast<BabyOutfit>(outfit) != nullptr;
            hasShirt |= outfit->isShirt;
            hasJacket |= outfit->isJacket;
            hasPants |= outfit->isPants;
        }
    }
    SetUnderwearRenderer(underwearTorso, hasShirt);
    SetUnderwearRenderer(underwearPelvis, hasPants);
    SetUnderwearRenderer(underwearLegRight, hasPants);
    SetUnderwearRenderer(underwearLegLeft, hasPants);
    if (!_emotionsContextMenu) return;
    int button = _emotionsStartIndexInContextMenu;
    for (const bool isWorn : {hasBaby, hasShirt, hasJacket, hasPants})
        _emotionsContextMenu->ChangeButtonState(button++, isWorn, isWorn);
}

// The fan of emotions -------------------------------------------------------------------------------------------------

void CharacterController::SetMenuActive(bool active) {
    if (!_emotionsContextMenu) return;
    // It comes back folded.
    if (active)
        _emotionsContextMenu->Close();
    else
        FoldEmotionsMenu();
    _emotionsContextMenu->GetGameObject().SetActive(active);
}

void CharacterController::FoldEmotionsMenu() {
    if (_emotionsContextMenu && (_emotionsContextMenu->isOpen || _emotionsContextMenu->IsAnimating()))
        _emotionsContextMenu->Close(0, true, true);
}

void CharacterController::EmotionsContextMenu_OnMenuOpen() { _emotionsContextMenu->GetTransform().SetParent(nullptr); }

void CharacterController::ReparentEmotionsMenu() {
    if (!_emotionsContextMenu || _emotionsContextMenu->GetTransform().GetParent() == &GetTransform()) return;
    Transform& fan = _emotionsContextMenu->GetTransform();
    fan.SetParent(&GetTransform());
    fan.SetLocalPosition(_emotionsPlace);
    // On a swing the person has turned meanwhile, and who comes back to the room has grown.
    fan.SetLocalRotation({});
    fan.SetLocalScale(_emotionsSize);
}

void CharacterController::PointerDown(DownInputData) {
    if (_emotionsContextMenu && _emotionsContextMenu->isOpen) _emotionsContextMenu->Close();
}

void CharacterController::PointerMoved(DragInputData) {
    if (!_emotionsContextMenu) return;
    // Also while it still opens.
    if (_emotionsContextMenu->GetTransform().GetParent() != &GetTransform())
        _emotionsContextMenu->Close(-1, true, false);
    ReparentEmotionsMenu();
}

// The character drawer ------------------------------------------------------------------------------------------------

void CharacterController::AddedToMenu() { OnAddedByDragToMenu(this); }

void CharacterController::RemovedFromMenu() {
    UnfreezeLimbs();
    SetLimbsToDefault();
    SetMenuActive(true);
    EnableMouthSocket(false);
    OnRemovedByDragFromMenu(this);
}

}  // namespace Framework::Custom
