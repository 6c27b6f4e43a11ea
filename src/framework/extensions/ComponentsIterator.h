#pragma once

#include <utility>
#include <vector>

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::Extensions {

/// The components of a class that a search has found. It borrows its memory from a common store, so searching again and
/// again costs no allocation. What it holds is good until something is destroyed.
template <class T>
class ComponentsIterator {
public:
    ComponentsIterator() {
        if (_pool.empty()) return;
        _found = std::move(_pool.back());
        _pool.pop_back();
    }
    explicit ComponentsIterator(const GameObject& object, Include include = Include::Inactive) : ComponentsIterator() {
        Insert(object, include);
    }
    ComponentsIterator(ComponentsIterator&& other) noexcept : _found(std::exchange(other._found, {})) {}
    ComponentsIterator& operator=(ComponentsIterator&& other) noexcept {
        std::swap(_found, other._found);
        return *this;
    }
    ~ComponentsIterator() {
        if (!_found.capacity()) return;
        _found.clear();
        _pool.push_back(std::move(_found));
    }

    /// Those on the object and below it, in place of what was found before.
    void Search(const GameObject& object, Include include = Include::Inactive) {
        _found.clear();
        Insert(object, include);
    }
    /// Adds them to what was found before.
    void Insert(const GameObject& object, Include include = Include::Inactive) {
        object.GetComponentsInChildren(_found, include);
    }

    int GetCount() const { return static_cast<int>(_found.size()); }
    T* operator[](int index) const { return _found[index]; }
    auto begin() const { return _found.begin(); }
    auto end() const { return _found.end(); }

private:
    static inline std::vector<std::vector<T*>> _pool;
    std::vector<T*> _found;
};

}  // namespace Framework::Extensions
