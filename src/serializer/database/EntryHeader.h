#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/device/Stream.h"
#include "serializer/format/SerializationReader.h"
#include "serializer/format/SerializationWriter.h"

namespace FastSerializer {

// What texture and sound entries share: a header that begins with its own length, staged in a buffer that the caller
// lends, and bulk data behind it.

/// Writes [length of the header][what `write` writes].
template <class Write>
void WriteEntryHeader(Engine::Stream& stream, std::vector<uint8_t>& pool, const Write& write) {
    SerializationWriter writer;
    writer.ResetAndUseBuffer(pool.data(), static_cast<int32_t>(pool.size()));
    writer.OffsetPosition(4);
    write(writer);
    writer.WriteIntAt(0, writer.GetLength());
    writer.FlushContent(stream);
}

/// Reads a header of at least this length into the pool; none where the stream holds no such thing. The answered
/// reader stands behind the length.
inline std::optional<SerializationReader> ReadEntryHeader(Engine::Stream& stream, std::vector<uint8_t>& pool,
                                                          int32_t smallest, int64_t available) {
    int32_t length = 0;
    if (available < 4 || stream.Read(&length, 4) != 4) return std::nullopt;
    if (length < smallest || length > available || length > static_cast<int64_t>(pool.size())) return std::nullopt;
    const auto rest = static_cast<size_t>(length) - 4;
    if (stream.Read(pool.data(), rest) != rest) return std::nullopt;
    return SerializationReader(pool.data(), length - 4);
}

/// Fills the bytes from the stream; what it does not give stays 0. Answers how much it gave.
inline size_t ReadBytes(Engine::Stream& stream, std::span<uint8_t> bytes) {
    size_t done = 0;
    while (done < bytes.size()) {
        const size_t read = stream.Read(bytes.data() + done, bytes.size() - done);
        if (!read) break;
        done += read;
    }
    return done;
}

}  // namespace FastSerializer
