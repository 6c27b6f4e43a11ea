#pragma once

#include <vector>

#include "engine/core/GameObject.h"

namespace Engine {

class Renderer;
class SortingGroup;

/// Everything that is switched on and can be seen, from back to front.
///
/// By layer; then the higher order is in front, then the smaller world z, then what holds more groups in each other,
/// then what comes later in the tree. A sorting group takes its place among its neighbours as one thing.
///
/// The list is kept between frames: a quiet frame only finds out that nothing has changed.
class DrawOrder {
public:
    struct Entry {
        Renderer* renderer;
        const Transform* transform;
    };
    const std::vector<Entry>& Get();
    /// A renderer or a sorting group was switched on or off.
    void Forget() { _isComplete = false; }

private:
    struct Item {
        int64_t rank;  // layer, then order
        float z;
        int nesting;  // how many groups lie in each other here
        int place;    // in the tree
        Renderer* renderer;
        SortingGroup* group;
        const Transform* transform;
        size_t block;  // what the group holds

        bool IsBehind(const Item& other) const;
        /// Reads layer, order and depth again. True where they have changed.
        bool Refresh();
    };
    struct Block {
        std::vector<Item> items;
    };

    void Collect();
    /// Answers how many groups it found in each other.
    int CollectFrom(Transform& transform, size_t block);
    void Flatten(const Block& block);

    std::vector<Block> _blocks;  // the first one is the world
    size_t _blockCount = 0;
    int _lastPlace = 0;
    std::vector<Entry> _sorted;
    bool _isComplete = false;
    uint32_t _treeVersion = 0;
};

}  // namespace Engine
