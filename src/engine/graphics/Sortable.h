#pragma once

#include "engine/core/Component.h"
#include "engine/core/Transform.h"
#include "engine/graphics/SortingLayers.h"

namespace Engine {

/// What has a place between back and front: a single renderer, or a group of them.
class Sortable : public Behaviour, private TransformWatcher {
public:
    DESIGNED int32_t GetSortingLayerId() const { return _layerId; }
    WIRED void SetSortingLayerId(int32_t id) { SetRank(id, _order); }
    DESIGNED std::string GetSortingLayerName() const { return std::string(SortingLayers::GetName(_layerId)); }
    WIRED void SetSortingLayerName(const std::string& name) { SetRank(SortingLayers::Find(name), _order); }
    /// Within a layer, higher is in front; then what is nearer.
    DESIGNED int32_t GetSortingOrder() const { return _order; }
    WIRED void SetSortingOrder(int32_t order) { SetRank(_layerId, order); }

    void OnEnable() override;
    void OnDisable() override;

protected:
    /// The draw order looks at it again before the next drawing.
    void NoteChange();

private:
    friend class DrawOrder;
    void SetRank(int32_t layerId, int32_t order);
    void OnPlaceChanged() override { NoteChange(); }

    int32_t _layerId = SortingLayers::Default;
    int32_t _order = 0;
    int64_t _rank = 0;  // both in one number
    bool _isNoted = false;
    // As it was last sorted.
    int64_t _sortedRank = 0;
    float _sortedDepth = 0;
};

}  // namespace Engine
