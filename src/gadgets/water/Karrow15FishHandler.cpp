/*
 * Restocks a sea when the room has loaded, and takes back fish that are handed to it. For
 * restocking, the kind of each template is looked up among the active draggables below
 * fishesParent, and a copy is spawned if it isn't found. Both ways wait for the end of the frame
 * and then offer the fish to the socket of fishesParent.
 */
#include "gadgets/water/Karrow15FishHandler.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "gadgets/water/Karrow15FishMovement.h"
#include "rooms/RoomManager.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderInt.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void Karrow15FishHandler::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &Karrow15FishHandler::OnRoomLoaded);
}

void Karrow15FishHandler::OnRoomLoaded() {
    if (!fishMovement || !fishMovement->waterCollider || !fishMovement->fishesParent) return;
    std::vector<Ref<GameObject>> missing;
    for (const auto& fish : fishGameObjects) {
        auto* kind = fish ? fish->GetComponent<DataHolderInt>() : nullptr;
        // The same template listed twice is spawned once. Two different templates of one missing
        // kind each get a copy, as they are compared as objects.
        if (kind && !IsInWater(kind->GetValue()) && std::find(missing.begin(), missing.end(), fish) == missing.end())
            missing.push_back(fish);
    }
    for (const auto& fish : missing) StartRoutine(Spawn(fish));
}

bool Karrow15FishHandler::IsInWater(int32_t kind) const {
    std::vector<Draggable*> things;
    fishMovement->fishesParent->GetGameObject().GetComponentsInChildren(things, Include::ActiveOnly);
    return std::any_of(things.begin(), things.end(), [=](const Draggable* thing) {
        auto* its = thing->GetComponent<DataHolderInt>();
        return its && its->GetValue() == kind;
    });
}

Routine Karrow15FishHandler::Spawn(Ref<GameObject> fish) {
    co_await EndOfFrame{};
    // Checked again, since these may have gone while the routine waited.
    if (!fishMovement || !fishMovement->waterCollider || !fishMovement->fishesParent) co_return;
    Transform& group = *fishMovement->fishesParent;
    GameObject& newcomer = Copy(*fish, RandomPosition(*fish), {}, &group);
    if (auto* socket = group.GetComponent<Socket>()) socket->TryToReceive(&newcomer);
}

Vector2 Karrow15FishHandler::RandomPosition(const GameObject& fish) const {
    const Bounds water = fishMovement->waterCollider->GetBounds();
    const float x = World::Get().random.Between(water.Min().x, water.Max().x);
    // Wholly in the water, as far as there is room for it.
    const auto* draggable = fish.GetComponent<Draggable>();
    // Half the fish's width. In water from 0 to 10 with a half of 1, a drawn 9.7 becomes 9. In
    // water narrower than the fish, the left wall wins.
    const float half =
        draggable && draggable->draggableCollider ? draggable->draggableCollider->GetBounds().extents.x : 0;
    return {std::max(water.Min().x + half, std::min(water.Max().x - half, x)), water.center.y};
}

// True only means that the fish is accepted. TakeIn moves it later, and does nothing if the fish
// or the socket is gone by then.
bool Karrow15FishHandler::ReturnToWater(GameObject* object) {
    auto* tag = object ? object->GetComponent<DataHolderKeyTag>() : nullptr;
    if (!tag || !fishKeyTag || !IsSameTag(tag->GetValue(), fishKeyTag.Get())) return false;
    auto* flags = object->GetComponent<DataHolderBool>();
    if (flags && flags->GetValue(1)) return false;
    StartRoutine(TakeIn(object));
    return true;
}

Routine Karrow15FishHandler::TakeIn(Ref<GameObject> fish) {
    co_await EndOfFrame{};
    auto* socket =
        fishMovement && fishMovement->fishesParent ? fishMovement->fishesParent->GetComponent<Socket>() : nullptr;
    if (fish && socket) socket->TryToReceive(fish.Get());
}

}  // namespace Framework::Custom
