#pragma once

#include <cstring>
#include <string>
#include <vector>

#include "serializer/format/FieldKinds.h"

namespace FastSerializer {

/// Reads field records in whatever order they come:
///
///     while (reader.InObject(end)) switch (reader.ReadInt()) {
///         case kWidth: width = reader.ReadFloatField(); break;
///         default: reader.IgnoreField();
///     }
///
/// It does not own the memory. Every read is checked against it: damaged data gives an out-of-range error, never a
/// read outside the buffer or an allocation larger than the data could fill.
class SerializationReader {
public:
    SerializationReader() = default;
    SerializationReader(const void* buffer, int32_t length) : SerializationReader(buffer, length, length) {}
    /// Where only the front part of the buffer is content.
    SerializationReader(const void* buffer, int32_t size, int32_t length) { Reset(buffer, size, length); }
    void Reset(const void* buffer, int32_t size, int32_t length);

    const uint8_t* GetBuffer() const { return _buffer; }
    int32_t GetLength() const { return _length; }
    void SetLength(int32_t length) { _length = length; }
    /// Where reading ends, content or not.
    int32_t GetSize() const { return _size; }
    void SetSize(int32_t size) { _size = size; }
    int32_t GetPosition() const { return _position; }
    void SetPosition(int32_t position) { _position = position; }
    void OfsetPosition(int32_t position) { _position += position; }
    bool InObject(int32_t end) const { return _position < end; }

    /// Steps over the rest of a record whose identifier was just read.
    void IgnoreField();
    /// Steps over the length word of a record and answers where its payload ends. A length that is negative or leads
    /// out of the buffer is an error; `hasValue` is false for the null form.
    int32_t BeginField(bool& hasValue);
    /// Where the null form is an error too.
    int32_t BeginField();

#define DECLARE(Name, T)                                                       \
    T Read##Name##Field() { return ReadValueField(static_cast<T*>(nullptr)); } \
    std::vector<T> Read##Name##ListField() { return ReadListField(static_cast<T*>(nullptr)); }
    FOR_EACH_FIELD_KIND(DECLARE)
#undef DECLARE
    std::string ReadStringField();
    std::vector<std::string> ReadStringListField();
    void ReadUnsafeField(void* value, size_t size) {
        Advance(4);
        std::memcpy(value, Advance(static_cast<int64_t>(size)), size);
    }
    /// The place of a list's elements and their number; the position is behind them afterwards.
    const void* ReadUnsafeListField(size_t size, size_t& count);

    bool ReadBool() { return ReadByte() == 1; }
    uint8_t ReadByte() { return ReadRaw<uint8_t>(); }
    uint16_t ReadUShort() { return ReadRaw<uint16_t>(); }
    int32_t ReadInt() { return ReadRaw<int32_t>(); }
    uint32_t ReadUInt() { return ReadRaw<uint32_t>(); }
    int64_t ReadLong() { return ReadRaw<int64_t>(); }
    float ReadFloat() { return ReadRaw<float>(); }
    Engine::Vector2 ReadVector2() { return ReadRaw<Engine::Vector2>(); }
    Engine::Vector3 ReadVector3() { return ReadRaw<Engine::Vector3>(); }
    Engine::Vector4 ReadVector4() { return ReadRaw<Engine::Vector4>(); }
    Engine::Quaternion ReadQuaternion() { return ReadRaw<Engine::Quaternion>(); }
    Engine::Rect ReadRect() { return ReadRaw<Engine::Rect>(); }
    /// A raw text or list reads like a field whose identifier has been read.
    std::string ReadString() { return ReadStringField(); }
    std::vector<int32_t> ReadIntList() { return ReadIntListField(); }

    /// The error for a count that the bytes left can't hold; elements take at least this many bytes.
    void CheckCount(int32_t count, int32_t smallestElement) const;

private:
    const uint8_t* Advance(int64_t bytes) {
        if (_position < 0 || bytes < 0 || _position + bytes > _size) ThrowOutOfRange();
        const uint8_t* place = _buffer + _position;
        _position += static_cast<int32_t>(bytes);
        return place;
    }
    [[noreturn]] static void ThrowOutOfRange();
    template <class T>
    T ReadRaw() {
        T value;
        std::memcpy(static_cast<void*>(&value), Advance(sizeof(T)), sizeof(T));
        return value;
    }
    template <class T>
    T ReadValueField(T*) {
        Advance(4);
        return ReadRaw<T>();
    }
    bool ReadValueField(bool*) {
        Advance(4);
        return ReadBool();
    }
    Engine::Color ReadValueField(Engine::Color*) {
        Advance(4);
        const auto v = ReadVector4();
        return {v.y, v.z, v.w, v.x};
    }
    template <class T>
    std::vector<T> ReadListField(T*) {
        size_t count = 0;
        const void* elements = ReadUnsafeListField(sizeof(T), count);
        std::vector<T> list(count);
        if (count) std::memcpy(static_cast<void*>(list.data()), elements, count * sizeof(T));
        return list;
    }
    std::vector<bool> ReadListField(bool*);

    const uint8_t* _buffer = nullptr;
    int32_t _size = 0, _length = 0, _position = 0;
};

}  // namespace FastSerializer
