#pragma once

#include <vector>

#include "engine/graphics/SortingGroup.h"
#include "framework/Namespaces.h"

namespace Framework::Extensions {

/// Where a sorting group is drawn among all others: the ranks and depths of the groups around it, outermost first. Good
/// for as long as nothing moves.
class DrawnPlace {
public:
    explicit DrawnPlace(const SortingGroup& group);

    bool IsInFrontOf(const DrawnPlace& other) const;
    /// For two of which neither is in front: whether this one comes later in the tree, and so is drawn over the other.
    bool IsLaterThan(const DrawnPlace& other) const;

private:
    struct Level {
        int64_t rank;  // layer and order
        float z;
        explicit Level(const SortingGroup& group);
    };
    /// Above 0 when the first one is in front, below 0 when the second is.
    static int Compare(const Level& a, const Level& b);
    /// The way down to the object, by the numbers of the siblings.
    const std::vector<int>& GetTreePlace() const;

    const Transform* _transform;
    Level _own;
    std::vector<Level> _levels;
    mutable std::vector<int> _treePlace;
};

/// Whether the first group is drawn in front of the second one.
bool IsInFront(const SortingGroup* a, const SortingGroup* b);

}  // namespace Framework::Extensions
