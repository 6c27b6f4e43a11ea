/*
 * Moves fish through the water in an endless chain of straight legs: FishMovement picks a target,
 * tweens the fish there, turns its picture, and is called again on arrival. individualFishes is
 * the shared state, and callbacks find a record by its transform because the list shifts when fish
 * come and go. With a socket, newcomers pass through Join and InitFish, and Leave makes them
 * ordinary things again. Without one, the fish are those of the saved list, and their own handlers
 * tell when they leave.
 */
#include "gadgets/water/Karrow15FishMovement.h"

#include "engine/core/World.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Numbers.h"
#include "engine/physics/Layers.h"
#include "engine/tween/TransformTweens.h"
#include "gadgets/water/Karrow15FishHandler.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

namespace {
constexpr float kSecondsBeforeStart = 0.5f;
}  // namespace

void Karrow15FishMovement::OnStart() {
    if (!fishHandler) fishHandler = World::Get().scenes.FindFirst<Karrow15FishHandler>();
    _socket = fishesParent ? fishesParent->GetComponent<Socket>() : nullptr;
    if (_socket) {
        _socket->onReceivedHandlerBase.Add(this, &Karrow15FishMovement::SocketOnReceiveFish);
        _socket->onRemovedHandlerBase.Add(this, &Karrow15FishMovement::SocketOnRemovedFish);
    }
    std::erase_if(individualFishes, [](const IndividualFishes& fish) { return !fish.transform; });
    for (IndividualFishes& fish : individualFishes) {
        // These flags are saved, but the tween isn't. Left set, they would make InitFish and
        // StartMovement skip the fish, and it would stand still.
        fish.isMoving = fish.initialized = false;
        InitFish(fish);
    }
    if (moveOnStart) CallLater(&Karrow15FishMovement::StartAll, kSecondsBeforeStart);
}

void Karrow15FishMovement::OnDestroy() {
    for (const IndividualFishes& fish : individualFishes) SetTappable(fish, false);
}

Karrow15FishMovement::IndividualFishes* Karrow15FishMovement::Find(const Transform* fishTransform) {
    const auto found = std::find_if(individualFishes.begin(), individualFishes.end(),
                                    [&](const auto& fish) { return fishTransform && fish.transform == fishTransform; });
    return found == individualFishes.end() ? nullptr : &*found;
}

// Coming and going ----------------------------------------------------------------------------------------------------

void Karrow15FishMovement::SocketOnReceiveFish(SocketBase*, SocketHandlerBase* fish) {
    // With a handler, whatever it doesn't accept as a fish never joins the list.
    if (fishHandler && !fishHandler->ReturnToWater(&fish->GetGameObject())) return;
    StartRoutine(Join(&fish->GetTransform()));
}

Routine Karrow15FishMovement::Join(Ref<Transform> fishTransform) {
    co_await EndOfFrame{};
    const auto* handler = fishTransform ? fishTransform->GetComponent<SocketHandlerBase>() : nullptr;
    // It may have been caught within the same frame.
    if (!handler || handler->GetCurrentSocket() != _socket.Get() || Find(fishTransform.Get())) co_return;
    individualFishes.push_back({fishTransform});
    InitFish(individualFishes.back());
    StartMovement(individualFishes.back());
}

void Karrow15FishMovement::InitFish(IndividualFishes& fish) {
    if (fish.initialized || !fish.transform) return;
    fish.initialized = true;
    Transform& body = *fish.transform;
    if (scaleDown) body.SetLocalScale(scaleValue);
    auto* draggable = body.GetComponent<Draggable>();
    // A fish with a Draggable uses the collider named there, even if none is set. Only a fish
    // without one takes the first collider found on or below it.
    fish.fishCollider =
        draggable ? draggable->draggableCollider : Ref<Collider2D>(body.GetComponentInChildren<Collider2D>());
    if (flipOnTap) SetTappable(fish, true);
    if (disableDraggableOnReceive) ToggleDraggable(fish, false, false);

    auto* handler = body.GetComponent<SocketHandlerBase>();
    if (!_socket) {
        body.SetParent(fishesParent.Get());
        // Nobody else tells when a hook has taken it.
        if (handler)
            handler->onReceivedBySocket.Add(this, [this, thing = fish.transform](Socket*) { Leave(thing.Get()); });
    } else if (handler && !handler->InSocket()) {
        _socket->TryToReceive(&body);
    }
}

void Karrow15FishMovement::SocketOnRemovedFish(SocketBase*, SocketHandlerBase* fish) { Leave(&fish->GetTransform()); }

// Ends the tween first, so that it doesn't pull the fish off its hook. The record goes last, as
// the steps before it still read through the pointer into the list. The scale becomes 1, whatever
// it was before the fish joined.
void Karrow15FishMovement::Leave(const Transform* fishTransform) {
    IndividualFishes* fish = Find(fishTransform);
    if (!fish) return;
    StopMovement(*fish);
    SetTappable(*fish, false);
    fish->transform->SetLocalScale({1, 1});
    ToggleDraggable(*fish, true, false);
    if (auto* handler = fish->transform->GetComponent<SocketHandlerBase>())
        handler->onReceivedBySocket.RemoveOwner(this);
    individualFishes.erase(individualFishes.begin() + (fish - individualFishes.data()));
}

void Karrow15FishMovement::ToggleDraggable(const IndividualFishes& fish, bool activate,
                                           bool toggleOnlyDraggableComponent) {
    auto* draggable = fish.transform ? fish.transform->GetComponent<Draggable>() : nullptr;
    if (!draggable) return;
    if (!toggleOnlyDraggableComponent) {
        fish.transform->GetGameObject().SetLayer(activate ? Layers::ObjectInteractive : Layers::ObjectWithSelf);
        // A fish that swam left is turned by about 180 degrees and mirrored. Both are undone, for
        // one alone would leave it upside down.
        if (activate) {
            fish.transform->SetLocalRotation({});
            if (auto* picture = fish.transform->GetComponentInChildren<SpriteRenderer>()) picture->SetFlippedY(false);
        }
    }
    draggable->SetEnabled(activate);
}

void Karrow15FishMovement::ToggleAllDraggables(bool enable, bool toggleOnlyDraggableComponent) {
    for (const IndividualFishes& fish : individualFishes) ToggleDraggable(fish, enable, toggleOnlyDraggableComponent);
}

void Karrow15FishMovement::SetTappable(const IndividualFishes& fish, bool tappable) {
    auto* clickable = fish.transform ? fish.transform->GetComponentInChildren<Clickable>() : nullptr;
    if (!clickable) return;
    // Its touch area would keep fingers from the fish itself.
    if (clickable->clickableCollider) clickable->clickableCollider->SetEnabled(tappable);
    // Removing first keeps it to one listener, however often this is called. Otherwise one tap
    // would turn the fish twice.
    clickable->onPointerTap.RemoveOwner(this);
    if (tappable) clickable->onPointerTap.Add(this, &Karrow15FishMovement::FishClickable_onPointerTap);
}

void Karrow15FishMovement::FishClickable_onPointerTap(UpInputData data) {
    const auto* clickable = dynamic_cast<Clickable*>(data.target);
    if (!clickable) return;
    for (IndividualFishes& fish : individualFishes)
        if (fish.transform && clickable->GetTransform().IsBelow(*fish.transform)) return FishMovement(fish);
}

// Swimming ------------------------------------------------------------------------------------------------------------

void Karrow15FishMovement::FishGoTo(Transform* fishTransform, Vector2 position) {
    if (IndividualFishes* fish = Find(fishTransform)) FishMovement(*fish, position);
}

void Karrow15FishMovement::ToggleMovementForAll(bool start) {
    for (IndividualFishes& fish : individualFishes) start ? StartMovement(fish) : StopMovement(fish);
}

void Karrow15FishMovement::ToggleMovementIndividual(Transform* fishTransform, bool start) {
    if (IndividualFishes* fish = Find(fishTransform)) start ? StartMovement(*fish) : StopMovement(*fish);
}

// FishMovement turns the drawn direction round once before using it. A fish that is already on its
// way keeps its present target.
void Karrow15FishMovement::StartMovement(IndividualFishes& fish) {
    fish.toggleDirection = World::Get().random.Integer(0, 2) == 1;
    if (!fish.isMoving) FishMovement(fish);
}

void Karrow15FishMovement::StopMovement(IndividualFishes& fish) {
    fish.tween.Kill();
    fish.isMoving = false;
}

// Zero, the default, stands for no given place, and the fish then chooses its own. Each call turns
// toggleDirection, so on one axis a fish goes from wall to wall, and a tap sends it back.
void Karrow15FishMovement::FishMovement(IndividualFishes& fish, Vector2 position) {
    fish.tween.Kill();
    if (!fish.transform) return;
    fish.isMoving = true;
    fish.toggleDirection = !fish.toggleDirection;
    if (position == Vector2())
        GetMovementPosition(fish);
    else
        fish.endValue = position;

    Transform& body = *fish.transform;
    // The speed is drawn anew for each leg: 6 units at a speed of 2 take 3 seconds. On arrival the
    // record is looked up again, since it may have moved within the list or the fish may have
    // left.
    fish.tween = TweenPosition(body, fish.endValue, 0)
                     .SetSpeed(World::Get().random.Between(speedInterval.x, speedInterval.y))
                     .SetEase(Ease::Linear)
                     .OnComplete(this, [this, thing = fish.transform] {
                         if (IndividualFishes* arrived = Find(thing.Get())) FishMovement(*arrived);
                     });
    body.SetLocalEulerAngles({0, 0, AngleDirection(body.GetPosition(), fish.endValue)});
    // Reads back the angle set just above, so the order matters.
    Flip(body);
}

void Karrow15FishMovement::GetMovementPosition(IndividualFishes& fish) const {
    if (!waterCollider) return;
    const Bounds water = waterCollider->GetBounds();
    Vector2 low = water.Min(), high = water.Max();
    if (moveOnX && moveOnY) {
        Random& random = World::Get().random;
        const float x = random.Between(low.x, high.x);
        fish.endValue = {x, random.Between(low.y, high.y)};
    }
    if (!fish.fishCollider) return;
    const Vector2 extents = fish.fishCollider->GetBounds().extents, offset = fish.fishCollider->GetOffset();
    // These limits are for the transform, not the collider. For an unturned fish at scale 1, with
    // water from 0 to 10, extents of 1 and an offset of 0.5, x runs from 0.5 to 8.5. At 8.5 the
    // collider's centre is at 9 and its edge at 10.
    low = low + extents - offset;
    high = high - extents - offset;
    // In water that is too small for it, the near walls count.
    if (moveOnX && moveOnY)
        fish.endValue = {std::max(low.x, std::min(high.x, fish.endValue.x)),
                         std::max(low.y, std::min(high.y, fish.endValue.y))};
    else if (moveOnX)
        fish.endValue = {fish.toggleDirection ? high.x : low.x, fish.transform->GetPosition().y};
    else if (moveOnY)
        fish.endValue = {fish.transform->GetPosition().x, fish.toggleDirection ? high.y : low.y};
}

// The added 360 makes a negative angle positive: -90 becomes 270.
float Karrow15FishMovement::AngleDirection(Vector2 from, Vector2 to) { return DirectionAngle(to - from) + 360; }

// Mirrors the picture of a fish that heads left, which its rotation alone would show on its back.
// The range is meant for angles from 0 to 360: 180 is mirrored, 0 is not, and 90, straight up, is.
void Karrow15FishMovement::Flip(const Transform& fishTransform) {
    constexpr float kFlippedFrom = 79, kFlippedTo = 269;
    const float angle = fishTransform.GetLocalEulerAngles().z;
    if (auto* picture = fishTransform.GetComponentInChildren<SpriteRenderer>())
        picture->SetFlippedY(angle >= kFlippedFrom && angle <= kFlippedTo);
}

}  // namespace Framework::Custom
