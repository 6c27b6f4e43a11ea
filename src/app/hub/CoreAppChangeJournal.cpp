#include <ios>

#include "app/hub/AndroidCoreAppFileInterface.h"
#include "engine/device/Files.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"
#include "serializer/files/ChangeJournal.h"
#include "serializer/files/ChangeList.h"

// The service can't move a file into its place. So the content is copied there, and what was to be moved goes last: a
// copy that was cut short is made again. A file that is replaced is deleted first, so whoever is reading the old one
// reads it to its end.

namespace Framework::Core::App {
namespace {

using namespace ChangeJournal;

std::string InJournal(const std::string& name) { return std::string("/") + kFolder + "/" + name; }

std::unique_ptr<FileStream> WriteNew(FileService& service, const std::string& path, std::span<const uint8_t> content) {
    std::unique_ptr<FileStream> file = service.CreateFile(path);
    file->SetLength(0);
    file->Write(content.data(), content.size());
    file->Flush();
    return file;
}
void SyncFiles(const std::vector<std::unique_ptr<FileStream>>& files) {
    SyncAll(files.size(), [&](size_t i) { files[i]->Sync(); });
}

ChangeList ReadChangeList(FileService& service) {
    const std::vector<uint8_t> text = service.OpenFile(InJournal(kList))->ReadRest();
    try {
        return Json::Read<ChangeList>({reinterpret_cast<const char*>(text.data()), text.size()}).value_or(ChangeList());
    } catch (const Json::Error& error) {
        Debug::LogInfo("A save was cut short before it counted: " + std::string(error.what()));
        return {};
    }
}

/// Other apps write the list too.
bool LeadsOut(const std::string& path) {
    const std::filesystem::path relative = path;
    return relative.is_absolute() || std::find(relative.begin(), relative.end(), "..") != relative.end();
}

void DeleteIfThere(FileService& service, const std::string& path) {
    if (!service.Exists(path)) return;
    service.OpenFile(path);  // refuses a folder: it would go with all that is in it
    service.Delete(path);
}

/// Requires the lock. After an error the list is still there.
void CarryOut(FileService& service) {
    if (!service.Exists(InJournal(kList))) return;
    const ChangeList list = ReadChangeList(service);
    std::vector<std::unique_ptr<FileStream>> written;
    for (const ChangeList::Entry& entry : list.entries) {
        const std::string target = "/" + entry.path;
        if (LeadsOut(entry.path) || LeadsOut(entry.content)) {
            Debug::LogError("An unfinished save names a file outside of its folder: " + entry.path);
        } else if (entry.content.empty()) {
            DeleteIfThere(service, target);
        } else if (service.Exists(InJournal(entry.content))) {
            // Otherwise the hub itself has moved it before it was killed.
            const std::vector<uint8_t> content = service.OpenFile(InJournal(entry.content))->ReadRest();
            DeleteIfThere(service, target);
            written.push_back(WriteNew(service, target, content));
        }
    }
    SyncFiles(written);
    service.Delete(InJournal(kList));
    for (const ChangeList::Entry& entry : list.entries)
        if (!entry.content.empty() && !LeadsOut(entry.content) && service.Exists(InJournal(entry.content)))
            service.Delete(InJournal(entry.content));
}

}  // namespace

std::shared_ptr<FileService> AndroidCoreAppFileInterface::GetService() const {
    std::shared_ptr<FileService> service;
    {
        const std::lock_guard guard(_lock);
        service = _clientFileService;
    }
    if (!service) throw std::ios_base::failure("Object was disposed");
    if (_isHalfDone) {
        const Lock lock(service->CreateFile(InJournal(kLock)));
        CarryOut(*service);
        _isHalfDone = false;
    }
    return service;
}

void AndroidCoreAppFileInterface::FinishInterruptedChanges() {
    const auto service = GetService();
    if (!service->Exists(InJournal(kList))) return;
    const Lock lock(service->CreateFile(InJournal(kLock)));
    CarryOut(*service);
}

void AndroidCoreAppFileInterface::ReplaceFile(const std::string& path, std::span<const uint8_t> content) {
    Save({{ToServicePath(path), [content] { return std::vector<uint8_t>(content.begin(), content.end()); }}});
}

void AndroidCoreAppFileInterface::Apply(const std::vector<FileChange>& changes) {
    std::vector<Change> wanted;
    for (const FileChange& change : changes) {
        wanted.push_back({ToServicePath(change.path), nullptr});
        if (change.staged) wanted.back().read = [&change] { return Files::Read(*change.staged); };
    }
    Save(wanted);
    // They count by now. What stays here is cleared away before the next save.
    std::error_code ignored;
    for (const FileChange& change : changes)
        if (change.staged) std::filesystem::remove(*change.staged, ignored);
}

void AndroidCoreAppFileInterface::Save(const std::vector<Change>& changes) {
    const auto service = GetService();
    const Lock lock(service->CreateFile(InJournal(kLock)));
    CarryOut(*service);
    if (changes.empty()) return;
    ChangeList list;
    std::vector<std::unique_ptr<FileStream>> written;
    for (const Change& change : changes) {
        std::string content;
        if (change.read) {
            content = std::to_string(list.entries.size());
            written.push_back(WriteNew(*service, InJournal(content), change.read()));
        }
        list.entries.push_back({change.servicePath.substr(1), content});
    }
    SyncFiles(written);
    written.clear();
    const std::string text = Json::Write(list);
    // A list that is not there to its last letter is none: no beginning of it can be read.
    std::unique_ptr<FileStream> listFile;
    try {
        listFile = WriteNew(*service, InJournal(kList), {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    } catch (const std::ios_base::failure&) {
        // It may have come to its last letter all the same, and would count.
        DeleteIfThere(*service, InJournal(kList));
        throw;
    }
    // From here on the save counts, whatever happens.
    try {
        listFile->Sync();
        CarryOut(*service);
    } catch (const std::ios_base::failure& error) {
        _isHalfDone = true;
        Debug::LogInfo("A save waits for its end: " + std::string(error.what()));
    }
}

}  // namespace Framework::Core::App
