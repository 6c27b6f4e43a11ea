/*
 * Gives the other steps file access that several threads and several builds can use at once.
 * WriteFile swaps finished files into place, FileLock makes builds take turns, and RemoveForgotten
 * tolerates files that vanish meanwhile. InParallel runs work on threads and carries their
 * exceptions back to the caller.
 */
#include "Files.h"

#include <fcntl.h>
#include <lz4hc.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <fstream>
#include <map>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace Bake {

std::string ReadText(const Path& file) {
    std::error_code error;
    std::string text(std::filesystem::file_size(file, error), 0);
    std::ifstream in(file, std::ios::binary);
    if (error || text.empty() || !in.read(text.data(), std::streamsize(text.size())))
        throw std::runtime_error(file.string() + ": can't be read, or is empty");
    return text;
}

void WriteFile(const Path& file, const void* data, size_t size) {
    std::filesystem::create_directories(file.parent_path());
    // Written beside and renamed: a bake that is broken off never leaves half a file behind.
    Path unfinished = file;
    // The process number keeps two builds apart. Threads of one process share it, so they must not
    // write the same file at the same time.
    unfinished += "." + std::to_string(getpid()) + ".unfinished";
    std::ofstream out(unfinished, std::ios::binary);
    out.write(static_cast<const char*>(data), std::streamsize(size));
    // Closing writes out what is still buffered, so a full disk may show only now; the check has
    // to come after it.
    out.close();
    if (!out) throw std::runtime_error(file.string() + ": can't be written");
    std::filesystem::rename(unfinished, file);
}

FileLock::FileLock(const Path& file) {
    std::filesystem::create_directories(file.parent_path());
    // With O_CLOEXEC a program started meanwhile doesn't inherit the descriptor, which would keep
    // the lock held after the destructor has closed it here.
    _file = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    // The lock belongs to this opening of the file, so two threads of one process wait for each
    // other just as two builds do.
    if (_file < 0 || flock(_file, LOCK_EX) != 0) throw std::runtime_error(file.string() + ": can't be locked");
}

FileLock::~FileLock() { close(_file); }

void RemoveForgotten(const Path& folder) {
    // Age counts from the last write time, which MakeOnce renews whenever it takes a kept file, so
    // what is still in use stays.
    const auto oldest = std::filesystem::file_time_type::clock::now() - std::chrono::days(30);
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        std::error_code gone;  // another build may be quicker
        if (const auto time = file.last_write_time(gone); !gone && time < oldest)
            std::filesystem::remove(file.path(), gone);
    }
}

Bytes Compress(const Bytes& plain) {
    // Room for the worst case, as bytes that don't compress grow a little; the resize below cuts
    // it to what was used. The plain size isn't stored, so the caller must keep it for Decompress.
    Bytes packed(size_t(LZ4_compressBound(int(plain.size()))));
    const int size =
        LZ4_compress_HC(reinterpret_cast<const char*>(plain.data()), reinterpret_cast<char*>(packed.data()),
                        int(plain.size()), int(packed.size()), LZ4HC_CLEVEL_MIN);
    packed.resize(size_t(size));
    return packed;
}

Bytes Decompress(const Bytes& packed, size_t size) {
    Bytes plain(size);
    // The result is the number of bytes written, or negative for malformed input, so anything but
    // the expected size is an error.
    const int unpacked = LZ4_decompress_safe(reinterpret_cast<const char*>(packed.data()),
                                             reinterpret_cast<char*>(plain.data()), int(packed.size()), int(size));
    if (unpacked != int(size)) throw std::runtime_error("a kept file is damaged: empty the folder of kept files");
    return plain;
}

// The result of one call can be the start of the next: two pieces hashed in a row give the same as
// both joined. Empty input returns the start unchanged.
uint64_t Fingerprint(std::string_view bytes, uint64_t start) {
    for (const unsigned char byte : bytes) start = (start ^ byte) * 0x100000001b3;
    return start;
}

std::vector<Path> FilesBelow(const Path& folder, const std::vector<std::string>& endings) {
    std::vector<Path> files;
    if (!std::filesystem::exists(folder)) return files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        // Endings are compared with their dot and in exact case: ".svg" doesn't find "tree.SVG".
        const bool wanted = std::ranges::find(endings, entry.path().extension().string()) != endings.end();
        if (entry.is_regular_file() && wanted) files.push_back(entry.path());
    }
    std::ranges::sort(files);

    std::map<std::string, Path> byName;
    for (const Path& file : files) {
        // The stem leaves out folder and ending, so a/tree.svg and b/tree.svg collide. After a
        // failed emplace, `other` points to the file that came first.
        const auto [other, isNew] = byName.emplace(file.stem().string(), file);
        if (!isNew) {
            throw std::runtime_error(file.string() + ": has the same name as " + other->second.string() +
                                     "; content is found by its bare name, so give one of them another");
        }
    }
    return files;
}

void InParallel(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::mutex lock;
    std::string errors;
    {
        // The threads join at the end of this block, so all work is done before `errors` is read
        // without the lock.
        std::vector<std::jthread> workers;
        // The number of cores may be reported as 0, hence at least one thread; a count of 0 starts
        // none.
        for (size_t i = 0; i < std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())); i++) {
            workers.emplace_back([&] {
                // Each worker draws the next free number, so one long item doesn't hold up the
                // rest. Items finish in no fixed order, and a failed one doesn't stop the others.
                for (size_t item = next++; item < count; item = next++) {
                    try {
                        work(item);
                    } catch (const std::exception& error) {
                        std::lock_guard guard(lock);
                        errors += (errors.empty() ? "" : "\n") + std::string(error.what());
                    }
                }
            });
        }
    }
    if (!errors.empty()) throw std::runtime_error(errors);
}

}  // namespace Bake
