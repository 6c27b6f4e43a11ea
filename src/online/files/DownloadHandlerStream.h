#pragma once

#include "engine/device/Http.h"
#include "engine/device/Stream.h"

namespace Services {

/// Writes the body of a response straight into a stream. Whoever opened that closes it. A longer one than wanted breaks
/// off: some servers never come to an end.
class DownloadHandlerStream : public Engine::BodyReceiver {
public:
    DownloadHandlerStream(std::shared_ptr<Engine::Stream> stream, uint64_t mostBytes, size_t bufferSize = 1024)
        : _stream(std::move(stream)), _bytesLeft(mostBytes), _bufferSize(bufferSize) {}

    size_t GetBufferSize() const override { return _bufferSize; }
    void OnLength(uint64_t length) override { _isTooLong = length > _bytesLeft; }
    bool OnData(std::span<const uint8_t> piece) override {
        if (_isTooLong || piece.size() > _bytesLeft) return false;
        _bytesLeft -= piece.size();
        _stream->Write(piece.data(), piece.size());
        return true;
    }
    void OnEnd() override { _stream->Flush(); }

private:
    std::shared_ptr<Engine::Stream> _stream;
    uint64_t _bytesLeft;
    bool _isTooLong = false;
    size_t _bufferSize;
};

}  // namespace Services
