#include "engine/device/FileStream.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <utility>

#include "engine/core/Log.h"

namespace Engine {
namespace {

[[noreturn]] void FailWith(const char* action, const std::string& path, int reason) {
    throw FileError(std::string("Cannot ") + action + " " + path + ": " + std::strerror(reason));
}

}  // namespace

FileStream FileStream::OpenAs(const std::string& path, const char* mode) {
    std::FILE* file = std::fopen(path.c_str(), mode);
    if (!file) FailWith("open", path, errno);
    struct stat about {};
    // Opening a folder for reading succeeds, only its reading fails.
    if (fstat(fileno(file), &about) == 0 && S_ISDIR(about.st_mode)) {
        std::fclose(file);
        FailWith("open", path, EISDIR);
    }
    return FileStream(file, path);
}

// "e": a program that we start must not inherit the file, and with it the lock.
FileStream FileStream::Create(const std::string& path) { return OpenAs(path, "w+e"); }
FileStream FileStream::Open(const std::string& path) { return OpenAs(path, "r+e"); }
FileStream FileStream::OpenForReading(const std::string& path) { return OpenAs(path, "re"); }
FileStream FileStream::FromDescriptor(int descriptor, std::string name) {
    const int own = fcntl(descriptor, F_DUPFD_CLOEXEC, 0);
    std::FILE* file = own < 0 ? nullptr : fdopen(own, "r+");
    if (!file) {
        const int reason = errno;
        if (own >= 0) close(own);
        FailWith("open", name, reason);
    }
    std::rewind(file);
    return FileStream(file, std::move(name));
}

FileStream::FileStream(FileStream&& other) noexcept
    : _file(std::exchange(other._file, nullptr)), _path(std::move(other._path)), _last(other._last) {}

FileStream& FileStream::operator=(FileStream&& other) noexcept {
    std::swap(_file, other._file);
    std::swap(_path, other._path);
    std::swap(_last, other._last);
    return *this;
}

FileStream::~FileStream() {
    if (_file && std::fclose(_file) != 0) Log::Error("Cannot write the end of " + _path + ": " + std::strerror(errno));
}

void FileStream::Fail(const char* action) const { FailWith(action, _path, errno); }

std::FILE* FileStream::Get() const {
    if (!_file) throw FileError("Already closed: " + _path);
    return _file;
}

void FileStream::TurnTo(Last next) {
    std::FILE* file = Get();
    if (_last != Last::None && _last != next && fseeko(file, 0, SEEK_CUR) != 0) Fail("seek in");
    _last = next;
}

int64_t FileStream::GetPosition() const { return ftello(Get()); }
void FileStream::Seek(int64_t position) {
    if (fseeko(Get(), position, SEEK_SET) != 0) Fail("seek in");
    _last = Last::None;
}

int64_t FileStream::GetLength() const {
    // What still waits in the buffer counts.
    if (_last == Last::Write && std::fflush(Get()) != 0) Fail("write to");
    struct stat about {};
    if (fstat(fileno(Get()), &about) != 0) Fail("measure");
    return about.st_size;
}
void FileStream::SetLength(int64_t length) {
    // A seek to the present place also drops what was read ahead.
    Seek(GetPosition());
    if (ftruncate(fileno(_file), length) != 0) Fail("cut");
}

size_t FileStream::Read(std::span<std::byte> buffer) {
    TurnTo(Last::Read);
    const size_t count = std::fread(buffer.data(), 1, buffer.size(), _file);
    if (count < buffer.size() && std::ferror(_file)) Fail("read");
    std::clearerr(_file);  // more may be written behind the end
    return count;
}
int FileStream::ReadByte() {
    std::byte byte;
    return Read({&byte, 1}) == 1 ? static_cast<int>(byte) : -1;
}
void FileStream::Write(std::span<const std::byte> bytes) {
    TurnTo(Last::Write);
    if (std::fwrite(bytes.data(), 1, bytes.size(), _file) != bytes.size()) Fail("write to");
}
void FileStream::Flush() {
    if (std::fflush(Get()) != 0) Fail("write to");
}
void FileStream::FlushToDisk() {
    Flush();
    if (fsync(fileno(_file)) != 0) Fail("write to");
}
void FileStream::Close() {
    if (_file && std::fclose(std::exchange(_file, nullptr)) != 0) Fail("write the end of");
}

bool FileStream::TryLock() { return flock(fileno(Get()), LOCK_EX | LOCK_NB) == 0; }
void FileStream::Unlock() {
    if (flock(fileno(Get()), LOCK_UN) != 0) Fail("unlock");
}

}  // namespace Engine
