#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/core/Task.h"

namespace Engine {

/// How a request ended. An error status of the server is no success, though its page may stand in the body.
struct HttpResponse {
    bool succeeded = false;
    int status = 0;  // 0 when no server answered
    std::string error;
    std::string body;  // empty when a receiver took it; one of more than 16 MB is a failure
};

/// Takes the body of a response piece by piece, so that a download never lies whole in memory. It is called by the
/// thread of the downloads, one call at a time, and done with when the request's task is.
class BodyReceiver {
public:
    virtual ~BodyReceiver() = default;
    /// No piece is longer.
    virtual size_t GetBufferSize() const { return 1024; }
    /// What the server announced; not called when it announced nothing.
    virtual void OnLength(uint64_t /*length*/) {}
    /// False stops the transfer.
    virtual bool OnData(std::span<const uint8_t> piece) = 0;
    /// The body is complete.
    virtual void OnEnd() {}
};

namespace Http {

/// Fetches what lies at the address. All failures stand in the response; a cancelled token aborts the transfer, and
/// the task ends as cancelled.
Task<HttpResponse> Get(std::string address, std::shared_ptr<BodyReceiver> receiver = nullptr,
                       CancellationToken token = {});

/// From now on "https:" servers need a certificate from this file, and none that the system trusts will do. Empty, the
/// system decides again. For tests, and for devices that have no certificates of their own.
void SetAuthority(std::string file);

}  // namespace Http
}  // namespace Engine
