#pragma once

#include <algorithm>
#include <cstring>

#include "engine/device/Stream.h"

namespace Engine {

/// A stream over memory of its own.
class MemoryStream : public Stream {
public:
    std::vector<uint8_t> bytes;

    int64_t GetPosition() const override { return _position; }
    void Seek(int64_t position) override { _position = std::max<int64_t>(position, 0); }
    int64_t GetLength() const override { return static_cast<int64_t>(bytes.size()); }
    void SetLength(int64_t length) override { bytes.resize(static_cast<size_t>(length)); }
    size_t Read(void* data, size_t size) override {
        if (_position >= GetLength()) return 0;
        size = std::min(size, static_cast<size_t>(GetLength() - _position));
        std::memcpy(data, bytes.data() + _position, size);
        _position += static_cast<int64_t>(size);
        return size;
    }
    void Write(const void* data, size_t size) override {
        if (!size) return;
        if (_position == GetLength()) {
            const auto* first = static_cast<const uint8_t*>(data);
            bytes.insert(bytes.end(), first, first + size);
            _position = GetLength();
            return;
        }
        const size_t end = static_cast<size_t>(_position) + size;
        if (end > bytes.size()) bytes.resize(end);
        std::memcpy(bytes.data() + _position, data, size);
        _position = static_cast<int64_t>(end);
    }
    void Flush() override {}
    void Close() override {}

private:
    int64_t _position = 0;
};

}  // namespace Engine
