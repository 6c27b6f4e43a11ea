#pragma once

#include <cstdint>

#include "engine/device/Stream.h"
#include "framework/Namespaces.h"

namespace Framework::Core::Sharing {

/// Tells what a shared binary file holds, before its content is read: 0xFF, the kind's number, and what the kind adds.
class BinaryHeader {
public:
    static constexpr uint8_t StartByte = 255;

    virtual ~BinaryHeader() = default;
    virtual int64_t HeaderId() const = 0;
    /// Whether all of it is there at the stream's position.
    virtual bool CanRead(const Engine::Stream& stream) const = 0;
    virtual void Read(Engine::Stream& stream) = 0;
    virtual void Write(Engine::Stream& stream) const = 0;
    virtual void Skip(Engine::Stream& stream) const = 0;

    static void Write(Engine::Stream& stream, const BinaryHeader& header);
    /// False for a stream that holds something else or too little. The stream may then stand behind the first nine
    /// bytes.
    static bool Read(Engine::Stream& stream, BinaryHeader& expectedBinaryHeader);
    static bool Skip(Engine::Stream& stream, const BinaryHeader& expectedBinaryHeader);
};

/// The room that a shared object belongs to.
class ShareableObjectBinaryHeader : public BinaryHeader {
public:
    int32_t CurrentRoomIdentifier = 0;

    explicit ShareableObjectBinaryHeader(int64_t headerId = -1) : _headerId(headerId) {}
    int64_t HeaderId() const override { return _headerId; }
    bool CanRead(const Engine::Stream& stream) const override;
    void Read(Engine::Stream& stream) override;
    void Write(Engine::Stream& stream) const override;
    void Skip(Engine::Stream& stream) const override;

private:
    int64_t _headerId;
};

}  // namespace Framework::Core::Sharing
