/*
 * Turns bytes back into field values, with one position that moves forward through the caller's
 * buffer. After the caller has read an identifier, a field method or IgnoreField takes the length
 * word and payload behind it. For a nested record, BeginField gives the end that bounds the
 * caller's InObject loop.
 */
#include "serializer/format/SerializationReader.h"

#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Unicode.h"

namespace FastSerializer {

void SerializationReader::Reset(const void* buffer, int32_t size, int32_t length) {
    _buffer = static_cast<const uint8_t*>(buffer);
    _size = size;
    _length = length;
    _position = 0;
}

void SerializationReader::ThrowOutOfRange() { throw std::out_of_range("$$$ _position + length is out of range"); }

void SerializationReader::CheckCount(int32_t count, int32_t smallestElement) const {
    // Dividing the bytes left avoids a product that could overflow. With 10 bytes left and 4-byte
    // elements, 10 / 4 = 2, so a count of 3 throws.
    if (count < 0 || count > (_size - _position) / smallestElement) ThrowOutOfRange();
}

void SerializationReader::IgnoreField() {
    const int32_t length = ReadInt();
    if (length < 0)
        Engine::Log::Info("$$$ A field without a value was skipped, its length is " + std::to_string(length));
    else
        Advance(length);
}

int32_t SerializationReader::BeginField(bool& hasValue) {
    const int32_t length = ReadInt();
    hasValue = length != -1;
    // The null form has no payload: its end is the current position, so an InObject loop over it
    // doesn't run.
    if (!hasValue) return _position;
    if (length < 0 || int64_t(_position) + length > _size) ThrowOutOfRange();
    return _position + length;
}

int32_t SerializationReader::BeginField() {
    bool hasValue = false;
    const int32_t end = BeginField(hasValue);
    if (!hasValue) ThrowOutOfRange();
    return end;
}

std::string SerializationReader::ReadStringField() {
    const int32_t length = ReadInt();
    if (length <= 0) return {};
    // The length is in bytes, two per UTF-16 unit: 10 bytes give 5 units.
    return Engine::TextFromUnits(Advance(length), static_cast<size_t>(length) / 2);
}

std::vector<std::string> SerializationReader::ReadStringListField() {
    const int32_t length = ReadInt();
    if (length < -1) Engine::Log::Error("$$$ length is " + std::to_string(length) + " , but it must be >= 0");
    if (length <= 0) return {};
    const int32_t count = ReadInt();
    // Each text takes at least its own 4-byte count, so a damaged count is refused before
    // `reserve` allocates for it.
    CheckCount(count, 4);
    std::vector<std::string> texts;
    texts.reserve(static_cast<size_t>(count));
    for (int32_t i = 0; i < count; ++i) {
        // Counted in units, not in bytes as in ReadStringField, hence the doubling below.
        const int32_t units = ReadInt();
        texts.push_back(units < 1 ? std::string()
                                  : Engine::TextFromUnits(Advance(2 * int64_t(units)), static_cast<size_t>(units)));
    }
    return texts;
}

const void* SerializationReader::ReadUnsafeListField(size_t size, size_t& count) {
    const int32_t length = ReadInt();
    count = 0;
    if (length <= 0) return nullptr;
    const void* elements = Advance(length);
    // Rounds down, though the position has passed the whole payload: 10 bytes of 4-byte elements
    // give 2.
    count = static_cast<size_t>(length) / size;
    return elements;
}

std::vector<bool> SerializationReader::ReadListField(bool*) {
    size_t count = 0;
    const auto* elements = static_cast<const uint8_t*>(ReadUnsafeListField(1, count));
    std::vector<bool> list(count);
    // `std::vector<bool>` has no plain array to copy into; as in ReadBool, only the byte 1 is
    // true.
    for (size_t i = 0; i < count; ++i) list[i] = elements[i] == 1;
    return list;
}

}  // namespace FastSerializer
