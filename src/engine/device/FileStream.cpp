#include "engine/device/FileStream.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>
#include <ios>

namespace Engine {

FileStream::FileStream(const std::string& path, Mode mode)
    : _path(path), _file(std::fopen(path.c_str(), mode == Mode::Create ? "w+be" : "r+be")) {
    if (!_file) Fail("can't be opened");
}

FileStream::~FileStream() {
    if (_file) std::fclose(_file);
}

void FileStream::Fail(const char* what) const {
    throw std::ios_base::failure("The file " + _path + " " + what, std::error_code(errno, std::generic_category()));
}

void FileStream::Turn(bool isWriting) {
    if (!_file) Fail("is closed");
    if (_isWriting != isWriting) std::fseek(_file, 0, SEEK_CUR);
    _isWriting = isWriting;
}

int64_t FileStream::GetPosition() const { return _file ? ftello(_file) : 0; }

void FileStream::Seek(int64_t position) {
    if (!_file || fseeko(_file, position, SEEK_SET) != 0) Fail("has no such place");
}

int64_t FileStream::GetLength() const {
    struct stat status {};
    if (!_file || std::fflush(_file) != 0 || fstat(fileno(_file), &status) != 0) Fail("does not tell its length");
    return status.st_size;
}

void FileStream::SetLength(int64_t length) {
    Flush();
    if (ftruncate(fileno(_file), length) != 0) Fail("can't change its length");
}

size_t FileStream::Read(void* data, size_t size) {
    Turn(false);
    const size_t read = std::fread(data, 1, size, _file);
    if (read < size && std::ferror(_file)) Fail("can't be read");
    return read;
}

void FileStream::Write(const void* data, size_t size) {
    Turn(true);
    if (std::fwrite(data, 1, size, _file) != size) Fail("can't be written");
}

void FileStream::Flush() {
    if (!_file || std::fflush(_file) != 0) Fail("can't be written");
}

void FileStream::Sync() {
    Flush();
    if (fsync(fileno(_file)) != 0) Fail("can't be written to the disk");
}

void FileStream::Close() {
    if (!_file) return;
    // The last bytes are written here, so this can still fail.
    if (std::fclose(std::exchange(_file, nullptr)) != 0) Fail("can't be written");
}

}  // namespace Engine
