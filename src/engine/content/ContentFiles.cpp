#include "engine/content/ContentFiles.h"

#include <SDL_filesystem.h>
#include <SDL_rwops.h>

#include <algorithm>
#include <memory>

#include "engine/core/Log.h"

namespace Engine {

std::filesystem::path ContentFiles::DefaultFolder() {
    const std::unique_ptr<char, decltype(&SDL_free)> program(SDL_GetBasePath(), SDL_free);
    return std::filesystem::path(program ? program.get() : "") / "content";
}

ContentFiles::ContentFiles(std::filesystem::path folder) : _folder(std::move(folder)) {
    std::error_code error;
    std::vector<std::string> files;
    const auto options = std::filesystem::directory_options::follow_directory_symlink;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder, options, error))
        if (entry.is_regular_file(error)) files.push_back(entry.path().lexically_relative(_folder).generic_string());
    std::sort(files.begin(), files.end());
    for (const std::string& file : files) {
        const std::filesystem::path path = file;
        if (!path.has_parent_path() || path.extension() == ".md") continue;
        auto& found = _byName[path.begin()->string() + "/" + path.stem().string()];
        if (!found.empty() && path.extension() == ".json")
            Log::Warning("content/" + file + " has the same name as content/" + found.front());
        found.push_back(file);
    }
}

const std::string* ContentFiles::Find(std::string_view kind, std::string_view path) const {
    const std::string_view name = BareName(path);
    const auto found = _byName.find(std::string(kind) + "/" + std::string(name));
    if (found == _byName.end()) return nullptr;
    for (const std::string& file : found->second) {
        const std::string_view whole = std::string_view(file).substr(0, file.find_last_of('.'));
        const size_t rest = whole.size() - std::min(whole.size(), path.size());
        if (whole.ends_with(path) && (rest == 0 || whole[rest - 1] == '/')) return &file;
    }
    // Stored paths may name folders of another time: the bare name counts.
    return &found->second.front();
}

std::vector<std::string> ContentFiles::GetNames(std::string_view kind) const {
    const std::string start = std::string(kind) + "/";
    std::vector<std::string> names;
    for (auto entry = _byName.lower_bound(start); entry != _byName.end() && entry->first.starts_with(start); ++entry)
        names.push_back(entry->first.substr(start.size()));
    return names;
}

std::optional<std::string> ContentFiles::Read(const std::string& file) const {
    size_t size = 0;
    // SDL also reads the files that a tablet keeps inside the installed package.
    const std::unique_ptr<void, decltype(&SDL_free)> data(SDL_LoadFile((_folder / file).string().c_str(), &size),
                                                          SDL_free);
    if (!data) {
        Log::Error("content/" + file + " can't be read: " + SDL_GetError());
        return {};
    }
    return std::string(static_cast<const char*>(data.get()), size);
}

std::unique_ptr<JsonDocument> ContentFiles::Parse(const std::string& file) const {
    const std::optional<std::string> text = Read(file);
    if (!text) return nullptr;
    auto document = std::make_unique<JsonDocument>(*text);
    if (document->IsValid()) return document;
    Log::Error("content/" + file + " is damaged: " + document->error);
    return nullptr;
}

}  // namespace Engine
