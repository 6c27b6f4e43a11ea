#pragma once

#include <cstdint>
#include <vector>

namespace Engine {

/// Bytes that can be read and written at a place: an open file, or memory. Failures raise `std::ios_base::failure`.
class Stream {
public:
    virtual ~Stream() = default;
    virtual int64_t GetPosition() const = 0;
    /// From the start.
    virtual void Seek(int64_t position) = 0;
    virtual int64_t GetLength() const = 0;
    /// Cuts the stream, or fills it up with zeros.
    virtual void SetLength(int64_t length) = 0;
    /// May give less than was asked for; 0 at the end.
    virtual size_t Read(void* data, size_t size) = 0;
    virtual void Write(const void* data, size_t size) = 0;
    virtual void Flush() = 0;
    /// Waits until the content has reached the disk, where there is one: it then survives a loss of power.
    virtual void Sync() { Flush(); }
    virtual void Close() = 0;

    /// The next byte, or -1 at the end.
    int ReadByte() {
        uint8_t byte = 0;
        return Read(&byte, 1) == 1 ? byte : -1;
    }
    /// Everything from here to the end.
    std::vector<uint8_t> ReadRest() {
        std::vector<uint8_t> rest(static_cast<size_t>(GetLength() - GetPosition()));
        size_t done = 0;
        while (done < rest.size()) {
            const size_t read = Read(rest.data() + done, rest.size() - done);
            if (!read) break;
            done += read;
        }
        rest.resize(done);
        return rest;
    }
};

}  // namespace Engine
