/*
 * Decides which of two sorting groups is drawn in front. Building a DrawnPlace walks up the
 * parents once and records the active groups on the way; IsInFrontOf settles nesting first and
 * then compares those levels from the outside in. The place in the tree is worked out on first use
 * and kept, to break ties in IsLaterThan.
 */
#include "framework/extensions/SortingGroupExtensions.h"

namespace Framework::Extensions {

DrawnPlace::Level::Level(const SortingGroup& group)
    : rank(SortingLayers::GetRank(group.GetSortingLayerId(), group.GetSortingOrder())),
      z(group.GetTransform().GetPosition().z) {}

int DrawnPlace::Compare(const Level& a, const Level& b) {
    if (a.rank != b.rank) return a.rank > b.rank ? 1 : -1;
    // At equal rank the smaller z wins: z -1 against z 2 gives 1, so the first is in front.
    if (a.z != b.z) return a.z < b.z ? 1 : -1;
    return 0;
}

DrawnPlace::DrawnPlace(const SortingGroup& group) : _transform(&group.GetTransform()), _own(group) {
    for (const Transform* place = _transform; place; place = place->GetParent()) {
        const auto* around = place->GetGameObject().GetComponent<SortingGroup>();
        if (around && around->IsActiveAndEnabled()) _levels.emplace_back(*around);
    }
    std::reverse(_levels.begin(), _levels.end());
}

bool DrawnPlace::IsInFrontOf(const DrawnPlace& other) const {
    if (other._transform->IsBelow(*_transform)) return false;
    if (_transform->IsBelow(*other._transform)) return true;
    const size_t common = std::min(_levels.size(), other._levels.size());
    for (size_t i = 0; i < common; ++i)
        if (const int order = Compare(_levels[i], other._levels[i])) return order > 0;
    // What lies in more groups is in front of what lies in fewer, if all else is equal.
    if (_levels.size() > common) return Compare(_levels[common], other._own) >= 0;
    // Mirrors the case above, where a tie counts as in front. Here it must not, or both would
    // claim to be in front of each other.
    if (other._levels.size() > common) return Compare(_own, other._levels[common]) > 0;
    return Compare(_own, other._own) > 0;
}

const std::vector<int>& DrawnPlace::GetTreePlace() const {
    if (_treePlace.empty()) {
        for (const Transform* place = _transform; place; place = place->GetParent())
            _treePlace.push_back(place->GetSiblingIndex());
        std::reverse(_treePlace.begin(), _treePlace.end());
    }
    return _treePlace;
}

// Vectors compare entry by entry: {0, 2} is later than {0, 1, 5}, and {0, 1, 5} is later than its
// parent {0, 1}.
bool DrawnPlace::IsLaterThan(const DrawnPlace& other) const { return GetTreePlace() > other.GetTreePlace(); }

bool IsInFront(const SortingGroup* a, const SortingGroup* b) {
    return a && b && DrawnPlace(*a).IsInFrontOf(DrawnPlace(*b));
}

}  // namespace Framework::Extensions
