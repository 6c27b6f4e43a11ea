#include "ambience/music/CharacterDanceMoves.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/graphics/OrderByHeight.h"
#include "engine/tween/TransformTweens.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"
#include "touch/PlacementCollider.h"
#include "touch/Wobble.h"

namespace Framework::Custom {

constexpr int kHappyFaces = 3;  // they laugh, smile, or look as ever
constexpr float kArmsSink = 0.25f;
constexpr float kBounce = 18;
constexpr float kLookAround = 0.2f;

static Transform* FindArm(const Ref<Socket>& hand) { return hand ? hand->GetTransform().GetParent() : nullptr; }

static Draggable* AsDraggable(IInput* touched) { return dynamic_cast<Draggable*>(touched); }

void CharacterDanceMoves::OnCreate() {
    _roomManager = FindManager<RoomManager>();
    if (_roomManager) _roomManager->OnRoomBeforeSave.Add(this, &CharacterDanceMoves::BeforeSave);
}

void CharacterDanceMoves::OnStart() {
    if (!characterSocket) return;
    characterSocket->shouldReceiveSocketHandler.Add(this, &CharacterDanceMoves::IsNotSeated);
    characterSocket->onReceivedHandlerBase.Add(this, &CharacterDanceMoves::SocketReceived);
    characterSocket->onRemovedHandlerBase.Add(this, &CharacterDanceMoves::SocketRemoved);
    characterSocket->onAfterRecevingTry.Add(this, &CharacterDanceMoves::SortDancers);
    CallLater(&CharacterDanceMoves::TakeBack, 0);
    CallRepeatedly(&CharacterDanceMoves::TakeThoseWhoFell, kLookAround, kLookAround);
}

// Coming and going ----------------------------------------------------------------------------------------------------

bool CharacterDanceMoves::IsNotSeated(SocketHandlerBase* handler, const ZoneEventData* zoneData,
                                      const DraggableEventData* draggableData) {
    if (!zoneData) return true;
    return std::none_of(
        zoneData->OverlapingColliders.begin(), zoneData->OverlapingColliders.end(), [&](const auto& area) {
            auto* seat = area ? area->template GetComponent<Socket>() : nullptr;
            return seat && seat != characterSocket && seat->CanReceive(handler, zoneData, draggableData, nullptr);
        });
}

void CharacterDanceMoves::SocketReceived(SocketBase*, SocketHandlerBase* handler) {
    auto* draggable = handler->GetComponent<Draggable>();
    if (!draggable || !draggable->GetComponentInChildren<CharacterController>()) return;
    Join(*draggable);
    // Whoever was taken back on the way into the socket arrives there once more.
    draggable->onPointerDown.RemoveOwner(this);
    draggable->onPointerUp.RemoveOwner(this);
    draggable->onPointerDown.Add(this, &CharacterDanceMoves::PointerDown);
    draggable->onPointerUp.Add(this, &CharacterDanceMoves::PointerUp);
}

void CharacterDanceMoves::SocketRemoved(SocketBase*, SocketHandlerBase* handler) {
    auto* character = handler->GetComponent<CharacterController>();
    if (!character) return;
    StopDanceForCharacter(*character);
    std::erase(characters, character);
    if (auto* draggable = character->GetComponent<Draggable>()) {
        draggable->onPointerDown.RemoveOwner(this);
        draggable->onPointerUp.RemoveOwner(this);
    }
}

void CharacterDanceMoves::PointerDown(DownInputData data) {
    const Draggable* draggable = AsDraggable(data.target);
    auto* character = draggable ? draggable->GetComponentInChildren<CharacterController>() : nullptr;
    if (!character) return;
    StopDanceForCharacter(*character);
    std::erase(characters, character);
}

void CharacterDanceMoves::PointerUp(UpInputData data) {
    if (Draggable* draggable = AsDraggable(data.target)) Join(*draggable);
}

bool CharacterDanceMoves::IsListed(const Component& dancer) const {
    const auto* character = dancer.GetComponentInChildren<CharacterController>();
    return std::find(characters.begin(), characters.end(), character) != characters.end();
}

void CharacterDanceMoves::Join(Draggable& draggable) {
    auto* character = draggable.GetComponentInChildren<CharacterController>();
    if (!character) return;
    if (!IsListed(draggable)) characters.push_back(character);
    if (dancingIsOn) SetupCharacterForDance(*character);
    SetCharacterPositionAndSorting(draggable);
    // Sockets take it away, but here everybody stands on the ground.
    if (Transform* shadow = character->GetTransform().FindChild("Shadow")) shadow->GetGameObject().SetActive(true);
}

void CharacterDanceMoves::SetCharacterPositionAndSorting(Draggable& draggable) {
    if (limiterCollider) {
        const Bounds limits = limiterCollider->GetBounds();
        const float lowest = draggable.GetLowestPoint();
        const float way = std::clamp(lowest, limits.Min().y, limits.Max().y) - lowest;
        draggable.GetTransform().SetY(draggable.GetTransform().GetPosition().y + way);
    }
    Sort(draggable);
}

void CharacterDanceMoves::Sort(const Draggable& draggable) {
    if (draggable.sortingGroup)
        draggable.sortingGroup->SetSortingOrder(OrderByHeight::GetOrder(draggable.GetLowestPoint()));
}

void CharacterDanceMoves::SortDancers(SocketBase*, SocketHandlerBase*) {
    for (const auto& dancer : characterSocket->GetElements())
        if (const auto* draggable = dancer ? dancer->GetComponent<Draggable>() : nullptr) Sort(*draggable);
}

void CharacterDanceMoves::BeforeSave(Room*) {
    if (!characterSocket || characterSocket->GetCount() == 0) return;
    auto* ground = characterSocket->GetComponentInParent<PlacementCollider>();
    for (const Ref<SocketHandlerBase>& dancer : Live(std::vector(characterSocket->GetElements()))) {
        if (!characterSocket->TryToRemove(dancer.Get(), !ground, false) || !ground) continue;
        ground->HoldMe(&dancer->GetGameObject());
        if (auto* character = dancer->GetComponent<CharacterController>()) _resting.push_back(character);
    }
    CallLater(&CharacterDanceMoves::TakeBack, 0);
}

void CharacterDanceMoves::TakeBack() {
    // The socket may have taken in those who stood there from the start before anybody listened.
    if (characterSocket)
        for (const Ref<SocketHandlerBase>& dancer : Live(std::vector(characterSocket->GetElements())))
            if (!IsListed(*dancer)) SocketReceived(characterSocket.Get(), dancer.Get());
    const auto* ground = characterSocket ? characterSocket->GetComponentInParent<PlacementCollider>() : nullptr;
    for (const Ref<CharacterController>& character : std::exchange(_resting, {})) {
        auto* draggable = character ? character->GetComponent<Draggable>() : nullptr;
        if (!draggable || !ground || draggable->IsInHand()) continue;
        if (character->GetTransform().GetParent() == &ground->GetTransform()) Take(*draggable);
    }
}

void CharacterDanceMoves::TakeThoseWhoFell() {
    const auto* ground = characterSocket ? characterSocket->GetComponentInParent<PlacementCollider>() : nullptr;
    if (!ground || !limiterCollider) return;
    const Bounds limits = limiterCollider->GetBounds();
    for (Draggable* draggable : ground->GetChildDraggables()) {
        if (draggable->IsInHand() || draggable->IsFalling() || !draggable->GetComponent<CharacterController>())
            continue;
        const float x = draggable->GetTransform().GetPosition().x, lowest = draggable->GetLowestPoint();
        if (x < limits.Min().x || x > limits.Max().x || lowest < limits.Min().y || lowest > limits.Max().y) continue;
        Take(*draggable);
    }
}

void CharacterDanceMoves::Take(Draggable& draggable) {
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    draggable.muteNextDropsound = true;
    characterSocket->TryToReceive(&draggable.GetGameObject(), nullptr, nullptr, &atOnce);
}

// Dancing -------------------------------------------------------------------------------------------------------------

void CharacterDanceMoves::StartDancing() {
    dancingIsOn = true;
    auto& random = World::Get().random;
    const float first = static_cast<float>(random.Integer(10, 20)), period = static_cast<float>(random.Integer(10, 20));
    CallAnew(&CharacterDanceMoves::SetRandomHappyReaction, first, period);
    for (const auto& character : Live(characters)) SetupCharacterForDance(*character);
}

void CharacterDanceMoves::StopDancing() {
    dancingIsOn = false;
    CancelCalls(&CharacterDanceMoves::SetRandomHappyReaction);
    for (const auto& character : Live(characters)) StopDanceForCharacter(*character);
}

void CharacterDanceMoves::StopDanceForCharacter(CharacterController& character) {
    character.UnfreezeLimbs();
    // They stand upright, and their arms sink.
    KillTweens(character.GetTransform());
    character.GetTransform().SetLocalAngle(0);
    Transform* arms[] = {FindArm(character.socketData.handRight), FindArm(character.socketData.handLeft)};
    float angles[2] = {};
    for (int i = 0; i < 2; ++i) {
        if (!arms[i]) continue;
        KillTweens(*arms[i]);
        angles[i] = arms[i]->GetLocalEulerAngles().z;
    }
    character.SetHandsToDefault();
    std::erase_if(_loweredArms, [](const Tween& tween) { return !tween.IsActive(); });
    const bool isRaised[] = {character.handRightFull, character.handLeftFull};
    for (int i = 0; i < 2; ++i) {
        if (!arms[i] || isRaised[i]) continue;
        const Vector3 rest = arms[i]->GetLocalEulerAngles();
        arms[i]->SetLocalAngle(angles[i]);
        _loweredArms.push_back(TweenLocalRotation(*arms[i], rest, kArmsSink));
    }
}

void CharacterDanceMoves::ComeToRest() {
    for (const Tween& arm : std::exchange(_loweredArms, {})) arm.Kill(KillMode::Complete);
}

void CharacterDanceMoves::SetRandomHappyReaction() {
    int emotion = World::Get().random.Integer(0, kHappyFaces);
    for (const auto& character : characters) {
        auto* face = character ? character->GetComponentInChildren<CharacterFace>() : nullptr;
        if (face) face->ChangeEmotion(static_cast<CharacterEmotionType>(emotion), false);
        if (!animateInSynchrony) emotion = (emotion + 1) % kHappyFaces;
    }
}

void CharacterDanceMoves::PlayMoveByIndex(int moveIndex) {
    if (moveIndex < 0 || danceMovesArray.empty() || Time::Now() < lastMoveTime + moveCoolDown) return;
    lastMoveTime = static_cast<float>(Time::Now());
    size_t move = static_cast<size_t>(moveIndex);
    for (const auto& character : characters) {
        if (character) {
            danceMovesArray[move % danceMovesArray.size()].PlayDanceMove(FindArm(character->socketData.handRight),
                                                                         FindArm(character->socketData.handLeft),
                                                                         *character, maxDistanceToDanceOnX);
            // The knees give way a little with each of them.
            if (auto* wobble = character->GetComponent<Wobble>()) wobble->Nudge(kBounce);
        }
        if (!animateInSynchrony) ++move;
    }
}

}  // namespace Framework::Custom
