/*
 * Turns an SVG file into a cut-out block of pixels with its pivot and borders. DrawPicture reads
 * the size from the root element, lets SDL_image draw it enlarged, averages that down with Shrink,
 * fills clear pixels with nearby colours, finds the visible box and copies it out. Pivot and
 * borders are moved into the coordinates of that box. DrawPictureOnce wraps this in the cache and
 * rebuilds the picture from the kept entry.
 */
#include "Picture.h"

#include <SDL_image.h>

#include <cmath>
#include <cstring>
#include <memory>
#include <sstream>
#include <stdexcept>

#include "Kept.h"

namespace Bake {
namespace {

/// The rasteriser's own edges show steps on slow curves; drawn larger and averaged, they don't.
constexpr int kOversampling = 3;

/// Colours reach this far into what is invisible, so that filtering finds no foreign colour beside an edge.
constexpr int kColorReach = 4;

/// An attribute of the root element, or nothing.
std::string RootAttribute(const std::string& svg, const std::string& name) {
    const size_t root = svg.find("<svg");
    const size_t end = svg.find('>', root);
    // The blank before the name keeps "width" from being found inside "stroke-width". The
    // attribute must therefore follow a space and use double quotes.
    const size_t start = svg.find(" " + name + "=\"", root);
    if (root == svg.npos || start == svg.npos || start > end) return {};
    const size_t value = start + name.size() + 3;
    return svg.substr(value, svg.find('"', value) - value);
}

std::vector<float> Numbers(const Path& file, const std::string& svg, const std::string& attribute, size_t count) {
    std::istringstream text(RootAttribute(svg, attribute));
    std::vector<float> numbers;
    for (float number; text >> number;) numbers.push_back(number);
    // A missing attribute gives an empty list, for the caller to judge. Reading stops at anything
    // but a number, so "120px" leaves text behind and throws.
    if (!text.eof() || (!numbers.empty() && numbers.size() != count)) {
        throw std::runtime_error(file.string() + ": " + attribute + " needs " + std::to_string(count) +
                                 (count == 1 ? " number" : " numbers"));
    }
    return numbers;
}

// Laid over the surface's bytes and copied whole into `Picture::pixels`, so it has to remain four
// bytes in this order.
struct Pixel {
    uint8_t r, g, b, a;
};

/// Averages each block of the large drawing into one pixel; colours count by their opacity.
std::vector<Pixel> Shrink(const SDL_Surface& large, int width, int height) {
    std::vector<Pixel> small(size_t(width) * height);
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            uint32_t r = 0, g = 0, b = 0, a = 0;
            for (int row = y * kOversampling; row < (y + 1) * kOversampling; row++) {
                // Rows are found by `pitch`, since a surface may have spare bytes at the end of
                // each.
                const auto* line = reinterpret_cast<const Pixel*>(static_cast<const uint8_t*>(large.pixels) +
                                                                  size_t(row) * large.pitch);
                for (int column = x * kOversampling; column < (x + 1) * kOversampling; column++) {
                    const Pixel p = line[column];
                    r += p.r * p.a, g += p.g * p.a, b += p.b * p.a, a += p.a;
                }
            }
            constexpr uint32_t kSamples = kOversampling * kOversampling;
            // Dividing by the summed opacity keeps edges from darkening: three solid red samples
            // and six clear ones give red 255 with an opacity of 765 / 9 = 85.
            const auto average = [a](uint32_t sum) { return uint8_t(a ? (sum + a / 2) / a : 0); };
            small[size_t(y) * width + x] = {average(r), average(g), average(b), uint8_t((a + kSamples / 2) / kSamples)};
        }
    }
    return small;
}

/// Gives invisible pixels the colour of their visible neighbours, ring by ring.
void SpreadColors(std::vector<Pixel>& pixels, int width, int height) {
    std::vector<uint8_t> colored(pixels.size());
    for (size_t i = 0; i < pixels.size(); i++) colored[i] = pixels[i].a > 0;
    for (int ring = 0; ring < kColorReach; ring++) {
        // Pixels reached in this ring are marked only after it; otherwise a colour would run on
        // along the row in a single pass.
        std::vector<size_t> reached;
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) {
                const size_t here = size_t(y) * width + x;
                if (colored[here]) continue;
                int r = 0, g = 0, b = 0, count = 0;
                for (int j = std::max(0, y - 1); j <= std::min(height - 1, y + 1); j++) {
                    for (int i = std::max(0, x - 1); i <= std::min(width - 1, x + 1); i++) {
                        const size_t there = size_t(j) * width + i;
                        if (!colored[there]) continue;
                        r += pixels[there].r, g += pixels[there].g, b += pixels[there].b, count++;
                    }
                }
                if (!count) continue;
                // Opacity remains 0, so VisibleBox still takes the pixel for empty.
                pixels[here] = {uint8_t(r / count), uint8_t(g / count), uint8_t(b / count), 0};
                reached.push_back(here);
            }
        }
        for (const size_t i : reached) colored[i] = true;
    }
}

struct Box {
    int left, top, right, bottom;
};

/// What is visible, with a clear pixel around it: a turned picture then has soft edges. Where the drawing itself runs
/// to its border, the cut is sharp, so that tiles join without a seam.
Box VisibleBox(const std::vector<Pixel>& pixels, int width, int height) {
    // Starts inside out, so that the first visible pixel sets all four sides. Right and bottom lie
    // one past the last pixel: columns 10 to 19 give 10 and 20, then 9 and 21 with the margin.
    Box box{width, height, 0, 0};
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            if (!pixels[size_t(y) * width + x].a) continue;
            box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x + 1),
                   std::max(box.bottom, y + 1)};
        }
    }
    return {std::max(0, box.left - 1), std::max(0, box.top - 1), std::min(width, box.right + 1),
            std::min(height, box.bottom + 1)};
}

}  // namespace

Picture DrawPicture(const Path& file, const std::string& svg, int density) {
    const std::vector<float> widthUnits = Numbers(file, svg, "width", 1), heightUnits = Numbers(file, svg, "height", 1);
    // Whole units give a whole number of pixels at any density.
    if (widthUnits.empty() || heightUnits.empty() || std::fmod(widthUnits[0], 1) || std::fmod(heightUnits[0], 1)) {
        throw std::runtime_error(file.string() + ": width and height must be whole numbers of SVG units");
    }
    const int width = int(widthUnits[0]) * density, height = int(heightUnits[0]) * density;

    SDL_RWops* stream = SDL_RWFromConstMem(svg.data(), int(svg.size()));
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> large(
        IMG_LoadSizedSVG_RW(stream, width * kOversampling, height * kOversampling), SDL_FreeSurface);
    // Closed before the check, so that a failed drawing doesn't leave it open.
    SDL_RWclose(stream);
    if (!large) throw std::runtime_error(file.string() + ": " + SDL_GetError());
    // Shrink reads the full enlarged size and takes the bytes as r, g, b, a. A smaller surface
    // would send it past the end, and another format would mix up the channels.
    if (large->format->format != SDL_PIXELFORMAT_RGBA32 || large->w < width * kOversampling ||
        large->h < height * kOversampling) {
        throw std::runtime_error(file.string() + ": width and height must have the proportions of the viewBox");
    }
    std::vector<Pixel> pixels = Shrink(*large, width, height);
    SpreadColors(pixels, width, height);
    const Box box = VisibleBox(pixels, width, height);
    if (box.right <= box.left || box.bottom <= box.top) throw std::runtime_error(file.string() + ": shows nothing");

    Picture picture;
    picture.name = file.stem().string();
    picture.width = box.right - box.left;
    picture.height = box.bottom - box.top;
    const std::vector<float> pivot = Numbers(file, svg, "data-pivot", 2);
    // The default is the middle of the whole drawing, not of the cut: 64 pixels wide with 10 cut
    // off at the left gives 22.
    picture.pivotX = (pivot.empty() ? float(width) / 2 : pivot[0] * float(density)) - float(box.left);
    picture.pivotY = (pivot.empty() ? float(height) / 2 : pivot[1] * float(density)) - float(box.top);
    if (const std::vector<float> border = Numbers(file, svg, "data-border", 4); !border.empty()) {
        const float cut[] = {float(box.left), float(box.top), float(width - box.right), float(height - box.bottom)};
        // What was cut off no longer belongs to the border: 8 units at density 2 are 16 pixels,
        // and 5 cut away leave 11. If the cut took more than the border, 0 remains.
        for (size_t i = 0; i < 4; i++) picture.border[i] = std::max(0.f, border[i] * float(density) - cut[i]);
    }
    picture.pixels.resize(size_t(picture.width) * picture.height * 4);
    for (int y = 0; y < picture.height; y++) {
        std::memcpy(&picture.pixels[size_t(y) * picture.width * 4], &pixels[size_t(y + box.top) * width + box.left],
                    size_t(picture.width) * 4);
    }
    return picture;
}

Picture DrawPictureOnce(const Path& file, int density, const Path& cache, uint64_t key) {
    const std::string svg = ReadText(file), name = file.stem().string();
    // Text, density and `key` all enter the fingerprint, so a change in one of them has the
    // picture drawn anew.
    Kept kept = MakeOnce(cache, name + ".svg", Fingerprint(svg, key + uint64_t(density)), [&]() -> Kept {
        const Picture picture = DrawPicture(file, svg, density);
        return {{{"size", {picture.width, picture.height}},
                 {"pivot", {picture.pivotX, picture.pivotY}},
                 {"border", picture.border}},
                Compress(picture.pixels)};
    });
    const auto& size = kept.head.at("size");
    const auto& pivot = kept.head.at("pivot");
    // Fields are filled by position and must follow their order in `Picture`. A fresh drawing
    // comes through here too, so both ways give the same result.
    Picture picture{name, size.at(0), size.at(1), pivot.at(0), pivot.at(1), kept.head.at("border"), {}};
    // The unpacked size isn't kept, but follows from width and height at four bytes a pixel.
    picture.pixels = Decompress(kept.data, size_t(picture.width) * picture.height * 4);
    return picture;
}

}  // namespace Bake
