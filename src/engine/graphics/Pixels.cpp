#include "engine/graphics/Pixels.h"

#include <SDL_image.h>

#include "engine/core/Log.h"
#include "engine/graphics/PictureSize.h"

namespace Engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// Whether the head of a file announces more than `kLargestSide`, or hides how much it is. A small file can unpack to
/// gigabytes.
bool IsTooLargeFile(std::span<const uint8_t> file) {
    const std::optional<Vector2Int> size = ReadPictureSize(file);
    return !size || std::max(size->x, size->y) > Pixels::kLargestSide;
}

}  // namespace

std::optional<Pixels> Pixels::Decode(std::span<const uint8_t> file) {
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    if (!source) return std::nullopt;
    const bool isKnown = (IMG_isPNG(source) || IMG_isJPG(source)) && !IsTooLargeFile(file);
    Surface loaded(isKnown ? IMG_Load_RW(source, 0) : nullptr, SDL_FreeSurface);
    SDL_RWclose(source);
    if (!loaded || std::max(loaded->w, loaded->h) > kLargestSide) return std::nullopt;
    const Surface plain(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!plain) return std::nullopt;

    Pixels picture{{plain->w, plain->h}, std::vector<Color32>(static_cast<size_t>(plain->w) * plain->h)};
    for (int y = 0; y < plain->h; ++y)
        std::memcpy(&picture.data[static_cast<size_t>(plain->h - 1 - y) * plain->w],
                    static_cast<const char*>(plain->pixels) + static_cast<size_t>(y) * plain->pitch, plain->w * 4);
    return picture;
}

Pixels Pixels::Cut(RectInt area) const {
    Pixels part{{area.width, area.height}, {}};
    part.data.reserve(static_cast<size_t>(area.width) * area.height);
    for (int y = area.y; y < area.y + area.height; ++y)
        for (int x = area.x; x < area.x + area.width; ++x)
            part.data.push_back(At(std::clamp(x, 0, size.x - 1), std::clamp(y, 0, size.y - 1)));
    return part;
}

void Pixels::Paste(const Pixels& part, Vector2Int corner) {
    for (int y = 0; y < part.size.y; ++y)
        std::copy_n(&part.data[static_cast<size_t>(y) * part.size.x], part.size.x,
                    &data[static_cast<size_t>(corner.y + y) * size.x + corner.x]);
}

bool Pixels::SavePng(const std::filesystem::path& file) const {
    std::vector<Color32> fromTop(data.size());
    for (int y = 0; y < size.y; ++y)
        std::copy_n(&data[static_cast<size_t>(y) * size.x], size.x,
                    &fromTop[static_cast<size_t>(size.y - 1 - y) * size.x]);
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(fromTop.data(), size.x, size.y, 32, size.x * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), file.c_str()) == 0) return true;
    Log::Error("The picture " + file.string() + " could not be written: " + SDL_GetError());
    return false;
}

}  // namespace Engine
