#pragma once

#include "engine/graphics/SortingGroup.h"
#include "framework/core/Interogation.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/input/IBlocker.h"
#include "touch/ZoneEventData.h"

namespace Framework::Core {

/// An area that notices what is carried over it and let go there: a seat, a sink, the place before a machine. Carried
/// things look for zones and tell them; a zone only passes it on. It can also hide what lies behind it from fingers.
class Zone : public Behaviour, public IBlocker {
public:
    using DraggableEventDataDelegate = Event<ZoneEventData&, DraggableEventData&>;

    /// Hides touchable things and zones that lie completely behind it.
    bool isBlocker = false;
    Ref<SortingGroup> sortingGroup;
    Ref<Collider2D> zoneCollider;

    DraggableEventDataDelegate onDraggableEnter, onDraggableExit, onDraggableDrag, onDraggableStay, onDraggableDrop;
    FrameworkEvent draggableEnter, draggableExit, draggableDrag, draggableStay, draggableDrop;
    /// Tells where the thing is that came in or left.
    FrameworkEventTransform SendEnterExitTarget;

    Interogation<IBlocker*> shouldBlockInputBehind;
    Interogation<const std::vector<IBlocker*>&> canBeBlocked;

    void SetCollider(Collider2D* collider) { zoneCollider = collider; }
    /// Switches the old collider off and the new one on.
    void SwapCollider(Collider2D* collider);
    /// -1 when this zone is in front of the other, otherwise 1.
    int CompareTo(const Zone* other) const;

    // Called by carried things. A disabled zone hears nothing.
    virtual void OnDraggableEnter(ZoneEventData& zoneData, DraggableEventData& draggableData);
    virtual void OnDraggableExit(ZoneEventData& zoneData, DraggableEventData& draggableData);
    virtual void OnDraggableStay(ZoneEventData& zoneData, DraggableEventData& draggableData);
    virtual void OnDraggableDrag(ZoneEventData& zoneData, DraggableEventData& draggableData);
    virtual void OnDraggableDrop(ZoneEventData& zoneData, DraggableEventData& draggableData);

    SortingGroup* GetSortingGroup() override { return sortingGroup.Get(); }
    Collider2D* GetCollider() override { return zoneCollider.Get(); }
    bool CanBlock(IBlocker* toBlock) override { return isBlocker && shouldBlockInputBehind.AllTrue(toBlock); }
    bool CanBeBlockedBy(const std::vector<IBlocker*>& blockers) override { return canBeBlocked.AllTrue(blockers); }
    bool IsValidBlocker() override { return IsEnabled(); }

    void OnReset() override;
};

}  // namespace Framework::Core
