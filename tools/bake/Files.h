#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

/// What all steps of the baker share: whole files, compressed files, fingerprints, and work spread over all cores.
namespace Bake {

using Path = std::filesystem::path;
using Bytes = std::vector<uint8_t>;

std::string ReadText(const Path& file);
void WriteFile(const Path& file, const void* data, size_t size);

/// Held by one build at a time; the others wait.
class FileLock {
public:
    explicit FileLock(const Path& file);
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;
    ~FileLock();

private:
    int _file;
};

/// Removes the files of a folder that nobody wrote or used for a month.
void RemoveForgotten(const Path& folder);

/// Compressed so lightly that opening costs less than reading the plain bytes from a tablet's storage would.
Bytes Compress(const Bytes& plain);
Bytes Decompress(const Bytes& packed, size_t size);

/// Tells whether bytes changed since the last bake.
uint64_t Fingerprint(std::string_view bytes, uint64_t start = 0xcbf29ce484222325);

/// The files below a folder with one of these endings, in an order that is the same everywhere.
/// A name that two files share ends the bake: the game finds its content by bare names.
std::vector<Path> FilesBelow(const Path& folder, const std::vector<std::string>& endings);

/// Calls the work for 0 to count - 1 on all cores, then throws the errors of all calls as one.
void InParallel(size_t count, const std::function<void(size_t)>& work);

}  // namespace Bake
