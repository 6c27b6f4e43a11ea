#pragma once

#include <cstdint>
#include <cstdio>
#include <span>
#include <stdexcept>
#include <string>

namespace Engine {

/// What the file system refused, with the path and its reason.
class FileError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// An open file that can be read and written anywhere. Failures throw `FileError`. It closes itself at its end; only
/// `Close` tells whether the last bytes reached the file.
class FileStream {
public:
    /// A new file, or an existing one made empty.
    static FileStream Create(const std::string& path);
    /// An existing file, from its start.
    static FileStream Open(const std::string& path);
    /// The same for reading only: works where the app may not write.
    static FileStream OpenForReading(const std::string& path);
    /// A file that another program handed over. The stream works on a duplicate, from the file's start.
    static FileStream FromDescriptor(int descriptor, std::string name);

    FileStream(FileStream&& other) noexcept;
    FileStream& operator=(FileStream&& other) noexcept;
    ~FileStream();

    bool IsOpen() const { return _file != nullptr; }
    const std::string& GetPath() const { return _path; }

    int64_t GetPosition() const;
    /// Past the end is allowed: a write there fills the gap with zeros.
    void Seek(int64_t position);
    int64_t GetLength() const;
    void SetLength(int64_t length);

    /// Answers how much there was; less than asked for at the end of the file, 0 after it.
    size_t Read(std::span<std::byte> buffer);
    /// The next byte, or -1 at the end.
    int ReadByte();
    void Write(std::span<const std::byte> bytes);
    void Write(std::string_view text) { Write(std::as_bytes(std::span(text))); }
    void Flush();
    /// Also waits until the disk has everything.
    void FlushToDisk();
    /// A second call does nothing.
    void Close();

    /// Takes the whole file for this program alone, without waiting; false when another holds it. The lock goes with
    /// `Unlock`, with the stream and with the program.
    bool TryLock();
    void Unlock();

private:
    enum class Last { None, Read, Write };
    FileStream(std::FILE* file, std::string path) : _file(file), _path(std::move(path)) {}
    static FileStream OpenAs(const std::string& path, const char* mode);
    std::FILE* Get() const;
    /// The C library wants a seek between reading and writing.
    void TurnTo(Last next);
    [[noreturn]] void Fail(const char* action) const;

    std::FILE* _file;
    std::string _path;
    Last _last = Last::None;
};

}  // namespace Engine
