#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/SortingLayers.h"

namespace Engine {

/// Draws its object and everything below as one block, so that nothing else gets between the parts of a character.
/// Groups nest. While one is switched off, what is below sorts one by one in the group above.
class SortingGroup : public Behaviour {
public:
    DESIGNED int32_t GetSortingLayerId() const { return _layerId; }
    WIRED void SetSortingLayerId(int32_t id) { _layerId = id; }
    std::string GetSortingLayerName() const { return std::string(SortingLayers::GetName(_layerId)); }
    WIRED void SetSortingLayerName(const std::string& name) { _layerId = SortingLayers::Find(name); }
    /// Within a layer, higher is in front.
    DESIGNED int32_t GetSortingOrder() const { return _order; }
    WIRED void SetSortingOrder(int32_t order) { _order = order; }

    void OnEnable() override;
    void OnDisable() override;

private:
    int32_t _layerId = SortingLayers::Default;
    int32_t _order = 0;
};

}  // namespace Engine
