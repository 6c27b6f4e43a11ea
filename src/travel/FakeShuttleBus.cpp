#include "travel/FakeShuttleBus.h"

#include "characters/CharacterController.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "pets/Pet.h"
#include "touch/Draggable.h"

namespace Framework::Custom {
namespace {

constexpr float kBesideRoom = 10;
constexpr float kBrakesDelay = 2;
constexpr float kTrunkDelay = 0.5f;
constexpr float kWheelTurnSeconds = 0.5f;
constexpr Vector2 kLuggageThrow(-3, 2);

bool TakeInHand(const Component& holder, const Component& item) {
    const auto* person = holder.GetComponent<CharacterController>();
    if (!person) return false;
    for (const Ref<Socket>& hand : Live(person->socketData.handLeft, person->socketData.handRight))
        if (hand->TryToReceive(&item.GetGameObject())) return true;
    return false;
}

}  // namespace

void FakeShuttleBus::OnCreate() {
    _roomManager = FindManager<RoomManager>();
    SetSocketsEnabled(true);
    const GameObject* place = roomSpawnPointGuid.GetGameObject();
    if (auto* point = place ? place->GetComponent<RoomSpawnPoint>() : nullptr)
        point->OnItemSpawned.Add(this, &FakeShuttleBus::HandleItemSpawned);
    for (const Ref<Socket>& seat : Live(characterSockets))
        seat->onRemovedHandlerBase.Add(this, &FakeShuttleBus::CharacterSocket_onRemovedHandlerBase);
    _engineAC = ReserveSoundAt(*this, engineSound, true);
    _breakingAC = ReserveSoundAt(*this, breakingSound);
    _hornAC = ReserveSoundAt(*this, hornSound);
}

void FakeShuttleBus::OnStart() {
    if (_drive.IsActive()) return;  // somebody has arrived before
    isEmpty = readyToLeave = !HasPassengers();
    if (alreadyComing) return BringInsideRoom();
    // Luggage that was saved in it stays here.
    EmptyTrunk();
    TryToLeave();
}

// In ------------------------------------------------------------------------------------------------------------------

void FakeShuttleBus::HandleItemSpawned(Draggable* item) {
    if (!alreadyComing) {
        alreadyComing = true;
        readyToLeave = false;
        BringInsideRoom();
    }
    if (!TakeIn(*item)) item->BeginFall();
    isEmpty = false;
}

bool FakeShuttleBus::TakeIn(Draggable& item) const {
    const bool isPassenger = item.GetComponent<CharacterController>() || item.GetComponent<Pet>();
    for (const Ref<Socket>& place : Live(isPassenger ? characterSockets : normalSockets))
        if (place->TryToReceive(&item.GetGameObject())) return true;
    // Whoever was held on the way comes before its holder, and may have the last seat.
    for (const Ref<Socket>& seat : characterSockets) {
        SocketHandlerBase* sitting = seat && seat->GetCount() ? seat->ElementAt(0) : nullptr;
        if (!sitting) continue;
        if (TakeInHand(*sitting, item)) return true;
        sitting->DiscardFromCurrentSocket(false);
        if (TakeInHand(item, *sitting)) return seat->TryToReceive(&item.GetGameObject());
        seat->TryToReceive(&sitting->GetGameObject());
    }
    return false;
}

void FakeShuttleBus::BringInsideRoom() {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (!room) return;
    // It may just be leaving.
    CancelCalls(&FakeShuttleBus::ThrowDraggablesOutFromTrunk);
    SetDoors(false);
    SetSocketsEnabled(true);
    GetTransform().SetPosition({room->LeftLimit - kBesideRoom, destinationPosition.y, 0});
    if (_breakingAC) _breakingAC->Play(kBrakesDelay);
    _drive.Kill();
    _drive = TweenX(GetTransform(), destinationPosition.x, travelDuration)
                 .SetEase(Ease::SineOut)
                 .OnComplete(this, &FakeShuttleBus::HandleArivedInRoom);
    TurnWheels(-360);
    if (_engineAC) _engineAC->Play();
    _roomManager->GetGameCameraController()
        .TweenCamera(destinationPosition.x, MainCameraController::Events::Send, CameraTweenDuration)
        .SetEase(Ease::Linear);
}

void FakeShuttleBus::HandleArivedInRoom() {
    if (_hornAC) _hornAC->Play();
    SetDoors(true);
    CallLater(&FakeShuttleBus::ThrowDraggablesOutFromTrunk, kTrunkDelay);
    StopWheels();
    alreadyComing = false;
}

void FakeShuttleBus::ThrowDraggablesOutFromTrunk() {
    EmptyTrunk();
    readyToLeave = true;
    TryToLeave();
}

void FakeShuttleBus::EmptyTrunk() {
    for (const Ref<Socket>& place : Live(normalSockets)) {
        for (const Ref<SocketHandlerBase>& item : Live(std::vector(place->GetElements()))) {
            if (!item->DiscardFromCurrentSocket(true)) continue;
            const auto* thing = item->GetComponent<Draggable>();
            if (thing && thing->ignoreGravity) {
                // It would hover in the boot and leave with it.
                item->GetTransform().SetParent(nullptr);
                TweenX(item->GetTransform(), item->GetTransform().GetPosition().x + kLuggageThrow.x / 2, 1);
            } else if (auto* body = item->GetComponent<Rigidbody2D>()) {
                body->AddImpulse(kLuggageThrow);
            }
        }
    }
}

// Out -----------------------------------------------------------------------------------------------------------------

void FakeShuttleBus::CharacterSocket_onRemovedHandlerBase() {
    isEmpty = !HasPassengers();
    TryToLeave();
}

void FakeShuttleBus::TryToLeave() {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    // Who got off while it was still coming may have got on again.
    if (!isEmpty || HasPassengers() || !readyToLeave || alreadyComing || !room) return;
    isEmpty = readyToLeave = false;
    // Children also put things into the open boot.
    EmptyTrunk();
    const float end = leaveRoomToTheLeft ? room->LeftLimit - kBesideRoom : room->RightLimit + kBesideRoom;
    SetDoors(false);
    if (GetTransform().GetPosition().x == end) return;  // since the last visit
    SetSocketsEnabled(false);
    _drive.Kill();
    _drive = TweenX(GetTransform(), end, travelDuration)
                 .SetEase(Ease::SineIn)
                 .OnComplete(this, &FakeShuttleBus::HandleLeftRoom);
    TurnWheels(leaveRoomToTheLeft ? 360.f : -360.f);
}

void FakeShuttleBus::HandleLeftRoom() {
    StopWheels();
    SetSocketsEnabled(true);
}

// Its parts -----------------------------------------------------------------------------------------------------------

bool FakeShuttleBus::HasPassengers() const {
    return std::ranges::any_of(characterSockets, [](const Ref<Socket>& seat) { return seat && seat->GetCount() > 0; });
}

bool FakeShuttleBus::IsKeeping(const Draggable& thing) const {
    return alreadyComing && thing.GetTransform().IsBelow(GetTransform());
}

void FakeShuttleBus::SetDoors(bool open) const {
    for (const Ref<Actions::ActionBase>& action : Live(doorAction, trunkAction)) {
        if (open)
            action->Execute();
        else
            action->Revert();
    }
}

void FakeShuttleBus::SetSocketsEnabled(bool enabled) const {
    for (const auto* sockets : {&characterSockets, &normalSockets})
        for (const Ref<Socket>& socket : Live(*sockets)) socket->SetEnabled(enabled);
}

void FakeShuttleBus::TurnWheels(float degrees) {
    _frontWheelRotationTween.Kill();
    _rearWheelRotationTween.Kill();
    const auto turn = [&](const Ref<Transform>& wheel) {
        return !wheel ? Tween()
                      : TweenRotation(*wheel, {0, 0, degrees}, kWheelTurnSeconds, TurnMode::AddAboutWorld)
                            .SetLoops(Tween::kEndless)
                            .SetEase(Ease::Linear);
    };
    _frontWheelRotationTween = turn(frontWheel);
    _rearWheelRotationTween = turn(rearWheel);
}

void FakeShuttleBus::StopWheels() {
    if (_engineAC) _engineAC->Stop();
    _frontWheelRotationTween.Kill();
    _rearWheelRotationTween.Kill();
}

}  // namespace Framework::Custom
