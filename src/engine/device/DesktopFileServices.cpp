#include "engine/device/DesktopFileServices.h"

#include <algorithm>
#include <cassert>
#include <filesystem>
#include <thread>

namespace Engine {
namespace {

/// A folder that another app shares.
class SharedFolder : public FileService {
public:
    explicit SharedFolder(std::string root) : _root(std::move(root)) {}

    std::unique_ptr<FileStream> CreateFile(const std::string& path) override {
        const std::string full = Find(path);
        return std::make_unique<FileStream>(
            full, Files::Exists(full) ? FileStream::Mode::OpenExisting : FileStream::Mode::Create);
    }
    std::unique_ptr<FileStream> OpenFile(const std::string& path) override {
        return std::make_unique<FileStream>(Find(path), FileStream::Mode::OpenExisting);
    }
    bool Exists(const std::string& path) override {
        const std::string full = Find(path);
        return Files::Exists(full) || Files::FolderExists(full);
    }
    void Delete(const std::string& path) override {
        const std::string full = Find(path);
        if (Files::FolderExists(full))
            Files::DeleteFolder(full);
        else
            Files::Delete(full);
    }
    void CreateFolder(const std::string& path) override { Files::CreateFolder(Find(path)); }
    std::vector<std::string> ListFiles(const std::string& folder, const std::string& filter, Levels levels) override {
        std::vector<std::string> files = Files::ListFiles(Find(folder), levels);
        std::erase_if(files, [&](const std::string& file) { return !file.ends_with(filter); });
        return CutRoot(std::move(files));
    }
    std::vector<std::string> ListFolders(const std::string& folder, const std::string& filter, Levels levels) override {
        std::vector<std::string> folders = CutRoot(Files::ListFolders(Find(folder), levels));
        std::erase_if(folders, [&](const std::string& path) { return path.find(filter) == std::string::npos; });
        return folders;
    }
    int64_t GetLastModified(const std::string& path) override {
        std::error_code error;
        const auto time = std::filesystem::last_write_time(Find(path), error);
        if (error) throw std::ios_base::failure(path + " has no time", error);
        return time.time_since_epoch().count();
    }

private:
    /// Whoever is bound sees what is shared, and nothing else.
    std::string Find(const std::string& path) const {
        const std::filesystem::path inside = std::filesystem::path(path).relative_path();
        if (!path.starts_with('/') || std::find(inside.begin(), inside.end(), "..") != inside.end())
            throw std::ios_base::failure(path + " is not in the shared folder");
        return inside.empty() ? _root : Files::Join({_root, inside.string()});
    }
    std::vector<std::string> CutRoot(std::vector<std::string> paths) const {
        for (std::string& path : paths) path.erase(0, _root.size());
        return paths;
    }

    std::string _root;
};

}  // namespace

class DesktopFileServices::Binding : public ServiceBinding {
public:
    Binding(DesktopFileServices& home, std::string package, std::string folder, ServiceListener& listener)
        : package(std::move(package)), _home(home), _thread([this, folder, &listener] {
              if (folder.empty())
                  listener.NullBinding();
              else
                  listener.Connected(std::make_shared<SharedFolder>(folder));
              std::unique_lock lock(_state);
              _changed.wait(lock, [this] { return _hasDied || _isDropped; });
              const bool tells = !_isDropped;
              lock.unlock();
              if (tells) listener.Died();
          }) {}
    ~Binding() override {
        {
            const std::lock_guard guard(_home._lock);
            std::erase(_home._bindings, this);
        }
        Set(_isDropped);
        _thread.join();
    }
    void Die() { Set(_hasDied); }

    const std::string package;

private:
    void Set(bool& flag) {
        const std::lock_guard guard(_state);
        flag = true;
        _changed.notify_all();
    }

    DesktopFileServices& _home;
    std::mutex _state;
    std::condition_variable _changed;
    bool _hasDied = false, _isDropped = false;
    std::thread _thread;  // begins when everything above is there
};

DesktopFileServices::~DesktopFileServices() { assert(_bindings.empty() && "A binding outlives its device"); }

void DesktopFileServices::Start(const std::string& package, const std::string& folder) {
    const std::lock_guard guard(_lock);
    _folders[package] = folder;
}

void DesktopFileServices::End(const std::string& package) {
    const std::lock_guard guard(_lock);
    _folders.erase(package);
    for (Binding* binding : _bindings)
        if (binding->package == package) binding->Die();
}

std::vector<std::string> DesktopFileServices::GetPackages() const {
    const std::lock_guard guard(_lock);
    std::vector<std::string> packages;
    for (const auto& [package, folder] : _folders) packages.push_back(package);
    return packages;
}

std::unique_ptr<ServiceBinding> DesktopFileServices::Bind(const std::string& package, ServiceListener& listener) {
    const std::lock_guard guard(_lock);
    const auto found = _folders.find(package);
    if (found == _folders.end()) return nullptr;
    auto binding = std::make_unique<Binding>(*this, package, found->second, listener);
    _bindings.push_back(binding.get());
    return binding;
}

}  // namespace Engine
