#pragma once

#include <span>
#include <vector>

#include "engine/core/GameObject.h"
#include "engine/graphics/Material.h"
#include "engine/math/Rect.h"

namespace Engine {

class Pose;
class Renderer;
class Sortable;

/// Everything that is switched on and can be seen, from back to front.
///
/// By layer; then the higher order is in front, then the smaller world z, then what holds more groups in each other,
/// then what comes later in the tree. A sorting group takes its place among its neighbours as one thing.
///
/// The list is kept between frames. Things tell when they change, so a quiet frame costs nothing.
class DrawOrder {
public:
    struct Entry {
        Renderer* renderer;
        Bounds bounds;
        uint32_t layerBit;
        bool isSeen;      // by a camera of this frame
        bool wasVisible;  // in the last frame
        /// Whether the quads below are all that there is to draw; else the renderer is asked.
        bool isReady;
        Shader::Pass pass;
        Texture* texture;
        std::span<const QuadVertex> vertices;
        const Pose* pose;  // that bends it, or none
    };
    std::vector<Entry>& Get();

    /// Has moved, or has another order or size.
    void Note(Sortable& thing) { _noted.push_back(&thing); }
    void Leave(Sortable& thing);
    /// Something new can be seen, or is grouped in another way.
    void Forget() { _isComplete = false; }

private:
    struct Item {
        int64_t rank;
        float depth;
        int nesting;  // how many groups lie in each other here
        int place;    // in the tree
        Sortable* thing;
        size_t block;  // what a group holds; 0 for a renderer
        const Pose* pose;

        bool IsBehind(const Item& other) const;
    };
    struct Block {
        std::vector<Item> items;
    };

    void Collect();
    /// Answers how many groups it found in each other.
    int CollectFrom(Transform& transform, size_t block, const Pose* pose);
    void Sort();
    void Flatten(const Block& block);
    static void Describe(Entry& entry);

    std::vector<Block> _blocks;  // the first one is the world
    size_t _blockCount = 0;
    int _lastPlace = 0;
    std::vector<Entry> _entries, _before;
    std::vector<Sortable*> _noted;
    bool _isComplete = false;
    uint32_t _treeVersion = 0, _assetChanges = 0;
};

}  // namespace Engine
