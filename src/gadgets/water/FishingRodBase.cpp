#include "gadgets/water/FishingRodBase.h"

#include "characters/drawer/MenuCharacter.h"
#include "framework/extensions/SceneExtensions.h"
#include "gadgets/water/FishBite.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"
#include "rules/events/TriggerEvents.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {
namespace {

/// From who holds it to where its line hangs, at most.
constexpr float kLongestRod = 1;

/// Only a line that hangs in the water notices fish.
void SetNoticing(const Socket* hook, bool isNoticing) {
    if (auto* eye = hook ? hook->GetComponent<Actions::TriggerEvents>() : nullptr) eye->SetEnabled(isNoticing);
}

}  // namespace

// Finding them -------------------------------------------------------------------------------------------------------

void FishingRodBase::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &FishingRodBase::LookForRods);
    auto* menus = FindManager<MenuManager>();
    // Who comes out of the drawer may bring one along.
    if (auto* drawer = menus ? Cast<MenuCharacter>(menus->GetMenuCharacter()) : nullptr)
        drawer->OnCharacterRemoved.Add(this, &FishingRodBase::LookForRods);
}

void FishingRodBase::LookForRods() { StartRoutine(GetFishingRods()); }

Routine FishingRodBase::GetFishingRods() {
    co_await EndOfFrame{};
    std::erase_if(fishingRods, [](const FishingRods& rod) { return !rod.rodDraggable; });
    for (Draggable* thing : FindComponentsIterator<Draggable>(Include::ActiveOnly)) {
        auto* tags = thing->GetComponent<Actions::DataHolderKeyTag>();
        if (tags && tags->ValueExists(fishingRodKeyTag.Get()) && !Find(thing)) AddRod(*thing);
    }
}

FishingRodBase::FishingRods* FishingRodBase::Find(const Draggable* rod) {
    const auto found = std::find_if(fishingRods.begin(), fishingRods.end(),
                                    [=](const auto& known) { return known.rodDraggable == rod; });
    return found == fishingRods.end() ? nullptr : &*found;
}

void FishingRodBase::AddRod(Draggable& thing) {
    auto* line = thing.GetComponent<Actions::ActionTransform>();
    auto* handler = thing.GetComponent<SocketHandlerBase>();
    if (!line || !handler) return;
    fishingRods.push_back({&thing, line});
    const auto then = [this, rod = Ref<Draggable>(&thing)](void (FishingRodBase::*step)(FishingRods&)) {
        return [this, rod, step](auto&&...) {
            if (FishingRods* known = Find(rod.Get())) (this->*step)(*known);
        };
    };
    line->m_transform.OnExecuteEnd.Add(this, then(&FishingRodBase::LineIsDown));
    line->m_transform.OnRevertStart.Add(this, then(&FishingRodBase::LineComesUp));
    handler->onReceivedBySocket.Add(this, then(&FishingRodBase::TryToCast));
    handler->onRemovedFromSocket.Add(this, then(&FishingRodBase::CarriedOff));
    if (Socket* bait = FindBaitSocket(thing)) {
        bait->onReceivedHandlerBase.Add(this, then(&FishingRodBase::BaitCame));
        bait->onRemovedHandlerBase.Add(this, then(&FishingRodBase::StopBites));
    }
    // The room was left while it was fishing.
    if (!line->IsOn()) return;
    fishingRods.back().baitIsInWater = true;
    ListenToHolders(fishingRods.back());
    LineIsDown(fishingRods.back());
}

// Fishing ------------------------------------------------------------------------------------------------------------

bool FishingRodBase::IsAboveWater(const Draggable& rod) const {
    if (!fishMovement || !fishMovement->waterCollider) return false;
    const Bounds water = fishMovement->waterCollider->GetBounds();
    return std::abs(rod.GetTransform().GetPosition().x - water.center.x) < water.extents.x + kLongestRod;
}

void FishingRodBase::TryToCast(FishingRods& rod) {
    if (rod.baitIsInWater || !IsAboveWater(*rod.rodDraggable) || !IsReady(*rod.rodDraggable)) return;
    rod.baitIsInWater = true;
    ListenToHolders(rod);
    rod.rodActionTransform->Execute();
}

void FishingRodBase::LineIsDown(FishingRods& rod) {
    StopBites(rod);
    Socket* hook = FindHook(*rod.rodDraggable);
    if (!hook) return;
    rod.hook = hook;
    hook->onReceivedHandlerBase.Add(this, &FishingRodBase::Caught);
    SetNoticing(hook, true);
    rod.bite = StartRoutine(LetFishBite(fishMovement, hook));
}

void FishingRodBase::BaitCame(FishingRods& rod) {
    if (rod.baitIsInWater)
        LineIsDown(rod);
    else
        TryToCast(rod);
}

/// Nobody follows a bait that was taken off its line.
void FishingRodBase::StopBites(FishingRods& rod) {
    StopRoutine(rod.bite);
    const Ref<Socket> hook = std::exchange(rod.hook, {});
    SetNoticing(hook.Get(), false);
    if (hook) hook->onReceivedHandlerBase.RemoveOwner(this);
}

void FishingRodBase::LineComesUp(FishingRods& rod) {
    rod.baitIsInWater = false;
    StopBites(rod);
}

void FishingRodBase::CarriedOff(FishingRods& rod) {
    // When the room is left, its things leave their places too.
    const bool isThere = rod.rodDraggable->GetComponent<SocketHandlerBase>()->IsActiveAndEnabled();
    if (isThere && rod.rodActionTransform->IsOn()) rod.rodActionTransform->Revert();
}

void FishingRodBase::Caught(SocketBase* hook) {
    for (const FishingRods& rod : fishingRods)
        if (rod.hook.Get() == hook) return rod.rodActionTransform->Revert();
}

void FishingRodBase::ListenToHolders(const FishingRods& rod) {
    for (const Transform* above = rod.rodDraggable->GetTransform().GetParent(); above; above = above->GetParent())
        if (auto* holder = above->GetComponent<Draggable>()) {
            holder->onPointerMoved.RemoveOwner(this);
            holder->onPointerMoved.Add(this, &FishingRodBase::HolderMoved);
        }
}

void FishingRodBase::HolderMoved(DragInputData data) {
    auto* holder = dynamic_cast<Draggable*>(data.target);
    if (!holder) return;
    holder->onPointerMoved.RemoveOwner(this);
    for (const FishingRods& rod : std::vector(fishingRods))
        if (rod.baitIsInWater && rod.rodDraggable && rod.rodDraggable->GetTransform().IsBelow(holder->GetTransform()))
            rod.rodActionTransform->Revert();
}

}  // namespace Framework::Custom
