#pragma once

#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <vector>

#include "serializer/format/PrimeHelpers.h"

namespace FastSerializer {

/// How a table sizes itself and what it does with a key that is there already.
enum class TableStyle {
    Doubling,  // sizes as asked for, then doubled; the first value of a key stays
    Prime,     // prime sizes; a later value replaces the earlier one, and the key 0 is an error
};

/// A hash table for the serializer's hot look-ups: whole numbers as keys, 0 marking an empty slot, keys and values in
/// flat arrays, linear probing. It grows when three quarters of its slots are taken. `Value` is void for a set.
template <class Key, class Value, TableStyle Style>
class OpenTable {
    using Stored = std::conditional_t<std::is_void_v<Value>, char, Value>;

public:
    explicit OpenTable(int32_t capacity = 512) {
        if (capacity < 1) throw std::out_of_range("Negative capacity or 0 for dictionary!");
        // With fewer than two slots a probe for a missing key would never end.
        Allocate(Style == TableStyle::Prime ? PrimeHelpers::ExpandPrime(capacity) : std::max(capacity, 2));
    }

    int32_t GetCount() const { return _count; }
    int32_t GetCapacity() const { return static_cast<int32_t>(_keys.size()); }

    /// True when the key is new.
    bool Insert(Key key, Stored value = {}) {
        CheckKey(key);
        const size_t slot = FindSlot(key);
        const bool isNew = _keys[slot] == 0;
        if (isNew || Style == TableStyle::Prime) _values[slot] = std::move(value);
        if (!isNew) return false;
        _keys[slot] = key;
        if (++_count == _rehash) Grow();
        return true;
    }
    bool Add(Key key, Stored value) { return Insert(key, std::move(value)); }
    /// Stores the value under a new key; for one that is there, hands out its value instead.
    bool TrySetOrGet(Key key, Stored& value) {
        CheckKey(key);
        if (const Stored* found = Find(key)) {
            value = *found;
            return false;
        }
        return Insert(key, value);
    }
    /// Stores the value, whatever was there. True when the key is new.
    bool Set(Key key, Stored value) {
        if (Stored* found = Find(key)) {
            *found = std::move(value);
            return false;
        }
        return Insert(key, std::move(value));
    }

    Stored* Find(Key key) {
        if (!_count || !key) return nullptr;
        const size_t slot = FindSlot(key);
        return _keys[slot] ? &_values[slot] : nullptr;
    }
    const Stored* Find(Key key) const { return const_cast<OpenTable*>(this)->Find(key); }
    bool TryGetValue(Key key, Stored& value) const {
        CheckKey(key);
        const Stored* found = Find(key);
        value = found ? *found : Stored();
        return found != nullptr;
    }
    bool Contains(Key key) const { return Find(key) != nullptr; }
    bool ContainsKey(Key key) const { return Contains(key); }

    /// Calls `visit(key, value)` in the order of the slots; one that answers a bool ends the walk with true.
    template <class Visit>
    void Foreach(const Visit& visit) {
        for (size_t slot = 0; slot < _keys.size(); ++slot) {
            if (!_keys[slot]) continue;
            if constexpr (std::is_same_v<decltype(visit(_keys[slot], _values[slot])), bool>) {
                if (visit(_keys[slot], _values[slot])) return;
            } else {
                visit(_keys[slot], _values[slot]);
            }
        }
    }

    /// Removes every entry for which `shouldRemove(key, value)` holds, and answers their number.
    template <class Test>
    int32_t RemoveItems(const Test& shouldRemove) {
        const int32_t before = _count;
        std::vector<Key> keys = _keys;
        std::vector<Stored> values = std::move(_values);
        Allocate(GetCapacity());
        for (size_t slot = 0; slot < keys.size(); ++slot)
            if (keys[slot] && !shouldRemove(keys[slot], values[slot])) Insert(keys[slot], std::move(values[slot]));
        return before - _count;
    }
    void Clear() { Allocate(GetCapacity()); }

private:
    static void CheckKey(Key key) {
        if (Style == TableStyle::Prime && key == 0) throw std::out_of_range("key");
    }
    size_t FindSlot(Key key) const {
        uint32_t hash = static_cast<uint32_t>(key);
        if constexpr (sizeof(Key) == 8) hash ^= static_cast<uint32_t>(static_cast<uint64_t>(key) >> 32);
        // Keys are mostly numbers in a row, with gaps: unmixed, they pile up in long runs.
        hash = (hash ^ (hash >> 16)) * 0x7FEB352D;
        size_t slot = (hash ^ (hash >> 15)) % static_cast<uint32_t>(_keys.size());
        while (_keys[slot] != 0 && _keys[slot] != key)
            if (++slot == _keys.size()) slot = 0;
        return slot;
    }
    void Allocate(int32_t slots) {
        _keys.assign(static_cast<size_t>(slots), 0);
        _values = std::vector<Stored>(static_cast<size_t>(slots));
        _count = 0;
        _rehash = static_cast<int32_t>(static_cast<float>(slots) * 0.75f);
    }
    void Grow() {
        const std::vector<Key> keys = std::move(_keys);
        std::vector<Stored> values = std::move(_values);
        const auto slots = static_cast<int32_t>(keys.size());
        Allocate(Style == TableStyle::Prime ? PrimeHelpers::ExpandPrime(slots) : 2 * slots);
        for (size_t slot = 0; slot < keys.size(); ++slot)
            if (keys[slot]) Insert(keys[slot], std::move(values[slot]));
    }

    std::vector<Key> _keys;
    std::vector<Stored> _values;
    int32_t _count = 0;
    int32_t _rehash = 0;
};

using NonZeroIntSet = OpenTable<int32_t, void, TableStyle::Doubling>;
using NonZeroLongSet = OpenTable<int64_t, void, TableStyle::Doubling>;
using NonZeroIntLongMap = OpenTable<int32_t, int64_t, TableStyle::Doubling>;
using NonZeroLongLongMap = OpenTable<int64_t, int64_t, TableStyle::Doubling>;
template <class T>
using NonZeroIntMap = OpenTable<int32_t, T, TableStyle::Doubling>;
template <class T>
using NonZeroLongMap = OpenTable<int64_t, T, TableStyle::Doubling>;
template <class T>
using IntDictionary = OpenTable<int32_t, T, TableStyle::Prime>;
using NativeIntIntDictionary = IntDictionary<int32_t>;

}  // namespace FastSerializer
