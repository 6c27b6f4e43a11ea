#include "engine/graphics/DrawOrder.h"

#include <limits>

#include "engine/core/World.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SortingGroup.h"

namespace Engine {
bool DrawOrder::Item::IsBehind(const Item& other) const {
    if (rank != other.rank) return rank < other.rank;
    if (z != other.z) return z > other.z;
    if (nesting != other.nesting) return nesting < other.nesting;
    return place < other.place;
}

bool DrawOrder::Item::Refresh() {
    const int64_t newRank =
        renderer ? renderer->_rank : SortingLayers::GetRank(group->GetSortingLayerId(), group->GetSortingOrder());
    const float newZ = transform->GetMatrix().origin.z;
    if (newRank == rank && newZ == z) return false;
    rank = newRank;
    z = newZ;
    return true;
}

int DrawOrder::CollectFrom(Transform& transform, size_t block) {
    GameObject& object = transform.GetGameObject();
    if (!object.IsActiveInHierarchy()) return 0;
    constexpr float kUnknown = std::numeric_limits<float>::quiet_NaN();  // differs from every depth
    const int place = ++_lastPlace;
    const size_t outer = block;
    const auto& components = object.GetComponents();
    for (size_t i = 1; i < components.size() && block == outer; ++i) {
        auto* group = Cast<SortingGroup>(components[i]);
        if (!group || !group->IsActiveAndEnabled()) continue;
        block = _blockCount++;
        if (block == _blocks.size()) _blocks.emplace_back();
        _blocks[block].items.clear();
        _blocks[outer].items.push_back({0, kUnknown, 1, place, nullptr, group, &transform, block});
    }
    const size_t groupItem = _blocks[outer].items.size() - 1;
    for (size_t i = 1; i < components.size(); ++i) {
        auto* renderer = Cast<Renderer>(components[i]);
        if (!renderer || !renderer->IsActiveAndEnabled()) continue;
        _blocks[block].items.push_back({0, kUnknown, 0, place, renderer, nullptr, &transform, 0});
    }
    int nesting = 0;
    for (Transform* child : transform.GetChildren()) nesting = std::max(nesting, CollectFrom(*child, block));
    if (block == outer) return nesting;
    return _blocks[outer].items[groupItem].nesting = nesting + 1;
}

void DrawOrder::Collect() {
    if (_blocks.empty()) _blocks.emplace_back();
    _blocks[0].items.clear();
    _blockCount = 1;
    _lastPlace = 0;
    for (Scene scene : World::Get().scenes.GetLoaded())
        for (GameObject* root : scene.GetRoots()) CollectFrom(root->GetTransform(), 0);
}

void DrawOrder::Flatten(const Block& block) {
    for (const Item& item : block.items)
        if (item.renderer)
            _sorted.push_back({item.renderer, item.transform});
        else
            Flatten(_blocks[item.block]);
}

const std::vector<DrawOrder::Entry>& DrawOrder::Get() {
    const uint32_t treeVersion = Transform::GetTreeVersion();
    bool isChanged = !_isComplete || _treeVersion != treeVersion;
    if (isChanged) Collect();
    _isComplete = true;
    _treeVersion = treeVersion;

    for (size_t i = 0; i < _blockCount; ++i) {
        auto& items = _blocks[i].items;
        bool isMoved = false;
        for (size_t j = 0; j < items.size(); ++j) {
            // Objects lie all over the memory: fetching them ahead takes half the time.
            const Item& later = items[std::min(j + 8, items.size() - 1)];
            later.transform->FetchAhead();
            if (later.renderer) __builtin_prefetch(&later.renderer->_rank);
            isMoved |= items[j].Refresh();
        }
        if (!isMoved) continue;
        auto isBehind = [](const Item& a, const Item& b) { return a.IsBehind(b); };
        if (std::is_sorted(items.begin(), items.end(), isBehind)) continue;
        std::sort(items.begin(), items.end(), isBehind);
        isChanged = true;
    }
    if (isChanged) {
        _sorted.clear();
        Flatten(_blocks[0]);
    }
    return _sorted;
}

}  // namespace Engine
