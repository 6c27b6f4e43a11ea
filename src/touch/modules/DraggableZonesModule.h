#pragma once

#include <memory>

#include "framework/input/IBlockerExtensions.h"
#include "touch/ZoneEventData.h"
#include "touch/modules/DraggableModuleBase.h"

namespace Framework::Core::DraggableModules {

/// Looks for the zones under a held thing and tells both sides: the zone comes first, except when the thing is let go.
class DraggableZonesModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;
    using Zones = std::vector<std::shared_ptr<ZoneEventData>>;

    /// The zones that the thing was over when it last looked, the front-most first.
    const Zones& GetZones() const { return _zones; }

    /// Each frame in which a finger holds the thing. New zones hear that it enters, those that it has left that it
    /// exits, and all others that it stays and, in a drag, that it moves.
    void SendZoneEvents(Vector2 position, int pointerID, int pointerIndex, bool isDrag, Vector2 delta);
    /// The thing was let go: all zones hear that it exits and, unless the finger was taken away, that it was dropped.
    void LeaveAll(Vector2 position, bool discarded);

    /// Everything that hides or notices, where the thing is at this moment.
    BlockerHits GetBlockersUnderMe(Vector2 position, int pointerID, int pointerIndex, bool isDrag, Vector2 delta) const;

    /// Where fingers and carried things find something.
    static LayerMask GetTouchedLayers();

private:
    void OnZoneEnter(ZoneEventData& zone, DraggableEventData& data);
    void OnZoneExit(ZoneEventData& zone, DraggableEventData& data);
    void OnZoneStay(ZoneEventData& zone, DraggableEventData& data);
    void OnZoneDrag(ZoneEventData& zone, DraggableEventData& data);
    void OnZoneDrop(ZoneEventData& zone, DraggableEventData& data);
    bool CanTell(const ZoneEventData& zone) const;

    int GetIndexInLastZones(const Zone& zone) const;
    void SortZonesBySortingOrder();

    Zones _zones;
};

}  // namespace Framework::Core::DraggableModules
