/*
 * Builds records in one growing block of memory, which is either the writer's own or lent by the
 * caller. Each write first makes room through EnsureSize, which may move the block, then copies
 * its bytes and advances the position. Lengths known beforehand go out with the header; those of
 * nested records are filled in afterwards by EndObject. The layouts mirror what
 * SerializationReader expects, so the two must change together.
 */
#include "serializer/format/SerializationWriter.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Unicode.h"
#include "serializer/format/SerializationReader.h"

namespace FastSerializer {
namespace {
/// Doubling stops here; a buffer beyond it grows to just the size it needs.
constexpr int64_t kLargestDoubling = 0x3FFFFFFF;
}  // namespace

// `_data` is taken from `_own`, so `_own` has to stay declared before it. The bytes start
// uninitialised.
SerializationWriter::SerializationWriter(int32_t capacity)
    : _own(std::make_unique_for_overwrite<uint8_t[]>(static_cast<size_t>(capacity))),
      _data(_own.get()),
      _capacity(capacity) {}

void SerializationWriter::ResetAndUseBuffer(void* buffer, int32_t size) {
    _own = nullptr;
    _data = static_cast<uint8_t*>(buffer);
    _capacity = size;
    Clear();
}

// Doubles the capacity unless more is needed: from 100 bytes, a need of 130 gives 200 and a need
// of 500 gives 500. Pointers into the old block must not be used afterwards; a lent buffer is left
// behind, not freed.
void SerializationWriter::Grow(int64_t size) {
    if (size > INT32_MAX) throw std::length_error("The content is larger than a file can hold");
    const int64_t capacity = std::max(size, std::min(2 * int64_t(_capacity), kLargestDoubling));
    auto larger = std::make_unique_for_overwrite<uint8_t[]>(static_cast<size_t>(capacity));
    // Must come before `_own` is replaced, which frees the old block when it was the writer's.
    if (_length) std::memcpy(larger.get(), _data, static_cast<size_t>(_length));
    _own = std::move(larger);
    _data = _own.get();
    _capacity = static_cast<int32_t>(capacity);
}

SerializationReader SerializationWriter::GetReader() { return SerializationReader(_data, _capacity, _length); }

void SerializationWriter::SetPosition(int32_t position) {
    if (position < 0) throw std::out_of_range("A position before the start of the buffer");
    // Moving forward extends the content, while moving back keeps its length, so later writes
    // overwrite what is there.
    EnsureSize(position);
    _position = position;
}

void SerializationWriter::WriteHashAndLength(int32_t hash, int32_t length) {
    const int32_t head[2] = {hash, length};
    std::memcpy(Advance(8), head, 8);
}

// BeginObject left 8 bytes free and returned the offset behind them. If it returned 108 and the
// position is now 128, the identifier goes to 100 and the length 20 to 104. The position must
// stand at the payload's end.
void SerializationWriter::EndObject(int32_t hash, int32_t startPosition) {
    WriteIntAt(startPosition - 8, hash);
    WriteIntAt(startPosition - 4, _position - startPosition);
}

void SerializationWriter::WriteIntAt(int32_t bufferPosition, int32_t value) {
    if (bufferPosition < 0 || int64_t(bufferPosition) + 4 > _length)
        throw std::out_of_range("A position beyond the content");
    std::memcpy(_data + bufferPosition, &value, 4);
}

// `units` must be the CountUnits result for the same text, because room is made once and the loop
// writes without further checks.
void SerializationWriter::WriteUnits(std::string_view text, size_t units) {
    uint8_t* place = Advance(2 * units);
    Engine::ForEachUnit(text, [&](char16_t unit) {
        std::memcpy(place, &unit, 2);
        place += 2;
    });
}

void SerializationWriter::WriteStringField(int32_t hash, std::string_view text) {
    const size_t units = Engine::CountUnits(text);
    WriteHashAndLength(hash, static_cast<int32_t>(2 * units));
    WriteUnits(text, units);
}

void SerializationWriter::WriteStringListField(int32_t hash, const std::vector<std::string>& texts) {
    // An empty list has no count word; the reader returns on length 0 before looking for one.
    if (texts.empty()) return WriteEmptyField(hash);
    const int32_t start = BeginObject();
    WriteInt(static_cast<int32_t>(texts.size()));
    for (const std::string& text : texts) {
        const size_t units = Engine::CountUnits(text);
        // Texts inside a list are prefixed with units, not bytes: "ab" stores 2 and then 4 bytes.
        WriteInt(static_cast<int32_t>(units));
        WriteUnits(text, units);
    }
    EndObject(hash, start);
}

void SerializationWriter::WriteUnsafeListField(int32_t hash, const void* elements, size_t count, size_t size) {
    WriteHashAndLength(hash, static_cast<int32_t>(count * size));
    // An empty list may come with a null pointer, which must not reach `memcpy`.
    if (count) std::memcpy(Advance(count * size), elements, count * size);
}

void SerializationWriter::WriteListField(int32_t hash, const std::vector<bool>& values) {
    WriteHashAndLength(hash, static_cast<int32_t>(values.size()));
    for (const bool value : values) WriteBool(value);
}

void SerializationWriter::WriteString(std::string_view text) {
    const size_t units = Engine::CountUnits(text);
    // The same layout as a string field without its identifier, which lets ReadString share
    // ReadStringField.
    WriteInt(static_cast<int32_t>(2 * units));
    WriteUnits(text, units);
}

void SerializationWriter::WriteUnsafeList(const void* elements, size_t count, size_t size) {
    WriteInt(static_cast<int32_t>(count * size));
    if (count) std::memcpy(Advance(count * size), elements, count * size);
}

}  // namespace FastSerializer
