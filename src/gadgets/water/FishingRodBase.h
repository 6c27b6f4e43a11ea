#pragma once

#include "gadgets/water/Karrow15FishMovement.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// Makes the fishing rods of a room work. A rod has an `ActionTransform`, which lets its line down and brings it up
/// again, a place for the bait, and a hook. The line goes down when the rod comes into the right place, or gets its
/// bait there, and up again when a fish has bitten or somebody carries the rod off, alone or together with who holds
/// it.
class FishingRodBase : public Behaviour {
public:
    struct FishingRods {
        Ref<Draggable> rodDraggable;
        Ref<Actions::ActionTransform> rodActionTransform;
        /// Where a fish may bite at the moment.
        Ref<Socket> hook;
        RoutineHandle bite;
        bool baitIsInWater = false;
    };

    /// The fish that can bite.
    Ref<Karrow15FishMovement> fishMovement;
    /// What rods have in their `DataHolderKeyTag`.
    Ref<KeyTag> fishingRodKeyTag;
    /// Found at each visit.
    UNSAVED std::vector<FishingRods> fishingRods;

    void OnStart() override;

protected:
    virtual Socket* FindBaitSocket(const Draggable& rod) const = 0;
    /// What takes the fish, or none as long as there is no bait.
    virtual Socket* FindHook(const Draggable& rod) const = 0;
    /// Whether it is where people fish, and its hook is free.
    virtual bool IsReady(const Draggable& rod) const = 0;

private:
    void LookForRods();
    Routine GetFishingRods();
    void AddRod(Draggable& thing);
    FishingRods* Find(const Draggable* rod);
    bool IsAboveWater(const Draggable& rod) const;
    void TryToCast(FishingRods& rod);
    void LineIsDown(FishingRods& rod);
    void BaitCame(FishingRods& rod);
    void StopBites(FishingRods& rod);
    void LineComesUp(FishingRods& rod);
    void ListenToHolders(const FishingRods& rod);
    void HolderMoved(DragInputData data);
    void CarriedOff(FishingRods& rod);
    void Caught(SocketBase* hook);
};

}  // namespace Framework::Custom
