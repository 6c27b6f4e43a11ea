#include "engine/graphics/SortingLayers.h"

namespace Engine::SortingLayers {
namespace {

constexpr struct {
    int32_t id;
    std::string_view name;
} kLayers[] = {
    {Default, "Default"}, {Interactive, "S_INTERACTIVE"}, {Draggable, "S_DRAGGABLE"}, {Overlay, "S_OVERLAY"}};

}  // namespace

int32_t Find(std::string_view name) {
    for (const auto& layer : kLayers)
        if (layer.name == name) return layer.id;
    return Default;
}

int GetRank(int32_t id) {
    for (int rank = 0; const auto& layer : kLayers) {
        if (layer.id == id) return rank;
        ++rank;
    }
    return 0;
}

std::string_view GetName(int32_t id) { return kLayers[GetRank(id)].name; }

}  // namespace Engine::SortingLayers
