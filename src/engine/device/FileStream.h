#pragma once

#include <cstdio>
#include <string>

#include "engine/device/Stream.h"

namespace Engine {

/// An open file. Small reads and writes go through a buffer; `Flush` hands everything to the system.
class FileStream : public Stream {
public:
    enum class Mode {
        Create,        // a new file; an existing one is emptied
        OpenExisting,  // for reading and writing; it must be there
        ReadOnly,      // the same where the app may not write
    };

    /// Raises `std::ios_base::failure` with the path where the file can't be opened.
    FileStream(const std::string& path, Mode mode);
    /// A file that another program handed over, open for reading and writing. The stream works on a duplicate of the
    /// descriptor, from the file's start.
    FileStream(int descriptor, std::string name);
    /// Only `Close` tells the caller whether the last bytes were written; here a failure goes to the log.
    ~FileStream() override;
    FileStream(const FileStream&) = delete;
    FileStream& operator=(const FileStream&) = delete;

    int64_t GetPosition() const override;
    void Seek(int64_t position) override;
    int64_t GetLength() const override;
    void SetLength(int64_t length) override;
    size_t Read(void* data, size_t size) override;
    void Write(const void* data, size_t size) override;
    void Flush() override;
    void Sync() override;
    /// A second call does nothing.
    void Close() override;
    /// Gives the space of a part back to the disk. From then on it reads as zeros. Where the disk can't do so, nothing
    /// happens.
    void FreeSpace(int64_t position, int64_t size);

    /// Takes the whole file for this stream alone, without waiting; false when another program or stream holds it.
    /// The lock ends with `Unlock`, with the stream and with the program.
    bool TryLock();
    void Unlock();

private:
    [[noreturn]] void Fail(const char* what) const;
    std::FILE* Get() const;
    /// Between reading and writing the buffer changes its direction.
    void Turn(bool isWriting);

    std::string _path;
    std::FILE* _file;
    bool _isWriting = false;
};

}  // namespace Engine
