#pragma once

#include "engine/device/Http.h"
#include "engine/device/Stream.h"

namespace Services {

/// Writes the body of a response straight into a stream. Whoever opened that closes it.
class DownloadHandlerStream : public Engine::BodyReceiver {
public:
    explicit DownloadHandlerStream(std::shared_ptr<Engine::Stream> stream, size_t bufferSize = 1024)
        : _stream(std::move(stream)), _bufferSize(bufferSize) {}

    size_t GetBufferSize() const override { return _bufferSize; }
    bool OnData(std::span<const uint8_t> piece) override {
        _stream->Write(piece.data(), piece.size());
        return true;
    }
    void OnEnd() override { _stream->Flush(); }

private:
    std::shared_ptr<Engine::Stream> _stream;
    size_t _bufferSize;
};

}  // namespace Services
