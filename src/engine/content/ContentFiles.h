#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/JsonDocument.h"

namespace Engine {

/// The text files of the town's content, found by name. A folder below content/ holds each kind: scenes/, templates/,
/// assets/, texts/. Inside of them files may be sorted into further folders, so their names are unique.
class ContentFiles {
public:
    /// The folder beside the running program.
    static std::filesystem::path DefaultFolder();
    /// The last part of a path: by it everything in the content is known.
    static std::string_view BareName(std::string_view path) { return path.substr(path.find_last_of('/') + 1); }

    explicit ContentFiles(std::filesystem::path folder = DefaultFolder());

    const std::filesystem::path& GetFolder() const { return _folder; }
    /// A file of that kind by its name or by a path that ends with its name, both without extension: "kitchen",
    /// "rooms/kitchen". The answer is its path below the folder: "scenes/rooms/kitchen.json".
    const std::string* Find(std::string_view kind, std::string_view path) const;
    /// The names of all files of that kind, sorted.
    std::vector<std::string> GetNames(std::string_view kind) const;
    /// The whole file; nothing, and a line in the log, where it can't be read.
    std::optional<std::string> Read(const std::string& file) const;
    /// The same, parsed. Nothing, and one line in the log, where it is missing or damaged. Any thread may do it.
    std::unique_ptr<JsonDocument> Parse(const std::string& file) const;

private:
    std::filesystem::path _folder;
    std::map<std::string, std::vector<std::string>, std::less<>> _byName;  // "scenes/kitchen" -> files
};

}  // namespace Engine
