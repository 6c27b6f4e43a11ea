#pragma once

#include <nlohmann/json.hpp>

#include "Files.h"

namespace Bake {

/// Where pictures come from, and how they are drawn.
struct PictureJob {
    int density;        // pixels for each SVG unit
    uint64_t bakerKey;  // a changed baker draws everything again
    Path cache;
};

/// The pages of one folder of pictures.
struct PageGroup {
    /// The game's list of them: {"pages": [...], "pictures": [...]}. Pictures name their page by its place in this group.
    nlohmann::json index;
    /// Each page at full and at half size, compressed.
    std::vector<std::pair<Bytes, Bytes>> pages;
};

/// Draws and packs only if one of the pictures is new, changed or gone.
PageGroup MakePages(const std::string& name, const std::vector<Path>& pictures, const PictureJob& job);

}  // namespace Bake
