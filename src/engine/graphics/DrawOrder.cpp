#include "engine/graphics/DrawOrder.h"

#include "engine/core/World.h"
#include "engine/graphics/Pose.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SortingGroup.h"

namespace Engine {

namespace {

/// A lost object must not upset the order of all others.
float DepthOf(const Sortable& thing) {
    const float z = thing.GetTransform().GetMatrix().origin.z;
    return std::isnan(z) ? 0 : z;
}

}  // namespace

bool DrawOrder::Item::IsBehind(const Item& other) const {
    if (rank != other.rank) return rank < other.rank;
    if (depth != other.depth) return depth > other.depth;
    if (nesting != other.nesting) return nesting < other.nesting;
    return place < other.place;
}

void DrawOrder::Leave(Sortable& thing) {
    Forget();
    if (std::exchange(thing._isNoted, false)) std::erase(_noted, &thing);
    if (auto* renderer = Cast<Renderer>(&thing)) renderer->_isEntryOld = true;
}

void DrawOrder::Describe(Entry& entry) {
    Renderer& renderer = *entry.renderer;
    if (std::exchange(renderer._assetChanges, VisualAsset::GetChangeCount()) != VisualAsset::GetChangeCount()) {
        renderer._boundsVersion = 0;
        renderer._hasNewLooks = true;
    }
    entry.bounds = renderer.GetBounds();
    entry.layerBit = 1u << renderer.GetGameObject().GetLayer();
    entry.wasVisible = renderer._isVisible;
    const Renderer::ReadyQuads ready = renderer.GetReadyQuads();
    const std::vector<Shader::Pass>& passes = renderer.GetPasses();
    entry.isReady = !ready.vertices.empty() && passes.size() == 1;
    entry.pass = entry.isReady ? passes[0] : Shader::Pass();
    entry.texture = ready.texture;
    entry.vertices = ready.vertices;
    renderer._isEntryOld = false;
}

int DrawOrder::CollectFrom(Transform& transform, size_t block, const Pose* pose) {
    GameObject& object = transform.GetGameObject();
    if (!object.IsActiveInHierarchy()) return 0;
    const int place = ++_lastPlace;
    const size_t outer = block;
    size_t groupItem = 0;
    const auto& components = object.GetComponents();
    for (size_t i = 1; i < components.size(); ++i) {
        auto* own = Cast<Pose>(components[i]);
        if (!own || !own->IsActiveAndEnabled()) continue;
        own->_outer = own->FollowsOthers() ? pose : nullptr;
        pose = own;
    }
    for (size_t i = 1; i < components.size() && block == outer; ++i) {
        auto* group = Cast<SortingGroup>(components[i]);
        if (!group || !group->IsActiveAndEnabled()) continue;
        block = _blockCount++;
        if (block == _blocks.size()) _blocks.emplace_back();
        _blocks[block].items.clear();
        groupItem = _blocks[outer].items.size();
        _blocks[outer].items.push_back({0, 0, 1, place, group, block, nullptr});
    }
    for (size_t i = 1; i < components.size(); ++i) {
        auto* renderer = Cast<Renderer>(components[i]);
        if (renderer && renderer->IsActiveAndEnabled())
            _blocks[block].items.push_back({0, 0, 0, place, renderer, 0, pose});
    }
    int nesting = 0;
    for (Transform* child : transform.GetChildren()) nesting = std::max(nesting, CollectFrom(*child, block, pose));
    if (block == outer) return nesting;
    return _blocks[outer].items[groupItem].nesting = nesting + 1;
}

void DrawOrder::Collect() {
    if (_blocks.empty()) _blocks.emplace_back();
    _blocks[0].items.clear();
    _blockCount = 1;
    _lastPlace = 0;
    for (Scene scene : World::Get().scenes.GetLoaded())
        for (GameObject* root : scene.GetRoots()) CollectFrom(root->GetTransform(), 0, nullptr);
}

void DrawOrder::Sort() {
    auto isBehind = [](const Item& a, const Item& b) { return a.IsBehind(b); };
    for (size_t i = 0; i < _blockCount; ++i) {
        auto& items = _blocks[i].items;
        for (Item& item : items) {
            item.rank = item.thing->_sortedRank = item.thing->_rank;
            item.depth = item.thing->_sortedDepth = DepthOf(*item.thing);
        }
        if (!std::is_sorted(items.begin(), items.end(), isBehind)) std::sort(items.begin(), items.end(), isBehind);
    }
    std::swap(_entries, _before);
    _entries.clear();
    Flatten(_blocks[0]);
}

void DrawOrder::Flatten(const Block& block) {
    for (const Item& item : block.items) {
        if (item.block) {
            Flatten(_blocks[item.block]);
            continue;
        }
        auto& renderer = static_cast<Renderer&>(*item.thing);
        const bool isKnown = renderer._entry < _before.size() && _before[renderer._entry].renderer == &renderer;
        _entries.push_back(isKnown ? _before[renderer._entry] : Entry{&renderer});
        if (!isKnown || renderer._isEntryOld) Describe(_entries.back());
        _entries.back().pose = renderer.FollowsPoses() ? item.pose : nullptr;
        renderer._entry = _entries.size() - 1;
    }
}

std::vector<DrawOrder::Entry>& DrawOrder::Get() {
    bool isSorted = _isComplete && _treeVersion == Transform::GetTreeVersion();
    if (!isSorted) Collect();
    _isComplete = true;
    _treeVersion = Transform::GetTreeVersion();

    if (std::exchange(_assetChanges, VisualAsset::GetChangeCount()) != VisualAsset::GetChangeCount())
        for (size_t i = 0; i < _blockCount; ++i)
            for (const Item& item : _blocks[i].items)
                if (!item.block) item.thing->NoteChange();

    // Renderers may note further changes while they are asked: those wait for the next time.
    constexpr size_t kAhead = 8;
    const size_t count = _noted.size();
    for (size_t i = 0; i < count; ++i) {
        Sortable* thing = _noted[i];
        // Many that move at once lie far apart in memory.
        if (i + kAhead < count) __builtin_prefetch(&_noted[i + kAhead]->GetTransform(), 1);
        thing->_isNoted = false;
        auto* renderer = Cast<Renderer>(thing);
        if (renderer) renderer->_isEntryOld = true;
        isSorted = isSorted && thing->_rank == thing->_sortedRank && DepthOf(*thing) == thing->_sortedDepth;
        if (isSorted && renderer) Describe(_entries[renderer->_entry]);
    }
    _noted.erase(_noted.begin(), _noted.begin() + count);
    if (!isSorted) Sort();
    return _entries;
}

}  // namespace Engine
