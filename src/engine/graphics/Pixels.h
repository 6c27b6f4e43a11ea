#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector.h"

namespace Engine {

/// A picture in memory, row by row from the bottom. Colours are not multiplied by their opacity.
struct Pixels {
    /// Larger pictures than any tablet could show are not worth their memory: files come from other apps too.
    static constexpr int kLargestSide = 16384;

    Vector2Int size;
    std::vector<Color32> data;

    Color32 At(int x, int y) const { return data[static_cast<size_t>(y) * size.x + x]; }

    /// A part of it; what lies outside repeats the edge.
    Pixels Cut(RectInt area) const;
    /// Puts a smaller picture into it, which must fit.
    void Paste(const Pixels& part, Vector2Int corner);

    /// Reads a PNG or JPEG file's bytes; none where they hold no picture.
    static std::optional<Pixels> Decode(std::span<const uint8_t> file);
    /// Logs and answers false where the file can't be written.
    bool SavePng(const std::filesystem::path& file) const;
};

}  // namespace Engine
