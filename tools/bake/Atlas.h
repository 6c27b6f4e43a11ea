#pragma once

#include "Picture.h"

namespace Bake {

/// One texture full of pictures.
struct AtlasPage {
    struct Place {
        const Picture* picture;
        int x, y;  // of the picture's top left
    };
    int width = 0, height = 0;
    std::vector<Place> places;

    /// The page's pixels. Each picture's edge is repeated around it, so filtering at its border finds itself.
    Bytes Paint() const;
};

/// Puts pictures on as few and as small pages as it can.
std::vector<AtlasPage> PackPages(const std::vector<const Picture*>& pictures);

}  // namespace Bake
