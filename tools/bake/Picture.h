#pragma once

#include <array>

#include "Files.h"

namespace Bake {

/// An SVG file as pixels: red, green, blue and straight opacity, the first row on top, cut to what is visible.
struct Picture {
    std::string name;
    int width = 0, height = 0;
    float pivotX = 0, pivotY = 0;      // pixels from the top left of what is left after the cut
    std::array<float, 4> border = {};  // left, top, right, bottom: the parts that a sliced picture never stretches
    Bytes pixels;
};

/// Draws an SVG file at so many pixels for each of its units. Its root element may name the point it turns about and
/// its unstretched borders, in SVG units from the top left: data-pivot="x y", data-border="left top right bottom".
Picture DrawPicture(const Path& file, const std::string& svg, int density);

/// The same, or taken from the cache folder. The key stands for all else the pixels depend on.
Picture DrawPictureOnce(const Path& file, int density, const Path& cache, uint64_t key);

}  // namespace Bake
