#pragma once

#include <mutex>
#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Engine {

/// A table that several threads share. Each call is one step that no other thread can come between.
template <class Key, class Value>
class ConcurrentMap {
public:
    /// False, and no change, where the key is taken.
    bool AddIfAbsent(const Key& key, Value value) {
        std::lock_guard guard(_lock);
        return _entries.try_emplace(key, std::move(value)).second;
    }
    void Set(const Key& key, Value value) {
        std::lock_guard guard(_lock);
        _entries.insert_or_assign(key, std::move(value));
    }
    std::optional<Value> Find(const Key& key) const {
        std::lock_guard guard(_lock);
        const auto found = _entries.find(key);
        return found == _entries.end() ? std::nullopt : std::optional<Value>(found->second);
    }
    /// Answers what was removed, or none.
    std::optional<Value> Remove(const Key& key) {
        std::lock_guard guard(_lock);
        auto node = _entries.extract(key);
        return node ? std::optional<Value>(std::move(node.mapped())) : std::nullopt;
    }
    bool Contains(const Key& key) const {
        std::lock_guard guard(_lock);
        return _entries.contains(key);
    }
    size_t GetCount() const {
        std::lock_guard guard(_lock);
        return _entries.size();
    }
    void Clear() {
        std::lock_guard guard(_lock);
        _entries.clear();
    }
    /// A copy of all entries as they stand now, in no certain order.
    std::vector<std::pair<Key, Value>> GetSnapshot() const {
        std::lock_guard guard(_lock);
        return {_entries.begin(), _entries.end()};
    }

private:
    mutable std::mutex _lock;
    std::unordered_map<Key, Value> _entries;
};

}  // namespace Engine
