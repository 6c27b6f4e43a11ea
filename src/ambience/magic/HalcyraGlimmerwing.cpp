#include "ambience/magic/HalcyraGlimmerwing.h"

#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/extensions/SceneExtensions.h"
#include "menus/MenuManager.h"
#include "rooms/navigation/RoomNavigator.h"
#include "rules/actions/ActionSpriteTint.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kHoverHeight = 0.1f, kHoverSeconds = 3;
constexpr float kLowest = 0, kHighest = 7;
constexpr Vector3 kBesideHead{-0.5f, 0, 0};
constexpr int kInFrontOfPeople = 32001;

// Life ----------------------------------------------------------------------------------------------------------------

void HalcyraGlimmerwing::OnStart() {
    _draggable = GetComponent<Draggable>();
    _handler = GetComponent<DraggableSocketHandler>();
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &HalcyraGlimmerwing::RoomLoaded);
    if (_handler) _handler->onReceivedBySocket.Add(this, &HalcyraGlimmerwing::StopFlying);
    if (_draggable) {
        _draggable->onPointerDown.Add(this, &HalcyraGlimmerwing::PointerDown);
        _draggable->onPointerUp.Add(this, &HalcyraGlimmerwing::PointerUp);
    }
    if (isGlimmerwing) {
        if (GetComponentInParent<CharacterController>()) GetTransform().SetLocalRotation({});
        ListenToDrawer();
    } else if (wasFlying && IsFree()) {
        if (!overRoomNavigator) GetTransform().SetPosition(flyingPosition);
        Fly();
    }
    overRoomNavigator = false;
    ListenToDoors();
}

void HalcyraGlimmerwing::ListenToDrawer() {
    auto* menus = FindManager<MenuManager>();
    auto* drawer = menus ? Cast<MenuCharacter>(menus->GetMenuCharacter()) : nullptr;
    if (!drawer) return;
    drawer->OnOpened.Add(this, &HalcyraGlimmerwing::DrawerOpened);
    drawer->OnMenuCharactersLoaded.Add(this, &HalcyraGlimmerwing::CharactersLoaded);
    drawer->OnCharacterAdded.Add(this, &HalcyraGlimmerwing::CharacterAdded);
    drawer->OnCharacterRemoved.Add(this, &HalcyraGlimmerwing::CharacterRemoved);
}

void HalcyraGlimmerwing::ListenToDoors() {
    const auto touched = [this] {
        if (!isGlimmerwing && _draggable && _draggable->IsInHand()) overRoomNavigator = true;
    };
    for (const Rooms::RoomNavigator* door : FindComponentsIterator<Rooms::RoomNavigator>())
        if (auto* clickable = door->GetComponent<Clickable>()) {
            clickable->onPointerDown.Add(this, [touched](DownInputData) { touched(); });
            clickable->onPointerTap.Add(this, [touched](UpInputData) { touched(); });
        }
}

CharacterController* HalcyraGlimmerwing::GetCharacter(const std::string& characterName) {
    return FindComponent<CharacterController>(
        [&](const CharacterController& character) { return character.GetName() == characterName; });
}

// Hovering ------------------------------------------------------------------------------------------------------------

bool HalcyraGlimmerwing::IsFree() const {
    return GetGameObject().IsActiveInHierarchy() && !(_draggable && _draggable->IsInHand()) &&
           !GetComponentInParent<Socket>();
}

void HalcyraGlimmerwing::Fly() {
    if (IsFree() && !_flying.IsRunning()) _flying = StartRoutine(FlyingAnimation());
}

void HalcyraGlimmerwing::StopFlying() {
    StopAllRoutines();
    wasFlying = false;
}

/// Relative to what it is attached to: it goes along with its person.
Routine HalcyraGlimmerwing::FlyingAnimation() {
    Transform& transform = GetTransform();
    wasFlying = true;
    flyingPosition = transform.GetPosition();
    flyingPosition.y = std::clamp(flyingPosition.y, kLowest, kHighest);
    transform.SetPosition(flyingPosition);
    // What is high up would be behind all furniture.
    if (auto* group = GetComponent<SortingGroup>()) group->SetSortingOrder(kInFrontOfPeople);
    const Vector3 begin = transform.GetLocalPosition();
    for (float time = 0;; time += Time::Delta()) {
        const float way = std::fmod(time / kHoverSeconds, 2.f);
        transform.SetLocalPosition(begin + Vector3(0, kHoverHeight * (way < 1 ? way : 2 - way)));
        co_await NextFrame{};
    }
}

void HalcyraGlimmerwing::PointerDown(DownInputData) {
    StopFlying();
    if (isGlimmerwing) wasTouched = true;
}

void HalcyraGlimmerwing::PointerUp(UpInputData) {
    // Once it has come out from behind the edge of the screen.
    CallLater(&HalcyraGlimmerwing::Fly, 0);
}

void HalcyraGlimmerwing::OnUpdate() {
    if (!_draggable || !_draggable->IsInHand()) return;
    const auto* box = Cast<BoxCollider2D>(_draggable->draggableCollider.Get());
    if (!box) return;
    for (const PhysicsHit& hit : Physics::CastBox(GetTransform().GetPosition(), box->GetSize(), 0, {0, -1}))
        if (hit.collider->GetComponent<Rooms::RoomNavigator>()) overRoomNavigator = true;
}

// Its person ----------------------------------------------------------------------------------------------------------

void HalcyraGlimmerwing::LeaveSocket() {
    Socket* socket = _handler ? _handler->GetCurrentSocket() : nullptr;
    if (socket) socket->TryToRemove(_handler.Get(), false, false);
}

void HalcyraGlimmerwing::AttachTo(CharacterController& character) {
    Transform* body = character.GetTransform().GetChild(0);
    Transform* head = body ? body->GetChild(0) : nullptr;
    if (!head) return;
    if (auto* group = GetComponent<SortingGroup>()) group->SetSortingOrder(kInFrontOfPeople);
    GetTransform().SetParent(head);
    GetTransform().SetLocalPosition(kBesideHead);
    if (auto* body2D = GetComponent<Rigidbody2D>()) {
        body2D->SetBodyType(BodyType::Kinematic);
        body2D->SetSimulated(true);
    }
}

void HalcyraGlimmerwing::RoomLoaded(Room*) {
    if (auto* body = GetComponent<Rigidbody2D>()) body->SetBodyType(BodyType::Kinematic);
    CharacterController* character = isGlimmerwing ? GetCharacter(attachedCharacter) : nullptr;
    if (!character) return;
    AttachTo(*character);
    Fly();
}

void HalcyraGlimmerwing::ComeToRest() {
    CharacterController* character = isGlimmerwing ? GetCharacter(attachedCharacter) : nullptr;
    if (!character) return;
    StopFlying();
    LeaveSocket();
    AttachTo(*character);
    GetTransform().SetLocalScale({1, 1, 1});
    ChangeToStand();
    // The child may only have put the tablet aside.
    CallLater(&HalcyraGlimmerwing::Fly, 0);
}

/// Only whether it is beside the view matters.
bool HalcyraGlimmerwing::IsFairyVisible(const Component* component) {
    const Camera* camera = Camera::GetMain();
    if (!component || !camera || !component->GetGameObject().IsActiveInHierarchy()) return false;
    const Rect looks = CalculateBoundsFromRenderers(*component);
    const float width = 2 * camera->orthographicSize * camera->GetAspect();
    const float left = camera->GetTransform().GetPosition().x - width / 2;
    return looks.x + looks.width > left && looks.x < left + width;
}

// The drawer ----------------------------------------------------------------------------------------------------------

void HalcyraGlimmerwing::DrawerOpened(int32_t) {
    CharacterController* character = GetCharacter(attachedCharacter);
    if (!character || IsFairyVisible(character) || IsFairyVisible(this)) return;
    StopFlying();
    LeaveSocket();
    AttachTo(*character);
    ChangeToStand();
}

void HalcyraGlimmerwing::CharactersLoaded(const std::vector<Ref<CharacterController>>&) {
    CharacterController* character = GetCharacter(attachedCharacter);
    // Whoever is in view, perhaps on a chair, stays there.
    if (!character || IsFairyVisible(character)) return;
    const Vector3 place = GetTransform().GetPosition();
    if (_handler) _handler->DiscardFromCurrentSocket(true);
    AttachTo(*character);
    Fly();
    if (!std::exchange(wasTouched, false)) return;
    CallOut(*character, place);
    StopFlying();
    GetTransform().SetLocalPosition(kBesideHead);
}

void HalcyraGlimmerwing::CallOut(CharacterController& character, Vector3 place) {
    auto* handler = character.GetComponent<DraggableSocketHandler>();
    if (handler) handler->DiscardFromCurrentSocket(true);
    character.GetTransform().SetParent(nullptr);
    auto* rooms = FindManager<RoomManager>();
    const Room* room = rooms ? rooms->GetCurrentRoom() : nullptr;
    if (room) World::Get().scenes.MoveToScene(character.GetGameObject(), room->GetSaveScene());
    character.GetTransform().SetPosition(place);
    // Whoever was put away is switched off, and fits into no seat.
    character.GetGameObject().SetActive(true);
    if (handler) handler->SetEnabled(true);
    character.SetMenuActive(true);
    if (auto* thing = character.GetComponent<Draggable>()) thing->BeginFall();
    const auto* shareable = character.GetComponent<Shareable>();
    if (auto* tag = shareable ? Cast<CharacterTag>(shareable->shareableTag.Get()) : nullptr; tag && rooms)
        rooms->AddCharacterToLoadedList(*tag);
}

void HalcyraGlimmerwing::CharacterAdded(CharacterController* character) {
    if (!character || character->GetName() != attachedCharacter || IsFairyVisible(this)) return;
    StopFlying();
    LeaveSocket();
    AttachTo(*character);
    ChangeToStand();
}

void HalcyraGlimmerwing::CharacterRemoved(CharacterController* character) {
    if (!character || character->GetName() != attachedCharacter) return;
    StopFlying();
    Fly();
    if (auto* body = GetComponent<Rigidbody2D>()) {
        body->SetSimulated(true);
        body->SetBodyType(BodyType::Kinematic);
    }
    if (auto* action = GetComponentInChildren<Actions::ActionTransform>(Include::Inactive)) action->Execute();
    if (_draggable) _draggable->SetEnabled(true);
}

// Its looks -----------------------------------------------------------------------------------------------------------

void HalcyraGlimmerwing::ShowPose(const Ref<Transform>& pose) {
    for (const Ref<Transform>& each : Live(sitState, standingState, sleepState))
        each->GetGameObject().SetActive(each == pose);
}

void HalcyraGlimmerwing::ChangeDress(Sprite* sitting, Sprite* standing) {
    if (sittingDress) sittingDress->SetSprite(sitting);
    if (standingDress) standingDress->SetSprite(standing);
}

void HalcyraGlimmerwing::Tint(const Ref<SpriteRenderer>& dress, Color color) {
    auto* tint = dress ? dress->GetComponentInChildren<Actions::ActionSpriteTint>(Include::Inactive) : nullptr;
    if (!tint) return;
    tint->SetExecuteColor(color);
    tint->Execute();
}

void HalcyraGlimmerwing::ChangeColor(Color newColor) {
    defaultColor = newColor;
    Tint(standingDress, newColor);
    Tint(sittingDress, newColor);
}

void HalcyraGlimmerwing::ChangeSitColor() { Tint(sittingDress, defaultColor); }

}  // namespace Framework::Custom
