#pragma once

#include <map>
#include <string>

#include "engine/content/ContentFiles.h"
#include "engine/device/Files.h"

/// The files about neighbour towns that can be served at home, each with its text.
inline std::map<std::string, std::string> ReadNeighbourFiles() {
    const std::filesystem::path folder = ContentFiles::DefaultFolder().parent_path() / "neighbours" / "f";
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files[std::filesystem::relative(entry.path(), folder).string()] = Files::ReadText(entry.path().string());
    return files;
}
