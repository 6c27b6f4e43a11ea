#include "app/hub/AndroidSaveDataHandler.h"

#include <chrono>
#include <ios>
#include <thread>

#include "app/hub/CoreAppConnectionHandler.h"
#include "app/hub/FileInterfaceConnection.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/core/Debug.h"
#include "serializer/files/FileInterfaceExtensions.h"

namespace Framework::Core::App {
namespace {

constexpr size_t kBufferSize = 100000;
constexpr std::chrono::seconds kPatienceWithPlay(10);
constexpr const char* kRoomLock = "DiskAssets.lock";

/// Nobody else has the rooms of this store meanwhile. An app that was just put aside may still be saving.
std::unique_ptr<ILockFile> LockRooms(IFileInterface& files, const std::string& folderName) {
    const std::string folder = Files::Join({files.RootPath(), folderName});
    if (!files.DirectoryExists(folder)) files.CreateDirectory(folder);
    std::unique_ptr<ILockFile> lock = files.CreateLockFile(Files::Join({folder, kRoomLock}));
    const auto start = std::chrono::steady_clock::now();
    while (true) {
        try {
            lock->Lock();
            files.FinishInterruptedChanges();
            return lock;
        } catch (const std::ios_base::failure&) {
            if (std::chrono::steady_clock::now() - start > kPatienceWithPlay) throw;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

/// Lies beside the folder while it is being filled, so that a copy that was cut short is known for what it is.
std::string GetCopyMark(const IFileInterface& files, const std::string& folderName) {
    return Files::Join({files.RootPath(), folderName + ".copying"});
}

/// Its lock stays: somebody may hold it.
void EmptyFolder(IFileInterface& files, const std::string& folder) {
    for (const std::string& file : files.GetFiles(folder, "", SearchOption::AllDirectories))
        if (!file.ends_with(kRoomLock)) files.DeleteFile(file);
}

/// Whether the store waits for a town. One that has only lost its small saves keeps its rooms.
bool IsEmptyStore(IFileInterface& files, const std::string& folderName, const std::string& saveFileName) {
    const std::string rooms = Files::Join({files.RootPath(), folderName, "Rooms"});
    const std::string mark = GetCopyMark(files, folderName);
    const bool isMarked = files.FileExists(mark);
    if (AndroidSaveDataHandler::HaveSaveData(files, folderName, saveFileName)) {
        if (isMarked) files.DeleteFile(mark);  // only this step was missing
        return false;
    }
    return isMarked || !files.DirectoryExists(rooms) || files.GetFiles(rooms, "", SearchOption::AllDirectories).empty();
}

/// What another app lists may lead anywhere.
bool IsBelow(const std::string& path, const std::string& folder) {
    const std::filesystem::path parts = path;
    if (path.starts_with(folder + "/") && std::find(parts.begin(), parts.end(), "..") == parts.end()) return true;
    Debug::LogError("What lies outside of the shared folder is not copied: " + path);
    return false;
}

void RecreateDirectories(const std::string& folder, IFileInterface& from, IFileInterface& to) {
    const std::string target = to.RootPath() + folder.substr(from.RootPath().size());
    if (!to.DirectoryExists(target)) to.CreateDirectory(target);
    for (const std::string& inner : from.GetDirectories(folder, "", SearchOption::TopDirectoryOnly))
        if (IsBelow(inner, folder)) RecreateDirectories(inner, from, to);
}

void CopyContent(IFileInterface& from, const std::string& source, IFileInterface& to, const std::string& target) {
    const auto original = from.OpenFile(source);
    const auto copy = to.CreateFile(target);
    std::vector<uint8_t> buffer(kBufferSize);
    while (const size_t count = original->Read(buffer.data(), buffer.size())) copy->Write(buffer.data(), count);
    copy->Sync();
    copy->Close();
}

/// The app of the series that was played with last, or none.
FileInterfaceConnection::Pointer FindLatest(const std::vector<FileInterfaceConnection::Pointer>& others,
                                            const std::string& folderName, const std::string& saveFileName) {
    FileInterfaceConnection::Pointer latest;
    int64_t latestTime = 0;
    for (const auto& other : others) {
        Debug::LogInfo("Found other service with package name:" + other->GetPackageName());
        Guarded(nullptr, "An app can't be asked for its saves", [&] {
            const AndroidCoreAppFileInterface* files = other->GetFileInterface();
            if (!files) return Debug::LogError("Null file interface for " + other->GetPackageName());
            if (!AndroidSaveDataHandler::HaveSaveData(*files, folderName, saveFileName)) return;
            const int64_t time = files->LastModified(Files::Join({files->RootPath(), folderName, saveFileName}));
            if (latest && time <= latestTime) return;
            latest = other;
            latestTime = time;
        });
    }
    return latest;
}

void CopyLatest(IFileInterface& local, const std::string& folderName, const std::string& saveFileName) {
    const auto others = FileInterfaceConnection::GetOthers();
    Guarded(nullptr, "The rooms of another app can't be taken over", [&] {
        const auto latest = FindLatest(others, folderName, saveFileName);
        if (!latest) return Debug::LogInfo("No latest file interface!");
        Debug::LogInfo("Copying files from:" + latest->GetPackageName() + " to local save");
        AndroidSaveDataHandler::CopyShareContents(*latest->GetFileInterface(), local, folderName, saveFileName);
    });
    Debug::LogInfo("Disposing connections...");
}

void LogTime(std::chrono::steady_clock::time_point start) {
    const auto passed = std::chrono::steady_clock::now() - start;
    Debug::LogFormat("Copied in {0} milliseconds.",
                     std::chrono::duration_cast<std::chrono::milliseconds>(passed).count());
}

}  // namespace

void AndroidSaveDataHandler::CopySaveFiles(const std::string& folderName, const std::string& saveFileName) {
    IFileInterface* files = AppFileInterface::GetFileInterface();
    if (Device::Get().GetPlatform() != Platform::Android || !files) return;
    Guarded(nullptr, "The rooms that are there already can't be taken over", [&] {
        if (CoreAppConnectionHandler::IsCoreApp())
            CopySaveFromOthers(folderName, saveFileName, *files);
        else
            CopyLocalSaveToCore(folderName, saveFileName, *files);
    });
}

bool AndroidSaveDataHandler::HaveSaveData(const IFileInterface& files, const std::string& folderName,
                                          const std::string& saveFileName) {
    return files.FileExists(Files::Join({files.RootPath(), folderName, saveFileName}));
}

void AndroidSaveDataHandler::CopySaveFromOthers(const std::string& folderName, const std::string& saveFileName,
                                                IFileInterface& local) {
    if (!IsEmptyStore(local, folderName, saveFileName)) return;
    const auto start = std::chrono::steady_clock::now();
    CopyLatest(local, folderName, saveFileName);
    LogTime(start);
}

void AndroidSaveDataHandler::CopyLocalSaveToCore(const std::string& folderName, const std::string& saveFileName,
                                                 IFileInterface& core) {
    const auto* service = dynamic_cast<AndroidCoreAppFileInterface*>(&core);
    if (!service || service->IsLocal() || !IsEmptyStore(core, folderName, saveFileName)) return;
    IFileInterface& local = CoreAppConnectionHandler::GetLocalFiles();
    if (!HaveSaveData(local, folderName, saveFileName)) return;
    Debug::LogInfo("Copying files from to local save to core app!");
    const auto start = std::chrono::steady_clock::now();
    CopyShareContents(local, core, folderName, saveFileName);
    LogTime(start);
}

void AndroidSaveDataHandler::CopyShareContents(IFileInterface& from, IFileInterface& to, const std::string& folderName,
                                               const std::string& saveFileName) {
    const std::string source = Files::Join({from.RootPath(), folderName});
    const std::string target = Files::Join({to.RootPath(), folderName});
    const std::string mark = GetCopyMark(to, folderName);
    // Always the target first: two apps that begin at the same time don't wait for each other.
    const auto targetLock = LockRooms(to, folderName);
    const auto sourceLock = LockRooms(from, folderName);
    if (!IsEmptyStore(to, folderName, saveFileName)) return;  // another app was quicker
    FileInterfaceExtensions::WriteAllText(to, mark, "");
    try {
        EmptyFolder(to, target);
        RecreateDirectories(source, from, to);
        for (const std::string& file : from.GetFiles(source, "", SearchOption::AllDirectories)) {
            if (!IsBelow(file, source)) continue;
            const std::string inside = file.substr(source.size());
            if (inside != "/" + saveFileName && !inside.ends_with(kRoomLock))
                CopyContent(from, file, to, target + inside);
        }
        const std::string save = "/" + saveFileName;
        FileInterfaceExtensions::WriteAllBytes(to, target + save,
                                               FileInterfaceExtensions::ReadAllBytes(from, source + save));
    } catch (...) {
        Guarded(nullptr, "Half a copy can't be removed", [&] {
            EmptyFolder(to, target);
            to.DeleteFile(mark);
        });
        throw;
    }
    to.DeleteFile(mark);
}

}  // namespace Framework::Core::App
