#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <utility>
#include <vector>

#include "serializer/format/PrimeHelpers.h"

namespace FastSerializer {

/// Tells the keys of a dictionary apart. A dictionary can be given one of its own, such as for texts in any case.
template <class Key>
struct EqualityComparer {
    size_t GetHashCode(const Key& key) const { return std::hash<Key>()(key); }
    bool Equals(const Key& a, const Key& b) const { return a == b; }
};

/// What both dictionaries share: entries in the order of their arrival, chained by the bucket of their hash code.
/// Unlike `OpenTable` it can remove single keys and takes any key. The place of a removed entry is used again first.
template <class Key, class Value, class Comparer>
class ChainedDictionary {
public:
    int32_t GetCount() const { return _count - _freeCount; }

    /// False, and a default value, for a missing key.
    bool TryGetValue(const Key& key, Value& value) const {
        const int32_t entry = FindEntry(key);
        value = entry < 0 ? Value() : _entriesValue[Index(entry)];
        return entry >= 0;
    }
    bool ContainsKey(const Key& key) const { return FindEntry(key) >= 0; }
    bool ContainsValue(const Value& value) const {
        bool isThere = false;
        ForEachEntry([&](size_t entry) { isThere = isThere || _entriesValue[entry] == value; });
        return isThere;
    }

    bool Remove(const Key& key) {
        const int32_t found = FindEntry(key);
        if (found < 0) return false;
        int32_t* link = &GetBucket(_entriesHashCode[Index(found)]);
        while (*link != found) link = &_entriesNext[Index(*link)];
        *link = _entriesNext[Index(found)];
        _entriesHashCode[Index(found)] = -1;
        _entriesNext[Index(found)] = _freeList;
        _entriesKey[Index(found)] = {};
        _entriesValue[Index(found)] = {};
        _freeList = found;
        ++_freeCount;
        return true;
    }
    void Clear() {
        if (_count) Initialize(static_cast<int32_t>(_buckets.size()));
    }

    /// The pairs stand at the front of `res`, which has room for those that were removed as well. Answers their number.
    int32_t GetData(std::vector<std::pair<Key, Value>>& res) const {
        return CopyOut(res, [this](size_t entry) { return std::pair(_entriesKey[entry], _entriesValue[entry]); });
    }
    int32_t GetValues(std::vector<Value>& values) const {
        return CopyOut(values, [this](size_t entry) { return _entriesValue[entry]; });
    }

protected:
    explicit ChainedDictionary(int32_t capacity, Comparer comparer = {}) : _comparer(std::move(comparer)) {
        if (capacity < 0) throw std::out_of_range("Negative capacity for dictionary!");
        if (capacity > 0) Initialize(capacity);
    }

    /// The place of the key's value; `isNew` where it was made just now.
    Value& Place(const Key& key, bool& isNew) {
        CheckKey(key, "null key");
        const int32_t found = FindEntry(key);
        isNew = found < 0;
        if (!isNew) return _entriesValue[Index(found)];
        if (_buckets.empty()) Initialize(0);
        int32_t entry = _freeList;
        if (_freeCount > 0) {
            _freeList = _entriesNext[Index(entry)];
            --_freeCount;
        } else {
            if (Index(_count) == _buckets.size()) Resize(PrimeHelpers::ExpandPrime(_count));
            entry = _count++;
        }
        _entriesHashCode[Index(entry)] = GetHashCode(key);
        _entriesKey[Index(entry)] = key;
        Link(entry);
        return _entriesValue[Index(entry)];
    }
    int32_t GetCapacity() const { return static_cast<int32_t>(_buckets.size()); }
    void Initialize(int32_t capacity) {
        _count = _freeCount = 0;
        _freeList = -1;
        for (auto* numbers : {&_buckets, &_entriesHashCode, &_entriesNext}) numbers->clear();
        _entriesKey.clear();
        _entriesValue.clear();
        Resize(PrimeHelpers::GetPrime(capacity));
    }
    void Resize(int32_t size) {
        _buckets.assign(Index(size), -1);
        _entriesHashCode.resize(Index(size), -1);
        _entriesNext.resize(Index(size), -1);
        _entriesKey.resize(Index(size));
        _entriesValue.resize(Index(size));
        for (int32_t entry = 0; entry < _count; ++entry)
            if (_entriesHashCode[Index(entry)] >= 0) Link(entry);
    }
    template <class Copied, class Read>
    int32_t CopyOut(std::vector<Copied>& result, const Read& read) const {
        result.assign(Index(_count), {});
        int32_t copied = 0;
        ForEachEntry([&](size_t entry) { result[Index(copied++)] = read(entry); });
        return copied;
    }

    std::vector<Key> _entriesKey;

private:
    static size_t Index(int32_t entry) { return static_cast<size_t>(entry); }
    /// A key that can be none must not be.
    static void CheckKey(const Key& key, const char* error) {
        if constexpr (requires { key == nullptr; })
            if (key == nullptr) throw std::invalid_argument(error);
    }
    int32_t GetHashCode(const Key& key) const {
        return static_cast<int32_t>(static_cast<uint32_t>(_comparer.GetHashCode(key)) & 0x7FFFFFFF);
    }
    int32_t& GetBucket(int32_t hashCode) { return _buckets[Index(hashCode) % _buckets.size()]; }
    void Link(int32_t entry) {
        int32_t& bucket = GetBucket(_entriesHashCode[Index(entry)]);
        _entriesNext[Index(entry)] = std::exchange(bucket, entry);
    }
    int32_t FindEntry(const Key& key) const {
        CheckKey(key, "Null key");
        if (_buckets.empty()) return -1;
        const int32_t hashCode = GetHashCode(key);
        int32_t entry = _buckets[Index(hashCode) % _buckets.size()];
        while (entry >= 0 &&
               (_entriesHashCode[Index(entry)] != hashCode || !_comparer.Equals(_entriesKey[Index(entry)], key)))
            entry = _entriesNext[Index(entry)];
        return entry;
    }
    template <class Visit>
    void ForEachEntry(const Visit& visit) const {
        for (int32_t entry = 0; entry < _count; ++entry)
            if (_entriesHashCode[Index(entry)] >= 0) visit(Index(entry));
    }

    std::vector<int32_t> _buckets;          // the first entry of each chain, or -1
    std::vector<int32_t> _entriesHashCode;  // -1 for a removed entry
    std::vector<int32_t> _entriesNext;      // in its chain, or among the removed ones
    std::vector<Value> _entriesValue;
    int32_t _count = 0;  // entries ever used, removed ones among them
    int32_t _freeList = -1, _freeCount = 0;
    Comparer _comparer;
};

/// A dictionary for any kind of key.
template <class Key, class Value, class Comparer = EqualityComparer<Key>>
class StrippedDictionary : public ChainedDictionary<Key, Value, Comparer> {
public:
    explicit StrippedDictionary(int32_t capacity = 0, Comparer comparer = {})
        : ChainedDictionary<Key, Value, Comparer>(capacity, std::move(comparer)) {}
    explicit StrippedDictionary(Comparer comparer) : StrippedDictionary(0, std::move(comparer)) {}

    /// An error for a key that is there already.
    void Add(const Key& key, Value value) {
        bool isNew = false;
        Value& place = this->Place(key, isNew);
        if (!isNew) throw std::invalid_argument("Argument_AddingDuplicate");
        place = std::move(value);
    }
    /// Whatever was there.
    void Set(const Key& key, Value value) {
        bool isNew = false;
        this->Place(key, isNew) = std::move(value);
    }
    /// The value, or a default one for a missing key.
    Value operator[](const Key& key) const {
        Value value;
        this->TryGetValue(key, value);
        return value;
    }
    int32_t GetKeys(std::vector<Key>& keys) const {
        return this->CopyOut(keys, [this](size_t entry) { return this->_entriesKey[entry]; });
    }
};

/// A dictionary for unsigned numbers, 0 among them.
template <class Value>
class UIntDictionary : public ChainedDictionary<uint32_t, Value, EqualityComparer<uint32_t>> {
public:
    explicit UIntDictionary(int32_t capacity)
        : ChainedDictionary<uint32_t, Value, EqualityComparer<uint32_t>>(capacity) {}

    /// Replaces the value of a key that is there already.
    void Insert(uint32_t key, Value value) {
        bool isNew = false;
        this->Place(key, isNew) = std::move(value);
    }
    /// Makes room for this many more keys.
    void ReserveMore(int32_t toReserve) {
        const int64_t needed = int64_t(toReserve) + this->GetCount();
        if (!this->GetCapacity())
            this->Initialize(toReserve);
        else if (this->GetCapacity() < needed)
            this->Resize(needed > PrimeHelpers::MaxPrimeArrayLength
                             ? PrimeHelpers::MaxPrimeArrayLength
                             : PrimeHelpers::GetPrime(static_cast<int32_t>(needed)));
    }
};

}  // namespace FastSerializer
