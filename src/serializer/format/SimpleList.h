#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <tuple>
#include <vector>

namespace FastSerializer {

/// A growing sequence whose backing array is handed out whole: callers read its first `GetCount()` slots. The slots
/// behind them hold default values.
///
/// `SimpleList<First, Second>` keeps pairs, each half in an array of its own.
template <class First, class... Second>
class SimpleList {
    static_assert(sizeof...(Second) < 2);
    static constexpr bool kIsPair = sizeof...(Second) == 1;

public:
    static constexpr uint32_t Multiply = 2;

    explicit SimpleList(uint32_t capacity = 0) : _capacity(capacity ? capacity : kIsPair ? 64 : 32) {
        ExpandToCapacity();
    }

    uint32_t GetCount() const { return _count; }
    uint32_t GetCapacity() const { return _capacity; }

    void Add(First first, Second... second) {
        if (_count == _capacity) ExpandCapacity(Multiply * _capacity);
        SetAtIndex(_count, std::move(first), std::move(second)...);
        ++_count;
    }
    /// Of a list of pairs, these are the first halves of new ones.
    void AddArray(const std::vector<First>& array) {
        Reserve(array.size());
        std::copy(array.begin(), array.end(), std::get<0>(_buffers).begin() + _count);
        _count += static_cast<uint32_t>(array.size());
    }
    /// Only the first elements: at least one, at most all.
    void AddArray(const std::vector<First>& array, size_t length) {
        if (length == 0 || length > array.size()) throw std::out_of_range("length");
        AddArray(std::vector<First>(array.begin(), array.begin() + static_cast<ptrdiff_t>(length)));
    }
    void AddList(const SimpleList& other) {
        const uint32_t added = other._count;  // the other may be this one
        Reserve(added);
        ForEachBuffer([&]<size_t Index>() {
            const auto& from = std::get<Index>(other._buffers);
            std::copy_n(from.begin(), added, std::get<Index>(_buffers).begin() + _count);
        });
        _count += added;
    }

    void ExpandCapacity(uint32_t capacity) {
        if (_capacity >= capacity) return;
        _capacity = capacity;
        ExpandToCapacity();
    }
    /// Every slot is as new; the backing array keeps its size.
    void Clear() {
        _count = 0;
        ExpandToCapacity();
    }

    // Slots may be reached up to the capacity, whatever the count; beyond it is an error.

    const First& GetAtIndex(size_t index) const { return std::get<0>(_buffers).at(index); }
    const First& GetFirstAtIndex(size_t index) const { return GetAtIndex(index); }
    const auto& GetSecondAtIndex(size_t index) const { return std::get<1>(_buffers).at(index); }
    /// The count stays as it is.
    void SetAtIndex(size_t index, First first, Second... second) {
        SetFirstAtIndex(index, std::move(first));
        (SetSecondAtIndex(index, std::move(second)), ...);
    }
    void SetFirstAtIndex(size_t index, First first) { std::get<0>(_buffers).at(index) = std::move(first); }
    template <class Value>
    void SetSecondAtIndex(size_t index, Value second) {
        std::get<1>(_buffers).at(index) = std::move(second);
    }
    void RemoveAt(size_t index) {
        if (index >= _count) throw std::out_of_range("index");
        --_count;
        ForEachBuffer([&]<size_t Index>() {
            auto& buffer = std::get<Index>(_buffers);
            const auto place = buffer.begin() + static_cast<ptrdiff_t>(index);
            std::move(place + 1, buffer.begin() + _count + 1, place);
            buffer[_count] = {};
        });
    }

    const std::vector<First>& GetBuffer() const { return std::get<0>(_buffers); }
    const auto& GetSecondBuffer() const { return std::get<1>(_buffers); }

private:
    template <class Visit>
    static void ForEachBuffer(const Visit& visit) {
        visit.template operator()<0>();
        if constexpr (kIsPair) visit.template operator()<1>();
    }
    /// Also grows a list that will be exactly full.
    void Reserve(size_t added) {
        const auto needed = static_cast<uint32_t>(_count + added);
        if (needed >= _capacity) ExpandCapacity(std::max(Multiply * _capacity, needed));
    }
    void ExpandToCapacity() {
        ForEachBuffer([&]<size_t Index>() {
            auto& buffer = std::get<Index>(_buffers);
            buffer.resize(_count);
            buffer.resize(_capacity);
        });
    }

    std::tuple<std::vector<First>, std::vector<Second>...> _buffers;
    uint32_t _count = 0, _capacity;
};

}  // namespace FastSerializer
