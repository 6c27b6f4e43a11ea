/*
 * Counts page space in grid cells instead of pixels, so that borders and alignment come out of the
 * packing by themselves. PackPages turns pictures into rectangles whose id is their index in the
 * list, tries them on pages of growing width with FillPage, keeps the best page and goes on with
 * what is left over. Paint runs later and reads the pixels through the pointers in the places, so
 * the pictures must outlive the pages.
 */
#include "Atlas.h"

#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace Bake {
namespace {

/// Old tablets take no larger texture.
constexpr int kLargestPage = 2048;

/// Pictures start at multiples of this and keep as much distance to their neighbours, so that two halvings of a page
/// still mix no two pictures.
constexpr int kGrid = 4;

// The border on both sides is included before rounding up to whole cells: 10 pixels need 18 with
// their borders, so (10 + 8 + 3) / 4 = 5 cells, or 20 pixels.
int Cells(int pixels) { return (pixels + 2 * kGrid + kGrid - 1) / kGrid; }

/// Packs what fits and returns the rest.
std::vector<stbrp_rect> FillPage(AtlasPage& page, std::vector<stbrp_rect> cells,
                                 const std::vector<const Picture*>& pictures) {
    stbrp_context context;
    std::vector<stbrp_node> nodes(size_t(page.width / kGrid));
    stbrp_init_target(&context, page.width / kGrid, page.height / kGrid, nodes.data(), int(nodes.size()));
    stbrp_pack_rects(&context, cells.data(), int(cells.size()));
    int used = 0;
    for (const stbrp_rect& cell : cells) {
        if (!cell.was_packed) continue;
        // One cell further in, to leave room for the border: cell 0 puts the picture at pixel 4.
        // The id is used rather than the position in `cells`, as that list shrinks from page to
        // page.
        page.places.push_back({pictures[size_t(cell.id)], (cell.x + 1) * kGrid, (cell.y + 1) * kGrid});
        used = std::max(used, (cell.y + cell.h) * kGrid);
    }
    // Packing ran on the full height; the page now ends below its lowest cell.
    page.height = used;
    std::erase_if(cells, [](const stbrp_rect& cell) { return cell.was_packed; });
    return cells;
}

/// As graphics chips take pixels: the lowest row first, and colours multiplied by their opacity.
Bytes MakeReady(const Bytes& pixels, int width) {
    Bytes ready(pixels.size());
    const size_t stride = size_t(width) * 4;
    for (size_t row = 0; row < pixels.size(); row += stride) {
        const uint8_t* from = &pixels[row];
        uint8_t* to = &ready[pixels.size() - stride - row];
        for (size_t i = 0; i < stride; i++) {
            // i | 3 is the index of the opacity in the same pixel: 7 for bytes 4 to 7.
            const int opacity = from[i | 3];
            to[i] = (i & 3) == 3 ? from[i] : uint8_t((from[i] * opacity + 127) / 255);
        }
    }
    return ready;
}

}  // namespace

Bytes AtlasPage::Paint() const {
    Bytes pixels(size_t(width) * height * 4);
    for (const Place& place : places) {
        const Picture& picture = *place.picture;
        // Rows above and below the picture are clamped to its first and last one. As each row also
        // repeats its end pixels sideways, the corners are filled too.
        for (int y = -kGrid; y < picture.height + kGrid; y++) {
            const uint8_t* from = &picture.pixels[size_t(std::clamp(y, 0, picture.height - 1)) * picture.width * 4];
            uint8_t* to = &pixels[(size_t(place.y + y) * width + place.x) * 4];
            std::memcpy(to, from, size_t(picture.width) * 4);
            for (int x = 1; x <= kGrid; x++) {
                std::memcpy(to - x * 4, from, 4);
                std::memcpy(to + (picture.width + x - 1) * 4, from + (picture.width - 1) * 4, 4);
            }
        }
    }
    return MakeReady(pixels, width);
}

std::vector<AtlasPage> PackPages(const std::vector<const Picture*>& pictures) {
    std::vector<stbrp_rect> cells;
    for (size_t i = 0; i < pictures.size(); i++) {
        const int width = Cells(pictures[i]->width), height = Cells(pictures[i]->height);
        // Borders count, so 2040 pixels are the most a side can have. This check also lets the
        // loop below end: whatever passes it fits on an empty page of the largest size, so each
        // round places at least one picture.
        if (std::max(width, height) * kGrid > kLargestPage) {
            throw std::runtime_error("The picture " + pictures[i]->name + " is larger than an atlas page");
        }
        cells.push_back({int(i), width, height});
    }
    std::vector<AtlasPage> pages;
    while (!cells.empty()) {
        // The smallest page that takes all that is left, or else a full one.
        AtlasPage best;
        std::vector<stbrp_rect> rest;
        for (int width = 256; width <= kLargestPage; width *= 2) {
            AtlasPage page{width, kLargestPage, {}};
            std::vector<stbrp_rect> left = FillPage(page, cells, pictures);
            const bool smaller = page.width * page.height < best.width * best.height;
            // Fewer pictures left over counts first, then the smaller area; at a tie the narrower
            // page stays, as it was tried first.
            if (best.places.empty() || left.size() < rest.size() || (left.size() == rest.size() && smaller)) {
                best = std::move(page);
                rest = std::move(left);
            }
        }
        pages.push_back(std::move(best));
        cells = std::move(rest);
    }
    return pages;
}

}  // namespace Bake
