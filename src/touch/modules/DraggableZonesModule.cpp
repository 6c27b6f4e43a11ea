#include "touch/modules/DraggableZonesModule.h"

#include "engine/core/Time.h"
#include "framework/input/InputManager.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

namespace Framework::Core::DraggableModules {

LayerMask DraggableZonesModule::GetTouchedLayers() {
    const ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    if (!runner) return LayerMask::Of(Layers::Zone);
    const InputManager* input = runner->GetManager<InputManager>();
    return input ? input->raycastLayerMask : LayerMask::All();
}

void DraggableZonesModule::SendZoneEvents(Vector2 position, int pointerID, int pointerIndex, bool isDrag,
                                          Vector2 delta) {
    if (!draggable.IsEnabled()) return;
    DraggableEventData data{&draggable, position, delta};
    BlockerHits hits = GetBlockersUnderMe(position, pointerID, pointerIndex, isDrag, delta);
    const std::vector<Zone*> found = GetSortedBlockers<Zone>(std::move(hits.blockers));
    const std::vector<Ref<Collider2D>> colliders(hits.colliders.begin(), hits.colliders.end());

    const size_t known = _zones.size();
    for (Zone* zone : found) {
        if (!zone->IsAlive()) continue;
        if (const int index = GetIndexInLastZones(*zone); index >= 0) {
            _zones[index]->OverlapingColliders = colliders;
            continue;
        }
        const Transform& transform = draggable.GetTransform();
        auto record = std::make_shared<ZoneEventData>(
            ZoneEventData{zone, Time::Now(), transform.GetPosition(), transform.GetRotation(), colliders});
        OnZoneEnter(*record, data);
        _zones.push_back(std::move(record));
    }
    for (size_t i = std::min(known, _zones.size()); i-- > 0;) {
        const std::shared_ptr<ZoneEventData> record = _zones[i];
        if (record->Zone && std::find(found.begin(), found.end(), record->Zone.Get()) != found.end()) continue;
        OnZoneExit(*record, data);
        std::erase(_zones, record);
    }
    SortZonesBySortingOrder();
    for (size_t i = 0; i < _zones.size(); ++i) {
        const std::shared_ptr<ZoneEventData> record = _zones[i];
        OnZoneStay(*record, data);
        if (isDrag) OnZoneDrag(*record, data);
    }
}

void DraggableZonesModule::LeaveAll(Vector2 position, bool discarded) {
    DraggableEventData data{&draggable, position, {}};
    for (const std::shared_ptr<ZoneEventData>& record : std::exchange(_zones, {})) {
        OnZoneExit(*record, data);
        if (!discarded) OnZoneDrop(*record, data);
    }
}

BlockerHits DraggableZonesModule::GetBlockersUnderMe(Vector2 position, int pointerID, int pointerIndex, bool isDrag,
                                                     Vector2 delta) const {
    const LayerMask layers = GetTouchedLayers();
    if (draggable.zoneCastOverride.GetCount() > 0)
        return draggable.zoneCastOverride(position, pointerID, pointerIndex, isDrag, delta, layers);
    return CastColliderForBlockers(draggable.draggableCollider.Get(), layers);
}

int DraggableZonesModule::GetIndexInLastZones(const Zone& zone) const {
    for (size_t i = 0; i < _zones.size(); ++i)
        if (_zones[i]->Zone == &zone) return static_cast<int>(i);
    return -1;
}

void DraggableZonesModule::SortZonesBySortingOrder() {
    // Zones that are not drawn keep their place, and nothing is moved past them.
    auto groupOf = [](const std::shared_ptr<ZoneEventData>& record) {
        return record->Zone ? record->Zone->GetComponent<SortingGroup>() : nullptr;
    };
    for (size_t i = 1; i < _zones.size(); ++i)
        for (size_t j = i; j > 0; --j) {
            const SortingGroup *back = groupOf(_zones[j - 1]), *front = groupOf(_zones[j]);
            if (!back || !front || front->GetSortingOrder() <= back->GetSortingOrder()) break;
            std::swap(_zones[j - 1], _zones[j]);
        }
}

bool DraggableZonesModule::CanTell(const ZoneEventData& zone) const { return draggable.IsEnabled() && zone.Zone; }

void DraggableZonesModule::OnZoneEnter(ZoneEventData& zone, DraggableEventData& data) {
    if (!CanTell(zone)) return;
    zone.Zone->OnDraggableEnter(zone, data);
    draggable.onZoneEnter(zone, data);
}

void DraggableZonesModule::OnZoneExit(ZoneEventData& zone, DraggableEventData& data) {
    if (!CanTell(zone)) return;
    zone.Zone->OnDraggableExit(zone, data);
    draggable.onZoneExit(zone, data);
}

void DraggableZonesModule::OnZoneStay(ZoneEventData& zone, DraggableEventData& data) {
    if (!CanTell(zone)) return;
    zone.Zone->OnDraggableStay(zone, data);
    draggable.onZoneStay(zone, data);
}

void DraggableZonesModule::OnZoneDrag(ZoneEventData& zone, DraggableEventData& data) {
    if (!CanTell(zone)) return;
    zone.Zone->OnDraggableDrag(zone, data);
    draggable.onZoneDrag(zone, data);
}

void DraggableZonesModule::OnZoneDrop(ZoneEventData& zone, DraggableEventData& data) {
    if (!CanTell(zone)) return;
    draggable.onZoneDrop(zone, data);
    if (zone.Zone) zone.Zone->OnDraggableDrop(zone, data);
}

}  // namespace Framework::Core::DraggableModules
