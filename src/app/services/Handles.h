#pragma once

#include <utility>
#include <vector>

#include "engine/core/DataAsset.h"
#include "framework/core/RefCounter.h"

namespace Services {

using Framework::Utility::RefCounter;

/// A counter that scene objects and systems share by naming the same asset.
class ScriptableHandle final : public DataAsset {
public:
    RefCounter& GetCounter() { return _counter; }
    [[nodiscard]] RefCounter::Handle GetHandle() { return _counter.GetHandle(); }

private:
    RefCounter _counter;
};

/// Handles that end together, in the order in which they came.
class HandleList {
public:
    explicit HandleList(size_t capacity = 0) { _handles.reserve(capacity); }
    void Add(RefCounter::Handle handle) { _handles.push_back(std::move(handle)); }
    void DisposeHandles() {
        for (RefCounter::Handle& handle : std::exchange(_handles, {})) handle.Dispose();
    }

private:
    std::vector<RefCounter::Handle> _handles;
};

/// The same with a value beside each, by which it can be found.
template <class T>
class ValueHandleList {
public:
    explicit ValueHandleList(size_t capacity = 0) { _entries.reserve(capacity); }
    void Add(RefCounter::Handle handle, T value) { _entries.emplace_back(std::move(handle), std::move(value)); }
    /// All with this value.
    void Dispose(const T& value) {
        std::vector<RefCounter::Handle> removed;
        for (size_t i = _entries.size(); i-- > 0;) {
            if (!(_entries[i].second == value)) continue;
            removed.push_back(std::move(_entries[i].first));
            _entries.erase(_entries.begin() + static_cast<ptrdiff_t>(i));
        }
        for (RefCounter::Handle& handle : removed) handle.Dispose();
    }
    void DisposeHandles() {
        for (auto& entry : std::exchange(_entries, {})) entry.first.Dispose();
    }

private:
    std::vector<std::pair<RefCounter::Handle, T>> _entries;
};

}  // namespace Services
