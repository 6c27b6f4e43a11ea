#include "engine/text/GlyphAtlas.h"

#include <algorithm>

#include "engine/text/FontFace.h"

namespace Engine {
namespace {

/// Smoothed drawing reads one pixel beyond a glyph's edge, which must be empty.
constexpr int kGap = 1;

}  // namespace

GlyphAtlas::GlyphAtlas(int smallestPage, int largestPage)
    : _largestPage(largestPage), _page(std::make_shared<GlyphPage>(smallestPage)) {}

GlyphAtlas& GlyphAtlas::Shared() {
    static GlyphAtlas atlas;
    return atlas;
}

void GlyphAtlas::StartPage() {
    _page = std::make_shared<GlyphPage>(std::min(_page->size * 2, _largestPage));
    _glyphs.clear();
    _rowX = _rowY = _rowHeight = 0;
}

bool GlyphAtlas::Place(int width, int height, RectInt& place) {
    if (_rowX + width + 2 * kGap > _page->size) {
        _rowY += _rowHeight;
        _rowX = _rowHeight = 0;
    }
    if (_rowX + width + 2 * kGap > _page->size || _rowY + height + 2 * kGap > _page->size) return false;
    place = {_rowX + kGap, _rowY + kGap, width, height};
    _rowX += width + kGap;
    _rowHeight = std::max(_rowHeight, height + kGap);
    return true;
}

const GlyphAtlas::Glyph* GlyphAtlas::Find(const FontFace& face, uint32_t glyph, int pixelSize) {
    const uint64_t key =
        static_cast<uint64_t>(face.Identifier()) << 40 | static_cast<uint64_t>(pixelSize) << 24 | glyph;
    if (const auto known = _glyphs.find(key); known != _glyphs.end()) return &known->second;

    const GlyphPicture picture = face.Draw(glyph, pixelSize);
    Glyph drawn{{}, picture.left, picture.top};
    if (picture.width > 0 && picture.height > 0) {
        if (!Place(picture.width, picture.height, drawn.pixels)) return nullptr;
        for (int y = 0; y < picture.height; ++y)
            std::copy_n(picture.coverage.data() + y * picture.width, picture.width,
                        _page->coverage.data() + (drawn.pixels.y + y) * _page->size + drawn.pixels.x);
        ++_page->version;
    }
    return &_glyphs.emplace(key, drawn).first->second;
}

}  // namespace Engine
