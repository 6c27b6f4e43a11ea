#include <chrono>
#include <filesystem>
#include <set>
#include <thread>

#include "engine/core/Log.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/reflection/Json.h"
#include "serializer/files/ChangeList.h"
#include "serializer/files/SimpleFileInterface.h"

// A save changes several files: the room, the rooms that its things came from, what is shared. All new content is first
// brought beside its targets and synced. Then a list of the changes is put in place; from that moment the save counts,
// and whoever comes next finishes it.

namespace Framework::Core {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kFolder = "SaveInProgress";
constexpr std::string_view kList = "changes.json";

/// Other apps write the list too: a path may not lead out of the root.
bool StaysInside(const fs::path& path) {
    return !path.empty() && path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
}

/// The folder of the save in progress belongs to one app at a time, also to one that only keeps its own settings while
/// another one plays. An app that is killed lets go of it; one that the tablet froze in the middle is not waited for
/// for ever.
class JournalLock {
public:
    explicit JournalLock(const std::string& folder)
        : _file((Files::CreateFolder(folder), Files::Join({folder, "lock"})), FileStream::Mode::Create) {
        for (int attempt = 0; !_file.TryLock(); ++attempt) {
            if (attempt == kAttempts) throw std::ios_base::failure("Another app does not come to the end of its save");
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }

private:
    static constexpr int kAttempts = 2000;
    FileStream _file;
};

/// Carries out the list that lies in the folder, if there is one.
void FinishChanges(const std::string& root, const std::string& folder);

}  // namespace

void SimpleFileInterface::ReplaceFile(const std::string& path, std::span<const uint8_t> content) {
    Files::Replace(path, content);
}

void SimpleFileInterface::Apply(const std::vector<FileChange>& changes) {
    const std::string folder = Files::Join({_rootPath, kFolder});
    const JournalLock lock(folder);
    FinishChanges(_rootPath, folder);
    if (changes.empty()) return;
    ChangeList list;
    for (const FileChange& change : changes) {
        std::string content;
        if (change.staged) {
            content = std::to_string(list.entries.size());
            const std::string here = Files::Join({folder, content});
            Files::Move(*change.staged, here);
            FileStream(here, FileStream::Mode::OpenExisting).Sync();
        }
        list.entries.push_back({fs::path(change.path).lexically_relative(_rootPath).string(), content});
    }
    Files::SyncFolder(folder);
    Files::ReplaceText(Files::Join({folder, kList}), Json::Write(list));
    FinishChanges(_rootPath, folder);
}

void SimpleFileInterface::FinishInterruptedChanges() {
    const std::string folder = Files::Join({_rootPath, kFolder});
    const JournalLock lock(folder);
    FinishChanges(_rootPath, folder);
}

namespace {

void FinishChanges(const std::string& root, const std::string& folder) {
    const std::string listFile = Files::Join({folder, kList});
    if (!Files::Exists(listFile)) return;
    ChangeList list;
    try {
        list = Json::Read<ChangeList>(Files::ReadText(listFile)).value_or(ChangeList());
    } catch (const Json::Error& error) {
        Log::Error("The list of an unfinished save can't be read: " + std::string(error.what()));
    }
    std::set<std::string> folders;
    for (const ChangeList::Entry& entry : list.entries) {
        if (!StaysInside(entry.path) || (!entry.content.empty() && !StaysInside(entry.content))) {
            Log::Error("An unfinished save names a file outside of its folder: " + entry.path);
            continue;
        }
        const std::string target = Files::Join({root, entry.path});
        const std::string content = Files::Join({folder, entry.content});
        // One that is missing was put in place before the kill.
        if (entry.content.empty())
            Files::Delete(target);
        else if (Files::Exists(content))
            Files::Move(content, target);
        folders.insert(fs::path(target).parent_path());
    }
    for (const std::string& changed : folders) Files::SyncFolder(changed);
    Files::Delete(listFile);
}

}  // namespace

}  // namespace Framework::Core
