#include <pthread.h>
#include <unistd.h>

#include <chrono>
#include <exception>
#include <filesystem>
#include <thread>

#include "engine/core/Log.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/device/SafePath.h"
#include "engine/reflection/Json.h"
#include "serializer/files/ChangeJournal.h"
#include "serializer/files/ChangeList.h"
#include "serializer/files/SimpleFileInterface.h"

// A save changes several files: the room, the rooms that its things came from, what is shared. All new content is first
// brought beside its targets, with a list of the changes, and synced. Then the list is put in place; from that moment
// the save counts, and whoever comes next finishes it.
//
// The disk is waited for before that moment, and never again: file systems write renames and deletions down in their
// order, so no save outlives a loss of power without those before it, and the list can't be gone before the changes are
// there.

namespace Framework::Core {
namespace {

using namespace ChangeJournal;
namespace fs = std::filesystem;

constexpr int kAttempts = 3;     // to put a file in place
constexpr int kPatience = 2000;  // times that another app is asked for the lock
constexpr size_t kAtOnce = 16;   // files that the disk writes down

/// A thread that waits for the disk. The system keeps small stacks for the next threads; those of the usual size are made
/// and taken apart each time, which would cost more than all else that a save does at its end.
class DiskWait {
public:
    explicit DiskWait(std::function<void()> sync) : _sync(std::move(sync)) {
        constexpr size_t kStackSize = 256 << 10;
        pthread_attr_t small;
        pthread_attr_init(&small);
        pthread_attr_setstacksize(&small, kStackSize);
        _isRunning = pthread_create(&_thread, &small, &DiskWait::Run, this) == 0;
        pthread_attr_destroy(&small);
        if (!_isRunning) Run(this);
    }
    ~DiskWait() { End(); }
    /// An error of the work reaches the caller.
    void Join() {
        End();
        if (_error) std::rethrow_exception(_error);
    }

private:
    static void* Run(void* wait) {
        auto& self = *static_cast<DiskWait*>(wait);
        try {
            self._sync();
        } catch (...) {
            self._error = std::current_exception();
        }
        return nullptr;
    }
    void End() {
        if (std::exchange(_isRunning, false)) pthread_join(_thread, nullptr);
    }

    std::function<void()> _sync;
    std::exception_ptr _error;
    pthread_t _thread{};
    bool _isRunning = false;
};

std::unique_ptr<FileStream> OpenLock(const std::string& folder) {
    Files::CreateFolder(folder);
    return std::make_unique<FileStream>(Files::Join({folder, kLock}), FileStream::Mode::Create);
}

}  // namespace

ChangeJournal::Lock::Lock(std::unique_ptr<FileStream> file) : _file(std::move(file)) {
    for (int attempt = 0; !_file->TryLock(); ++attempt) {
        if (attempt == kPatience) throw std::ios_base::failure("Another app does not come to the end of its save");
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

void ChangeJournal::SyncAll(size_t count, const std::function<void(size_t index)>& sync) {
    for (size_t first = 0; first < count; first += kAtOnce) {
        std::vector<std::unique_ptr<DiskWait>> waits;
        for (size_t i = first; i < std::min(first + kAtOnce, count); ++i)
            waits.push_back(std::make_unique<DiskWait>([&, i] { sync(i); }));
        for (const auto& wait : waits) wait->Join();
    }
}

void SimpleFileInterface::ReplaceFile(const std::string& path, std::span<const uint8_t> content) {
    MakeWay(path);
    Files::Replace(path, content);
}

void SimpleFileInterface::Apply(const std::vector<FileChange>& changes) {
    const std::string folder = Files::Join({_rootPath, kFolder});
    const Lock lock(OpenLock(folder));
    FinishChanges(folder);
    if (changes.empty()) return;
    // What can't be carried out is refused as a whole, while nothing has changed yet.
    for (const FileChange& change : changes) {
        MakeWay(change.path);
        const std::string parent = fs::path(change.path).parent_path().string();
        if (access(parent.c_str(), W_OK) != 0)
            throw std::ios_base::failure("Nothing can be saved in " + parent,
                                         std::error_code(errno, std::generic_category()));
    }
    ChangeList list;
    std::vector<std::string> written;
    for (const FileChange& change : changes) {
        std::string content;
        if (change.staged) {
            content = std::to_string(list.entries.size());
            written.push_back(Files::Join({folder, content}));
            Files::Move(*change.staged, written.back());
        }
        list.entries.push_back({fs::path(change.path).lexically_relative(_rootPath).string(), content});
    }
    written.push_back(Files::Join({folder, "changes.new"}));
    const std::string text = Json::Write(list);
    FileStream listStream(written.back(), FileStream::Mode::Create);
    listStream.Write(text.data(), text.size());
    listStream.Close();
    SyncAll(written.size(), [&](size_t i) { FileStream(written[i], FileStream::Mode::OpenExisting).Sync(); });
    Files::Move(written.back(), Files::Join({folder, kList}));
    // From here on the save counts, whatever happens: nobody may hear that it failed.
    try {
        CarryOut(list, folder);
        Files::Delete(Files::Join({folder, kList}));
    } catch (const std::ios_base::failure& error) {
        // The next save begins with it. What has been carried out is not done again.
        Log::Info("A save waits for its end: " + std::string(error.what()));
    }
    Files::SyncFolder(folder);
}

void SimpleFileInterface::FinishInterruptedChanges() {
    const std::string folder = Files::Join({_rootPath, kFolder});
    if (!Files::Exists(Files::Join({folder, kList}))) return;
    const Lock lock(OpenLock(folder));
    FinishChanges(folder);
}

void SimpleFileInterface::PutInPlace(const std::string& target, const std::string& content) const {
    MakeWay(target);
    if (content.empty()) Files::Delete(target);
    // One that is missing was put in place before the kill.
    else if (Files::Exists(content))
        Files::Move(content, target);
}

void SimpleFileInterface::FinishChanges(const std::string& folder) const {
    const std::string listFile = Files::Join({folder, kList});
    if (!Files::Exists(listFile)) return;
    ChangeList list;
    const std::string text = Files::ReadText(listFile);
    try {
        list = Json::Read<ChangeList>(text).value_or(ChangeList());
    } catch (const Json::Error& error) {
        // An app that writes through the hub's service can't put the list in place in one step.
        Log::Info("A save was cut short before it counted: " + std::string(error.what()));
    }
    CarryOut(list, folder);
    Files::Delete(listFile);
}

void SimpleFileInterface::CarryOut(const ChangeList& list, const std::string& folder) const {
    for (const ChangeList::Entry& entry : list.entries) {
        // Other apps write the list too.
        if (!Files::StaysInside(_rootPath, entry.path) ||
            (!entry.content.empty() && !Files::StaysInside(folder, entry.content))) {
            Log::Error("An unfinished save names a file outside of its folder: " + entry.path);
            continue;
        }
        const std::string content = entry.content.empty() ? "" : Files::Join({folder, entry.content});
        for (int attempt = 1;; ++attempt) {
            try {
                PutInPlace(Files::Join({_rootPath, entry.path}), content);
                break;
            } catch (const std::exception& error) {
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
                if (attempt < kAttempts) continue;
                // The town must open all the same. The content is kept for whoever can help.
                Log::Error("A part of an unfinished save is set aside: " + std::string(error.what()));
                std::error_code ignored;
                if (!content.empty())
                    fs::rename(content, folder / fs::path(entry.path).filename().concat(".aside"), ignored);
                break;
            }
        }
    }
}

}  // namespace Framework::Core
