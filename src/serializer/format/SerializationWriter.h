#pragma once

#include <cstring>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Stream.h"
#include "serializer/format/FieldKinds.h"

namespace FastSerializer {

class SerializationReader;

/// Writes field records: [identifier][length][payload], little-endian, back to back. Records nest, and a reader finds
/// the ones it knows by identifier. The buffer only grows and is used again for the next content.
///
/// A value field has an operation named after its kind: `WriteFloatField(hash, 0.5f)`; so have lists of them:
/// `WriteFloatListField(hash, list)`. Raw values go without a header: `WriteFloat(0.5f)`.
class SerializationWriter {
public:
    explicit SerializationWriter(int32_t capacity = 0);

    // The buffer -----------------------------------------------------------------------------------------------------

    /// Writes into memory of the caller's from now on, until it has to grow.
    void ResetAndUseBuffer(void* buffer, int32_t size);
    void Clear() { _position = _length = 0; }
    /// Appends the content to a stream and starts anew.
    void FlushContent(Engine::Stream& stream) {
        CopyTo(stream);
        Clear();
    }
    void CopyTo(Engine::Stream& stream) const { stream.Write(_data, static_cast<size_t>(_length)); }
    const uint8_t* GetBuffer() const { return _data; }
    uint8_t* GetBuffer() { return _data; }
    int32_t GetLength() const { return _length; }
    int32_t GetCapacity() const { return _capacity; }
    /// Reads the same memory, for as long as the writer does not grow.
    SerializationReader GetReader();
    int32_t GetPosition() const { return _position; }
    void SetPosition(int32_t position);
    void SetLength(int32_t length) { _length = length; }
    void OffsetPosition(int32_t offset) { SetPosition(_position + offset); }
    void EnsureSize(int64_t size) {
        if (size > _capacity) Grow(size);
        if (size > _length) _length = static_cast<int32_t>(size);
    }

    // Records --------------------------------------------------------------------------------------------------------

    void WriteHashAndLength(int32_t hash, int32_t length);
    void WriteNullField(int32_t hash) { WriteHashAndLength(hash, -1); }
    /// A marker that carries no value; the same bytes as an empty array.
    void WriteEmptyField(int32_t hash) { WriteHashAndLength(hash, 0); }
    void WriteEmptyArrayField(int32_t hash) { WriteHashAndLength(hash, 0); }
    void WriteIntZeroField(int32_t hash) { WriteIntField(hash, 0); }

    /// A nested record: its fields are written between the two calls.
    int32_t BeginObject() { return Reserve(8); }
    void EndObject(int32_t hash, int32_t startPosition);
    /// The same without an identifier: the elements of lists.
    int32_t BeginLengthTracker() { return Reserve(4); }
    void EndLengthTracker(int32_t startPosition) { WriteIntAt(startPosition - 4, _position - startPosition); }
    /// Overwrites four bytes written before; an error beyond the content.
    void WriteIntAt(int32_t bufferPosition, int32_t value);
    void WriteUIntAt(int32_t bufferPosition, uint32_t value) {
        WriteIntAt(bufferPosition, static_cast<int32_t>(value));
    }

#define DECLARE(Name, T)                                                             \
    void Write##Name##Field(int32_t hash, T value) { WriteValueField(hash, value); } \
    void Write##Name##ListField(int32_t hash, const std::vector<T>& values) { WriteListField(hash, values); }
    FOR_EACH_FIELD_KIND(DECLARE)
#undef DECLARE
    void WriteStringField(int32_t hash, std::string_view text);
    void WriteStringListField(int32_t hash, const std::vector<std::string>& texts);
    /// A value that is no more than its bytes.
    void WriteUnsafeField(int32_t hash, const void* value, size_t size) {
        uint8_t* place = Advance(8 + size);
        const int32_t head[2] = {hash, static_cast<int32_t>(size)};
        std::memcpy(place, head, 8);
        std::memcpy(place + 8, value, size);
    }
    /// Elements that lie back to back, `size` bytes each: a list of any plain value or enumeration.
    void WriteUnsafeListField(int32_t hash, const void* elements, size_t count, size_t size);

    // Raw values -----------------------------------------------------------------------------------------------------

    void WriteBool(bool value) { WriteRaw<uint8_t>(value); }
    void WriteByte(uint8_t value) { WriteRaw(value); }
    void WriteUShort(uint16_t value) { WriteRaw(value); }
    void WriteInt(int32_t value) { WriteRaw(value); }
    void WriteUInt(uint32_t value) { WriteRaw(value); }
    void WriteLong(int64_t value) { WriteRaw(value); }
    void WriteFloat(float value) { WriteRaw(value); }
    void WriteVector2(Engine::Vector2 value) { WriteRaw(value); }
    void WriteVector3(Engine::Vector3 value) { WriteRaw(value); }
    void WriteVector4(Engine::Vector4 value) { WriteRaw(value); }
    void WriteQuaternion(Engine::Quaternion value) { WriteRaw(value); }
    void WriteRect(Engine::Rect value) { WriteRaw(value); }
    /// [length in bytes][UTF-16 units]
    void WriteString(std::string_view text);
    /// [length in bytes][elements]
    void WriteByteList(const std::vector<uint8_t>& values) { WriteUnsafeList(values.data(), values.size(), 1); }
    void WriteIntList(const std::vector<int32_t>& values) { WriteUnsafeList(values.data(), values.size(), 4); }
    void WriteUnsafeList(const void* elements, size_t count, size_t size);

private:
    void Grow(int64_t size);
    int32_t Reserve(int32_t bytes) {
        EnsureSize(int64_t(_position) + bytes);
        return _position += bytes;
    }
    uint8_t* Advance(size_t bytes) {
        EnsureSize(int64_t(_position) + static_cast<int64_t>(bytes));
        uint8_t* place = _data + _position;
        _position += static_cast<int32_t>(bytes);
        return place;
    }
    template <class T>
    void WriteRaw(const T& value) {
        std::memcpy(Advance(sizeof(T)), &value, sizeof(T));
    }
    template <class T>
    void WriteValueField(int32_t hash, const T& value) {
        WriteUnsafeField(hash, &value, sizeof(T));
    }
    /// A single colour stands alpha first, unlike the colours of a list.
    void WriteValueField(int32_t hash, const Engine::Color& c) {
        WriteValueField(hash, Engine::Vector4(c.a, c.r, c.g, c.b));
    }
    template <class T>
    void WriteListField(int32_t hash, const std::vector<T>& values) {
        WriteUnsafeListField(hash, values.data(), values.size(), sizeof(T));
    }
    void WriteListField(int32_t hash, const std::vector<bool>& values);
    void WriteUnits(std::string_view text, size_t units);

    std::unique_ptr<uint8_t[]> _own;
    uint8_t* _data;  // its own memory or the caller's
    int32_t _position = 0, _length = 0, _capacity;
};

}  // namespace FastSerializer
