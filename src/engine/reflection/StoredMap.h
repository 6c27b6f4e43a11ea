#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace Engine {

/// A small table that records can store, in the order in which its keys came. Files hold it as two lists side by side.
template <class Key, class Value>
class StoredMap {
public:
    std::vector<Key> m_keys;
    std::vector<Value> m_values;

    size_t GetCount() const { return m_keys.size(); }
    bool Contains(const Key& key) const { return Find(key) != nullptr; }
    /// None where the key is missing.
    const Value* Find(const Key& key) const {
        const auto found = std::find(m_keys.begin(), m_keys.end(), key);
        return found == m_keys.end() ? nullptr : &m_values[found - m_keys.begin()];
    }
    /// Makes a missing entry.
    Value& operator[](const Key& key) {
        if (const Value* value = Find(key)) return const_cast<Value&>(*value);
        m_keys.push_back(key);
        return m_values.emplace_back();
    }
    bool Remove(const Key& key) {
        const auto found = std::find(m_keys.begin(), m_keys.end(), key);
        if (found == m_keys.end()) return false;
        m_values.erase(m_values.begin() + (found - m_keys.begin()));
        m_keys.erase(found);
        return true;
    }
    void Clear() {
        m_keys.clear();
        m_values.clear();
    }

    /// A damaged file may hold one list longer than the other: keys without a value go, and so do values without one.
    void OnAfterDeserialize() {
        const size_t count = std::min(m_keys.size(), m_values.size());
        m_keys.resize(count);
        m_values.resize(count);
    }
};

}  // namespace Engine
