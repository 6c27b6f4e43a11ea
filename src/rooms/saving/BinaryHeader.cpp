#include "rooms/saving/BinaryHeader.h"

#include <cstring>

namespace Framework::Core::Sharing {
namespace {

constexpr size_t kFrameSize = 9;

bool IsNext(Engine::Stream& stream, const BinaryHeader& expected) {
    if (stream.GetLength() < static_cast<int64_t>(kFrameSize)) return false;
    uint8_t frame[kFrameSize]{};
    int64_t id = 0;
    if (stream.Read(frame, kFrameSize) != kFrameSize) return false;
    std::memcpy(&id, frame + 1, sizeof(id));
    return frame[0] == BinaryHeader::StartByte && id == expected.HeaderId() && expected.CanRead(stream);
}

}  // namespace

void BinaryHeader::Write(Engine::Stream& stream, const BinaryHeader& header) {
    const int64_t id = header.HeaderId();
    stream.Write(&StartByte, 1);
    stream.Write(&id, sizeof(id));
    header.Write(stream);
}
bool BinaryHeader::Read(Engine::Stream& stream, BinaryHeader& expectedBinaryHeader) {
    if (!IsNext(stream, expectedBinaryHeader)) return false;
    expectedBinaryHeader.Read(stream);
    return true;
}
bool BinaryHeader::Skip(Engine::Stream& stream, const BinaryHeader& expectedBinaryHeader) {
    if (!IsNext(stream, expectedBinaryHeader)) return false;
    expectedBinaryHeader.Skip(stream);
    return true;
}

bool ShareableObjectBinaryHeader::CanRead(const Engine::Stream& stream) const {
    return stream.GetLength() - stream.GetPosition() >= 4;
}
void ShareableObjectBinaryHeader::Read(Engine::Stream& stream) { stream.Read(&CurrentRoomIdentifier, 4); }
void ShareableObjectBinaryHeader::Write(Engine::Stream& stream) const { stream.Write(&CurrentRoomIdentifier, 4); }
void ShareableObjectBinaryHeader::Skip(Engine::Stream& stream) const { stream.Seek(stream.GetPosition() + 4); }

}  // namespace Framework::Core::Sharing
