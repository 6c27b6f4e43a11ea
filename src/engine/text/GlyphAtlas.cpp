/*
 * Packs glyph pictures into rows on a square page and sends only the changed rows to the texture.
 * Find returns a known glyph or draws and places a new one; when it returns null, the caller has
 * to call StartPage and look up its glyphs again, because that drops every known place.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>

#include "engine/text/FontFace.h"

namespace Engine {
namespace {

/// Smoothed drawing reads one pixel beyond a glyph's edge, which must be empty.
constexpr int kGap = 1;

}  // namespace

void GlyphPage::Add(RectInt place, const std::vector<uint8_t>& coverage) {
    for (int y = 0; y < place.height; ++y)
        std::copy_n(coverage.data() + y * place.width, place.width, _coverage.data() + (place.y + y) * _size + place.x);
    ++_version;
    // Equal bounds mean that nothing waits for upload. Without this start, the minimum below would
    // stay at row 0 after Prepare.
    if (_firstNewRow == _endOfNewRows) _firstNewRow = place.y;
    _firstNewRow = std::min(_firstNewRow, place.y);
    _endOfNewRows = std::max(_endOfNewRows, place.y + place.height);
}

GpuTexture* GlyphPage::Prepare() {
    if (!_texture.Exists()) {
        _texture.Create({_size, _size}, TextureFormat::Alpha8);
        _firstNewRow = 0;
        _endOfNewRows = _size;
    }
    if (_firstNewRow < _endOfNewRows)
        _texture.Upload(0, {0, _firstNewRow, _size, _endOfNewRows - _firstNewRow},
                        _coverage.data() + _firstNewRow * _size);
    _firstNewRow = _endOfNewRows = 0;
    return &_texture;
}

GlyphAtlas::GlyphAtlas(int smallestPage, int largestPage)
    : _largestPage(largestPage), _page(std::make_shared<GlyphPage>(smallestPage)) {}

GlyphAtlas& GlyphAtlas::Shared() {
    static GlyphAtlas atlas;
    return atlas;
}

void GlyphAtlas::StartPage() {
    _page = std::make_shared<GlyphPage>(std::min(_page->GetSize() * 2, _largestPage));
    _glyphs.clear();
    _rowX = _rowY = _rowHeight = 0;
}

bool GlyphAtlas::Place(int width, int height, RectInt& place) {
    // Neighbours share the gap between them: a glyph 10 wide at _rowX 0 takes pixels 1 to 10,
    // _rowX becomes 11, and the next glyph starts at 12.
    if (_rowX + width + 2 * kGap > _page->GetSize()) {
        _rowY += _rowHeight;
        _rowX = _rowHeight = 0;
    }
    if (_rowX + width + 2 * kGap > _page->GetSize() || _rowY + height + 2 * kGap > _page->GetSize()) return false;
    place = {_rowX + kGap, _rowY + kGap, width, height};
    _rowX += width + kGap;
    _rowHeight = std::max(_rowHeight, height + kGap);
    return true;
}

const GlyphAtlas::Glyph* GlyphAtlas::Find(const FontFace& face, uint32_t glyph, int pixelSize) {
    // Glyph below bit 24, size from bit 24, face from bit 40: keys stay distinct while sizes are
    // below 65536 and glyph numbers below 2^24.
    const uint64_t key =
        static_cast<uint64_t>(face.GetIdentifier()) << 40 | static_cast<uint64_t>(pixelSize) << 24 | glyph;
    if (const auto known = _glyphs.find(key); known != _glyphs.end()) return &known->second;

    const GlyphPicture picture = face.Draw(glyph, pixelSize);
    Glyph drawn{{}, picture.left, picture.top};
    // A blank takes no room but is still remembered, so it isn't drawn again.
    if (picture.width > 0 && picture.height > 0) {
        if (!Place(picture.width, picture.height, drawn.pixels)) return nullptr;
        _page->Add(drawn.pixels, picture.coverage);
    }
    return &_glyphs.emplace(key, drawn).first->second;
}

}  // namespace Engine
