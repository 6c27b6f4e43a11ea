#include "engine/graphics/SortingLayers.h"

namespace Engine::SortingLayers {
namespace {

constexpr struct {
    int32_t id;
    std::string_view name;
} kLayers[] = {
    {Default, "Default"}, {Interactive, "S_INTERACTIVE"}, {Draggable, "S_DRAGGABLE"}, {Overlay, "S_OVERLAY"}};

/// From back to front; an unknown layer counts as the first one.
int PlaceOf(int32_t id) {
    for (int place = 0; const auto& layer : kLayers) {
        if (layer.id == id) return place;
        ++place;
    }
    return 0;
}

}  // namespace

int32_t Find(std::string_view name) {
    for (const auto& layer : kLayers)
        if (layer.name == name) return layer.id;
    return Default;
}

std::string_view GetName(int32_t id) { return kLayers[PlaceOf(id)].name; }

int64_t GetRank(int32_t id, int32_t order) { return (static_cast<int64_t>(PlaceOf(id)) << 32) + order; }

}  // namespace Engine::SortingLayers
