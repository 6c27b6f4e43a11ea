#pragma once

#include <atomic>

#include "engine/core/Guard.h"
#include "engine/device/Http.h"
#include "engine/device/Stream.h"
#include "online/files/IFileClient.h"

namespace Services {

/// Writes the body of a response into a stream, and tells how much has come. Whoever opened the stream closes it.
class StreamDownloader : public Engine::BodyReceiver {
public:
    explicit StreamDownloader(std::shared_ptr<Engine::Stream> stream) : _stream(std::move(stream)) {
        if (!_stream) throw std::invalid_argument("Missing: stream");
    }

    /// Called after each piece, by the thread of the downloads, until the body is complete. Set it before the request.
    ProgressDelegate Progress;

    Engine::Stream& GetStream() const { return *_stream; }
    /// From 0 to 1, for any thread. No finite number before the server has announced a length.
    float GetProgress() const { return static_cast<float>(_position) / static_cast<float>(_contentLength); }

    void OnLength(uint64_t length) override { _contentLength = length; }
    bool OnData(std::span<const uint8_t> piece) override {
        _stream->Write(piece.data(), piece.size());
        _position = _stream->GetPosition();
        if (Progress)
            Engine::Guarded(nullptr, "The progress of a download could not be shown",
                            [&] { Progress(_stream->GetLength(), _contentLength); });
        return true;
    }
    void OnEnd() override { Progress = nullptr; }

private:
    std::shared_ptr<Engine::Stream> _stream;
    std::atomic<int64_t> _position = 0;
    std::atomic<uint64_t> _contentLength = 0;
};

}  // namespace Services
