#pragma once

#include <filesystem>

#include "TestFolder.h"
#include "serializer/files/SimpleFileInterface.h"

/// What is on the tablet at each moment between two changes of its files.
class Moments {
public:
    struct Moment {
        std::string folder, app, change;
    };

    explicit Moments(std::string tablet) : _tablet(std::move(tablet)) {}

    /// Unless nothing has changed since the last one.
    void Keep(const std::string& app, const std::string& change) {
        // Preferences are written on another thread: a file may be gone while it is being copied.
        for (int triesLeft = 100;; --triesLeft) {
            try {
                return TryToKeep(app, change);
            } catch (const std::filesystem::filesystem_error&) {
                if (triesLeft == 0) throw;
            }
        }
    }
    const std::vector<Moment>& GetAll() const { return _all; }
    void Clear() {
        for (const Moment& moment : std::exchange(_all, {})) std::filesystem::remove_all(moment.folder);
    }

private:
    void TryToKeep(const std::string& app, const std::string& change) {
        std::string state;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(_tablet))
            if (entry.is_regular_file() && entry.path().extension() != ".lock" && !IsCache(entry.path()))
                state += entry.path().string() + std::to_string(entry.file_size()) +
                         std::to_string(entry.last_write_time().time_since_epoch().count());
        if (_state == state) return;
        const std::string folder = _folder / std::to_string(_all.size());
        std::filesystem::remove_all(folder);
        std::filesystem::copy(_tablet, folder, std::filesystem::copy_options::recursive);
        _all.push_back({folder, app, change});
        _state = state;
    }
    bool IsCache(const std::filesystem::path& file) const { return file.string().starts_with(_tablet + "/cache"); }

    std::string _tablet, _state;
    TestFolder _folder;
    std::vector<Moment> _all;
};

/// The tablet's own files, with a look at each change.
class WatchedFiles : public Framework::Core::SimpleFileInterface {
public:
    WatchedFiles(const std::string& folder, std::function<void(const std::string&)> look)
        : SimpleFileInterface(folder), _look(std::move(look)) {}

    std::unique_ptr<Engine::Stream> CreateFile(const std::string& path) override {
        _look("before " + Name(path));
        return SimpleFileInterface::CreateFile(path);
    }
    void DeleteFile(const std::string& path) override {
        Change(Name(path), [&] { SimpleFileInterface::DeleteFile(path); });
    }
    void MoveFile(const std::string& from, const std::string& to) override {
        Change(Name(to), [&] { SimpleFileInterface::MoveFile(from, to); });
    }
    void ReplaceFile(const std::string& path, std::span<const uint8_t> content) override {
        Change(Name(path), [&] { SimpleFileInterface::ReplaceFile(path, content); });
    }
    void Apply(const std::vector<Framework::Core::FileChange>& changes) override {
        std::string names;
        for (const Framework::Core::FileChange& change : changes)
            names += (change.staged ? " " : " -") + Name(change.path);
        Change(names, [&] { SimpleFileInterface::Apply(changes); });
    }

private:
    static std::string Name(const std::string& path) { return std::filesystem::path(path).filename().string(); }
    void Change(const std::string& name, const std::function<void()>& change) {
        _look("before " + name);
        change();
        _look("after " + name);
    }

    std::function<void(const std::string&)> _look;
};
