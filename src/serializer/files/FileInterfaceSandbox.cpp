#include "serializer/files/FileInterfaceSandbox.h"

#include <filesystem>
#include <ios>
#include <set>

#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"

namespace Framework::Core {
namespace {

namespace fs = std::filesystem;

void CheckPath(const std::string& path) {
    if (path.empty()) throw std::ios_base::failure("path is empty");
}

template <class Map>
auto* Find(Map& map, const std::string& key) {
    const auto found = std::find_if(map.begin(), map.end(), [&](const auto& entry) { return entry.first == key; });
    return found == map.end() ? nullptr : &found->second;
}

bool LiesIn(const std::string& path, const std::string& folder, SearchOption option) {
    const std::string parent = fs::path(path).parent_path().string();
    return parent == folder || (option == SearchOption::AllDirectories && parent.starts_with(folder + "/"));
}

}  // namespace

/// Reads the store's file until the first change, and from then on the staged copy.
class FileInterfaceSandbox::StagedStream : public Engine::Stream {
public:
    StagedStream(FileInterfaceSandbox& sandbox, std::string path)
        : _sandbox(sandbox), _path(std::move(path)), _stream(sandbox._originalFileInterface.OpenFile(_path)) {}

    int64_t GetPosition() const override { return _stream->GetPosition(); }
    void Seek(int64_t position) override { _stream->Seek(position); }
    int64_t GetLength() const override { return _stream->GetLength(); }
    size_t Read(void* data, size_t size) override { return _stream->Read(data, size); }
    void SetLength(int64_t length) override { Own().SetLength(length); }
    void Write(const void* data, size_t size) override { Own().Write(data, size); }
    void Flush() override { _stream->Flush(); }
    void Close() override { _stream->Close(); }

private:
    Engine::Stream& Own() {
        if (_isOwn) return *_stream;
        const int64_t position = _stream->GetPosition();
        _stream->Seek(0);
        const std::vector<uint8_t> content = _stream->ReadRest();
        _stream = std::make_unique<FileStream>(_sandbox.Stage(_path), FileStream::Mode::Create);
        _stream->Write(content.data(), content.size());
        _stream->Seek(position);
        _isOwn = true;
        return *_stream;
    }

    FileInterfaceSandbox& _sandbox;
    std::string _path;
    std::unique_ptr<Engine::Stream> _stream;
    bool _isOwn = false;
};

void FileInterfaceSandbox::Run(const std::function<void()>& work) {
    IFileInterface* original = AppFileInterface::GetFileInterface();
    if (!original) throw std::ios_base::failure("There is no file layer to save to");
    if (dynamic_cast<FileInterfaceSandbox*>(original)) return work();
    FileInterfaceSandbox sandbox(*original);
    sandbox.CreateDirectories();
    struct Restorer {
        IFileInterface* original;
        ~Restorer() { AppFileInterface::SetFileInterface(original); }
    } restorer{original};
    AppFileInterface::SetFileInterface(&sandbox);
    work();
    sandbox.Finish();
}

FileInterfaceSandbox::FileInterfaceSandbox(IFileInterface& original)
    : _originalFileInterface(original), _localCachePath(Files::Join({Device::Get().GetCacheFolder(), "SANDBOX"})) {
    Files::CreateFolder(_localCachePath);
    for (const std::string& file : Files::ListFiles(_localCachePath, Files::Levels::All)) Files::Delete(file);
}

void FileInterfaceSandbox::CreateDirectories() {
    for (const std::string& directory :
         _originalFileInterface.GetDirectories(RootPath(), "", SearchOption::AllDirectories))
        if (!directory.starts_with(_localCachePath)) Files::CreateFolder(GetMirror(directory));
}

std::string FileInterfaceSandbox::GetRelative(const std::string& path) const {
    return path.size() > RootPath().size() ? path.substr(RootPath().size() + 1) : std::string();
}
std::string FileInterfaceSandbox::GetMirror(const std::string& directory) const {
    return Files::Join({_localCachePath, GetRelative(directory)});
}

const std::string& FileInterfaceSandbox::Stage(const std::string& path) {
    auto* staged = Find(_originalToSandboxFile, path);
    if (!staged) staged = &_originalToSandboxFile.emplace_back(path, std::nullopt).second;
    // Numbers keep the names apart, however long or strange the original ones are.
    if (!*staged) {
        const std::string folder = GetMirror(fs::path(path).parent_path().string());
        Files::CreateFolder(folder);
        *staged = Files::Join({folder, std::to_string(++_lastNumber) + ".staged"});
    }
    return **staged;
}

std::unique_ptr<Engine::Stream> FileInterfaceSandbox::CreateFile(const std::string& path) {
    CheckPath(path);
    return std::make_unique<FileStream>(Stage(path), FileStream::Mode::Create);
}

std::unique_ptr<ILockFile> FileInterfaceSandbox::CreateLockFile(const std::string&) {
    throw std::ios_base::failure("Sandbox does not support locks");
}

std::unique_ptr<Engine::Stream> FileInterfaceSandbox::OpenFile(const std::string& path) {
    CheckPath(path);
    const auto* staged = Find(_originalToSandboxFile, path);
    if (!staged) return std::make_unique<StagedStream>(*this, path);
    if (!*staged) throw std::ios_base::failure(path + " does not exist");
    return std::make_unique<FileStream>(**staged, FileStream::Mode::OpenExisting);
}

void FileInterfaceSandbox::DeleteFile(const std::string& path) {
    CheckPath(path);
    if (auto* staged = Find(_originalToSandboxFile, path)) {
        if (*staged) Files::Delete(**staged);
        staged->reset();
    } else {
        _originalToSandboxFile.emplace_back(path, std::nullopt);
    }
}

bool FileInterfaceSandbox::FileExists(const std::string& path) const {
    CheckPath(path);
    const auto* staged = Find(_originalToSandboxFile, path);
    return staged ? staged->has_value() : _originalFileInterface.FileExists(path);
}

void FileInterfaceSandbox::CreateDirectory(const std::string& path) {
    CheckPath(path);
    bool* mark = Find(_directories, path);
    if (mark && *mark) return;
    Files::CreateFolder(GetMirror(path));
    if (mark)
        *mark = true;
    else
        _directories.emplace_back(path, true);
}

void FileInterfaceSandbox::DeleteDirectory(const std::string& path) {
    CheckPath(path);
    bool* mark = Find(_directories, path);
    if (!mark || !*mark) return;
    if (!fs::is_empty(GetMirror(path))) throw std::ios_base::failure("The folder is not empty: " + path);
    Files::DeleteFolder(GetMirror(path));
    *mark = false;
}

bool FileInterfaceSandbox::DirectoryExists(const std::string& path) const {
    CheckPath(path);
    const bool* mark = Find(_directories, path);
    return mark ? *mark : _originalFileInterface.DirectoryExists(path);
}

std::vector<std::string> FileInterfaceSandbox::GetFiles(const std::string& path, const std::string& filter,
                                                        SearchOption option) const {
    CheckPath(path);
    std::set<std::string> files;
    if (_originalFileInterface.DirectoryExists(path))
        for (std::string& file : _originalFileInterface.GetFiles(path, filter, option)) files.insert(std::move(file));
    for (const auto& [file, staged] : _originalToSandboxFile) {
        if (!staged)
            files.erase(file);
        else if (LiesIn(file, path, option) && file.find(filter) != std::string::npos)
            files.insert(file);
    }
    return {files.begin(), files.end()};
}

std::vector<std::string> FileInterfaceSandbox::GetDirectories(const std::string& path, const std::string& filter,
                                                              SearchOption option) const {
    CheckPath(path);
    std::set<std::string> directories;
    if (_originalFileInterface.DirectoryExists(path))
        for (std::string& directory : _originalFileInterface.GetDirectories(path, filter, option))
            directories.insert(std::move(directory));
    if (const std::string mirror = GetMirror(path); Files::FolderExists(mirror)) {
        const auto levels = option == SearchOption::AllDirectories ? Files::Levels::All : Files::Levels::One;
        for (const std::string& folder : Files::ListFolders(mirror, levels))
            if (folder.ends_with(filter))
                directories.insert(Files::Join({RootPath(), folder.substr(_localCachePath.size() + 1)}));
    }
    for (const auto& [directory, isCreated] : _directories)
        if (!isCreated) directories.erase(directory);
    return {directories.begin(), directories.end()};
}

void FileInterfaceSandbox::Finish() {
    for (const auto& [directory, isCreated] : _directories)
        if (isCreated && !_originalFileInterface.DirectoryExists(directory))
            _originalFileInterface.CreateDirectory(directory);
    std::vector<FileChange> changes;
    for (auto& [path, staged] : _originalToSandboxFile) changes.push_back({path, std::move(staged)});
    _originalToSandboxFile.clear();
    _originalFileInterface.Apply(changes);
    for (const auto& [directory, isCreated] : _directories)
        // The save counts by now. An empty folder does no harm.
        Guarded(nullptr, "A folder stays", [&, &folder = directory, isGone = !isCreated] {
            if (isGone && _originalFileInterface.DirectoryExists(folder))
                _originalFileInterface.DeleteDirectory(folder);
        });
    _directories.clear();
}

}  // namespace Framework::Core
