#include "engine/device/FileStream.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <ios>

#include "engine/core/Log.h"

namespace Engine {
namespace {

// "e": a program that we start must not inherit the file, and with it the lock.
const char* TextOf(FileStream::Mode mode) {
    switch (mode) {
        case FileStream::Mode::Create:
            return "w+be";
        case FileStream::Mode::OpenExisting:
            return "r+be";
        default:
            return "rbe";
    }
}

}  // namespace

FileStream::FileStream(const std::string& path, Mode mode)
    : _path(path), _file(std::fopen(path.c_str(), TextOf(mode))) {
    if (!_file) Fail("can't be opened");
    // A folder can be opened for reading; only the reading would fail.
    struct stat status {};
    if (fstat(fileno(_file), &status) == 0 && S_ISDIR(status.st_mode)) {
        std::fclose(_file);
        errno = EISDIR;
        Fail("can't be opened");
    }
}

FileStream::FileStream(int descriptor, std::string name) : _path(std::move(name)), _file(nullptr) {
    const int own = fcntl(descriptor, F_DUPFD_CLOEXEC, 0);
    if (own >= 0 && !(_file = fdopen(own, "r+b"))) close(own);
    if (!_file) Fail("can't be opened");
    std::rewind(_file);
}

FileStream::~FileStream() {
    if (_file && std::fclose(_file) != 0)
        Log::Error("The file " + _path + " can't be written to its end: " + std::strerror(errno));
}

void FileStream::Fail(const char* what) const {
    throw std::ios_base::failure("The file " + _path + " " + what, std::error_code(errno, std::generic_category()));
}

std::FILE* FileStream::Get() const {
    if (_file) return _file;
    errno = EBADF;
    Fail("is closed");
}

void FileStream::Turn(bool isWriting) {
    if (_isWriting != isWriting && fseeko(Get(), 0, SEEK_CUR) != 0) Fail("can't be read");
    _isWriting = isWriting;
}

int64_t FileStream::GetPosition() const { return ftello(Get()); }

void FileStream::Seek(int64_t position) {
    if (fseeko(Get(), position, SEEK_SET) != 0) Fail("has no such place");
}

int64_t FileStream::GetLength() const {
    // What still waits in the buffer counts.
    struct stat status {};
    if ((_isWriting && std::fflush(Get()) != 0) || fstat(fileno(Get()), &status) != 0) Fail("does not tell its length");
    return status.st_size;
}

void FileStream::SetLength(int64_t length) {
    // A seek to the present place also drops what was read ahead.
    Seek(GetPosition());
    if (ftruncate(fileno(_file), length) != 0) Fail("can't change its length");
}

size_t FileStream::Read(void* data, size_t size) {
    Turn(false);
    const size_t read = std::fread(data, 1, size, Get());
    if (read < size && std::ferror(_file)) Fail("can't be read");
    std::clearerr(_file);  // more may yet be written behind the end
    return read;
}

void FileStream::Write(const void* data, size_t size) {
    Turn(true);
    if (size && std::fwrite(data, 1, size, Get()) != size) Fail("can't be written");
}

void FileStream::Flush() {
    if (std::fflush(Get()) != 0) Fail("can't be written");
}

void FileStream::Sync() {
    Flush();
    if (fsync(fileno(_file)) != 0) Fail("can't be written to the disk");
}

void FileStream::Close() {
    // The last bytes are written here, so this can still fail.
    if (_file && std::fclose(std::exchange(_file, nullptr)) != 0) Fail("can't be written");
}

void FileStream::FreeSpace(int64_t position, int64_t size) {
    Flush();
    fallocate(fileno(_file), FALLOC_FL_PUNCH_HOLE | FALLOC_FL_KEEP_SIZE, position, size);
    Seek(position);  // forgets what was read ahead
}

bool FileStream::TryLock() { return flock(fileno(Get()), LOCK_EX | LOCK_NB) == 0; }

void FileStream::Unlock() {
    if (flock(fileno(Get()), LOCK_UN) != 0) Fail("can't be unlocked");
}

}  // namespace Engine
