#include "content/RoomInspector.h"

#include <algorithm>
#include <sstream>

#include "characters/CharacterController.h"
#include "characters/tails/CoralynManager.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/input/IBlockerExtensions.h"
#include "gadgets/common/ObjectDrag.h"
#include "gadgets/common/RoomVerticalSlider.h"
#include "gadgets/water/Karrow15ObjectFloatingOnCollider.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "touch/IKeepThings.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;
using namespace Framework::Extensions;
using Sockets::DraggableSocketHandler;
using Sockets::Socket;

namespace {

constexpr float kNear = 0.06f;

InputManager& GetInput() { return *ManagerRunner::FindManagerRunner()->GetManager<InputManager>(); }

std::string ToText(Vector2 place) {
    std::ostringstream text;
    text.precision(3);
    text << place.x << " " << place.y;
    return text.str();
}

/// Whether the middle of somebody's foot is on the surface: in its area, or on its edge.
bool IsOn(const PlacementCollider& surface, const Bounds& foot, float slack) {
    std::vector<Collider2D*> colliders;
    surface.GetGameObject().GetComponents(colliders);
    return std::any_of(colliders.begin(), colliders.end(), [&](const Collider2D* collider) {
        const Vector3 low = collider->GetBounds().Min(), high = collider->GetBounds().Max();
        const float lowest = collider->IsTrigger() ? low.y : high.y;
        return foot.center.x > low.x - kNear - slack && foot.center.x < high.x + kNear + slack &&
               foot.Max().y > lowest - kNear && foot.Min().y < high.y + kNear;
    });
}

/// Whether a touch takes it out of the way: a flap, a door, the end of a hose, a car.
bool CanBeOpened(const IBlocker* cover) {
    using Swap = Framework::Actions::ActionGameObjectSwap;
    const auto* component = dynamic_cast<const Component*>(cover);
    if (component && component->GetComponent<Framework::Custom::ObjectDrag>()) return true;
    // A vehicle that waits is sent away.
    if (component && component->GetComponentInParent<Framework::Custom::ShareableVehicleTask>()) return true;
    const Transform* furniture = component ? component->GetTransform().GetParent() : nullptr;
    if (!furniture) return false;
    if (furniture->GetComponentInChildren<Swap>()) return true;
    if (furniture->GetComponent<Framework::Actions::ActionGameObjectAnimator>()) return true;
    // An open leaf hangs beside the hinge that closes it.
    const Transform* opening = furniture->GetParent();
    return opening && std::ranges::any_of(opening->GetChildren(),
                                          [](const Transform* part) { return part->GetComponent<Swap>() != nullptr; });
}

/// Whether the view comes there: along the room, or to a floor above it.
bool CanBeSeen(Vector2 point, const Room& room) {
    const Camera* camera = Camera::GetMain();
    const Vector2 half(camera->orthographicSize * camera->GetAspect(), camera->orthographicSize);
    if (point.x < room.LeftLimit || point.x > room.RightLimit || point.y < 0) return false;
    if (point.y <= 2 * half.y) return true;
    return std::ranges::any_of(World::Get().scenes.FindAll<Framework::Custom::RoomVerticalSlider>(), [&](auto* way) {
        return std::abs(point.x - way->gotoX) < half.x && std::abs(point.y - way->goToY) < half.y;
    });
}

/// Whether a gadget answers for it.
bool IsKept(const Draggable& thing) {
    return std::ranges::any_of(World::Get().scenes.FindAll<IKeepThings>(),
                               [&](const IKeepThings* gadget) { return gadget->IsKeeping(thing); });
}

/// Whether a gadget answers for where its pictures are.
bool IsLifted(const Draggable& thing) {
    return std::ranges::any_of(World::Get().scenes.FindAll<IKeepThings>(),
                               [&](const IKeepThings* gadget) { return gadget->IsLifting(thing); });
}

}  // namespace

Room& RoomInspector::GetRoom() {
    return *ManagerRunner::FindManagerRunner()->GetManager<Managers::RoomManager>()->GetCurrentRoom();
}

void RoomInspector::Count(std::map<std::string, int>& things) const {
    for (const Draggable* thing : SceneManager::FindAllIn<Draggable>(GetRoom().GetSaveScene(), Include::Inactive))
        if (!thing->destroyForever && !thing->GetName().ends_with("(Clone)")) ++things[thing->GetName()];
}

std::vector<std::string> RoomInspector::FindFaults() {
    _faults.clear();
    if (GetInput().GetInputsCount()) _faults.push_back("A finger is still down");
    for (Draggable* thing : World::Get().scenes.FindAll<Draggable>())
        if (thing->IsEnabled()) Inspect(*thing);
    return _faults;
}

std::vector<std::string> RoomInspector::Watch(float seconds) {
    constexpr float kPatience = 5;
    _faults.clear();
    std::map<int32_t, float> lostFor;
    for (const Draggable* thing : World::Get().scenes.FindAll<Draggable>()) {
        if (!thing->IsEnabled() || !IsLost(*thing)) continue;
        const float before = _lostFor[thing->GetInstanceId()], now = before + seconds;
        lostFor[thing->GetInstanceId()] = now;
        if (before < kPatience && now >= kPatience) Complain(*thing, "has been lost for some seconds");
    }
    _lostFor = std::move(lostFor);
    return _faults;
}

bool RoomInspector::IsLost(const Draggable& thing) {
    const Room& room = GetRoom();
    const auto* handler = thing.GetComponent<DraggableSocketHandler>();
    if (thing.IsInHand() || !thing.draggableCollider || thing.GetScene() != room.GetSaveScene()) return false;
    if ((handler && handler->GetCurrentSocket()) || IsKept(thing)) return false;
    const Transform* parent = thing.GetTransform().GetParent();
    if (parent && parent->GetComponentInParent<Draggable>()) return false;  // it is where its carrier is
    if (thing.GetComponent<Framework::Custom::CharacterController>() && !parent) return true;
    const Bounds area = thing.draggableCollider->GetBounds();
    return !CanBeSeen(area.center, room) && !CanBeSeen(area.Min(), room) && !CanBeSeen(area.Max(), room);
}

void RoomInspector::Complain(const Draggable& thing, const std::string& what) {
    const Transform* parent = thing.GetTransform().GetParent();
    _faults.push_back(thing.GetName() + " " + what + ", at " + ToText(thing.GetTransform().GetPosition()) + " on " +
                      (parent ? parent->GetName() : "nothing"));
}

void RoomInspector::Inspect(Draggable& thing) {
    if (thing.IsInHand()) Complain(thing, "is held by no finger");
    if (!thing.draggableCollider || !thing.draggableRigidbody2D) return;
    // For sale, or behind the glass of a machine.
    if (!thing.draggableRigidbody2D->IsSimulated() && IsKept(thing)) return;
    if (!thing.draggableRigidbody2D->IsSimulated()) Complain(thing, "has no weight");
    if (thing.GetScene() != GetRoom().GetSaveScene()) Complain(thing, "does not belong to the room");
    const auto* handler = thing.GetComponent<DraggableSocketHandler>();
    if (Socket* socket = handler ? handler->GetCurrentSocket() : nullptr)
        InspectSocket(thing, *socket);
    else
        InspectPlace(thing);
    InspectLook(thing);
    InspectSwimmer(thing);
    // Whoever carries it can bring it along.
    for (const Draggable* carrier = &thing; carrier;) {
        if (IsWithinReach(*carrier) || IsKept(*carrier)) return;
        const Transform* parent = carrier->GetTransform().GetParent();
        carrier = parent ? parent->GetComponentInParent<Draggable>() : nullptr;
    }
    Complain(thing, "is out of reach");
}

void RoomInspector::InspectSocket(const Draggable& thing, Socket& socket) {
    const auto* handler = thing.GetComponent<DraggableSocketHandler>();
    if (!socket.HasElement(handler)) Complain(thing, "is forgotten by what holds it");
    if (thing.GetTransform().GetParent() != &socket.GetTransform()) Complain(thing, "is not where it is held");
}

void RoomInspector::InspectPlace(const Draggable& thing) {
    if (thing.ignoreGravity) return;
    const Transform* parent = thing.GetTransform().GetParent();
    if (IsKept(thing)) return;
    if (thing.draggableRigidbody2D->GetVelocity().Length() > 0.05f) return Complain(thing, "does not come to rest");
    if (!parent) return Complain(thing, "stands on nothing");
    if (const auto* water = parent->GetComponent<Framework::Custom::Karrow15ObjectFloatingOnCollider>()) {
        const auto& floating = water->draggablesTween;
        if (std::none_of(floating.begin(), floating.end(),
                         [&](const auto& known) { return known.draggable == &thing; }))
            Complain(thing, "does not float");
        return;
    }
    // Gadgets hold things in ways of their own.
    const auto* surface = parent->GetComponent<PlacementCollider>();
    if (!surface || !thing.supportCollider) return;
    const Bounds foot = thing.supportCollider->GetBounds();
    // A ball may lean against the end of a board.
    const float slack = thing.kinematicWhenDown ? 0 : thing.draggableCollider->GetBounds().extents.x;
    if (!IsOn(*surface, foot, slack)) Complain(thing, "hangs in the air");
}

void RoomInspector::InspectLook(const Draggable& thing) {
    const auto* handler = thing.GetComponent<DraggableSocketHandler>();
    if (!handler) return;
    // Parts that went ahead to show where it would sit must be back.
    for (const DraggableSocketHandler::SnapModule& part : handler->snapModules)
        if (part.transform && Vector2(part.transform->GetLocalPosition()).Length() > kNear && !IsLifted(thing))
            Complain(thing, "has lost its picture");
}

void RoomInspector::InspectSwimmer(const Draggable& thing) {
    using namespace Framework::Custom;
    const auto* person = thing.GetComponent<CharacterController>();
    const auto* manager = ManagerRunner::FindManagerRunner()->GetManager<CoralynManager>();
    if (!person || !manager || !person->LegLeft()) return;
    const bool isUnderWater = manager->IsUnderWater(&GetRoom());
    // A baby in its arms has its own.
    const auto tails = thing.GetGameObject().GetComponentsInChildren<CharacterFishTail>(Include::Inactive);
    const auto count = std::ranges::count_if(tails, [&](const CharacterFishTail* tail) {
        return tail->GetComponentInParent<CharacterController>(Include::Inactive) == person;
    });
    if (count != (isUnderWater ? 1 : 0)) Complain(thing, "has " + std::to_string(count) + " tails");
    const bool isInBed =
        person->IsSleeping() || person->GetState() == CharacterState::LayingDown;  // only a head is seen
    if (!isInBed && person->LegLeft()->GetGameObject().IsActiveSelf() == isUnderWater)
        Complain(thing, isUnderWater ? "has legs and a tail" : "has no legs");
    const Rigidbody2D& body = *thing.draggableRigidbody2D;
    if (!isUnderWater && (body.GetDrag() != 0 || body.GetGravityScale() != thing.gravityScale))
        Complain(thing, "falls as if under water");
}

bool RoomInspector::IsWithinReach(const Draggable& thing) {
    constexpr int kPoints = 5;  // along each side
    const Room& room = GetRoom();
    const Vector3 low = thing.draggableCollider->GetBounds().Min(), size = thing.draggableCollider->GetBounds().Size();
    for (int i = 0; i < kPoints * kPoints; ++i) {
        const Vector2 point(low.x + size.x * (static_cast<float>(i % kPoints) + 0.5f) / kPoints,
                            low.y + size.y * (static_cast<float>(i / kPoints) + 0.5f) / kPoints);
        if (!CanBeSeen(point, room)) continue;
        std::vector<IBlocker*> found = PointCastForBlockers(point, GetInput().raycastLayerMask).blockers;
        // Others can be carried away.
        std::erase_if(found, [&](IBlocker* other) {
            return other != &thing && (dynamic_cast<Draggable*>(other) || CanBeOpened(other));
        });
        for (const IInput* touched : GetSortedBlockers<IInput>(std::move(found)))
            if (touched == &thing)
                return true;
            else
                break;
    }
    return false;
}
