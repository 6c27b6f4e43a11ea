#include "engine/graphics/Sortable.h"

#include "engine/core/World.h"
#include "engine/graphics/RenderSystem.h"

namespace Engine {

void Sortable::OnEnable() {
    Watch(GetTransform());
    World::Get().GetSystem<RenderSystem>().order.Forget();
}

void Sortable::OnDisable() {
    StopWatching();
    World::Get().GetSystem<RenderSystem>().order.Leave(*this);
}

void Sortable::NoteChange() {
    if (_isNoted || !IsActiveAndEnabled()) return;
    _isNoted = true;
    World::Get().GetSystem<RenderSystem>().order.Note(*this);
}

void Sortable::SetRank(int32_t layerId, int32_t order) {
    _layerId = layerId;
    _order = order;
    _rank = SortingLayers::GetRank(layerId, order);
    NoteChange();
}

}  // namespace Engine
