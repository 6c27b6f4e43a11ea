#pragma once

#include <algorithm>
#include <concepts>
#include <stdexcept>
#include <vector>

#include "engine/core/World.h"
#include "framework/Namespaces.h"

namespace Framework::Extensions {

// Removing without moving the rest: the last item takes the place of the removed one. It is an error where there is
// nothing to remove.

template <class T>
void RemoveBySwap(std::vector<T>& list, size_t index) {
    if (index >= list.size()) throw std::out_of_range("RemoveBySwap: there is no such item");
    if (index + 1 < list.size()) list[index] = std::move(list.back());
    list.pop_back();
}
/// The first one that is chosen.
template <class T, std::predicate<const T&> Test>
void RemoveBySwap(std::vector<T>& list, const Test& predicate) {
    RemoveBySwap(list, static_cast<size_t>(std::find_if(list.begin(), list.end(), predicate) - list.begin()));
}

/// Puts the items into an order of chance.
template <class T>
void Shuffle(std::vector<T>& list, Random& random) {
    for (int n = static_cast<int>(list.size()); n > 1; --n) std::swap(list[random.Integer(0, n)], list[n - 1]);
}
template <class T>
void Shuffle(std::vector<T>& list) {
    Shuffle(list, World::Get().random);
}
/// The same order for the same seed.
template <class T>
void Shuffle(std::vector<T>& list, int seed) {
    Random random(static_cast<uint64_t>(seed));
    Shuffle(list, random);
}

/// The items that are equal to one in a list sorted by `isLess`.
template <class T, class Less>
std::vector<T> BinarySearchRange(const std::vector<T>& list, const T& element, const Less& isLess) {
    const auto [begin, end] = std::equal_range(list.begin(), list.end(), element, isLess);
    return std::vector<T>(begin, end);
}

/// Removes the items that are equal to one in a list sorted by `isLess`: those that `shouldRemove` accepts, or only the
/// first of them.
enum class Remove { All, First };
template <class T, class Less, class Test>
void BinarySearchRemove(std::vector<T>& list, const T& element, const Less& isLess, const Test& shouldRemove,
                        Remove which = Remove::All) {
    const auto [begin, end] = std::equal_range(list.begin(), list.end(), element, isLess);
    if (which == Remove::All)
        list.erase(std::remove_if(begin, end, shouldRemove), end);
    else if (const auto found = std::find_if(begin, end, shouldRemove); found != end)
        list.erase(found);
}

}  // namespace Framework::Extensions
