#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/graphics/gpu/GpuTexture.h"
#include "engine/math/Rect.h"

namespace Engine {

class FontFace;

/// A square picture that holds the glyphs of many texts.
class GlyphPage {
public:
    explicit GlyphPage(int size) : _size(size), _coverage(size * size) {}

    int GetSize() const { return _size; }
    /// From 0 to 255, top row first.
    const std::vector<uint8_t>& GetCoverage() const { return _coverage; }
    /// Rises with every glyph that joins the page.
    int GetVersion() const { return _version; }

    void Add(RectInt place, const std::vector<uint8_t>& coverage);
    /// The page on the graphics chip, with its latest glyphs.
    GpuTexture* Prepare();

private:
    const int _size;
    std::vector<uint8_t> _coverage;
    int _version = 0;
    GpuTexture _texture;
    int _firstNewRow = 0, _endOfNewRows = 0;
};

/// Draws each glyph once for each size and keeps it on a page. A full page makes way for a new, larger one. Whoever
/// still shows texts from the old page keeps it alive until they are drawn anew.
class GlyphAtlas {
public:
    explicit GlyphAtlas(int smallestPage = 512, int largestPage = 2048);
    static GlyphAtlas& Shared();

    struct Glyph {
        RectInt pixels;  // on the page, y down; empty for a blank
        int left, top;   // from the pen to the upper left corner of the pixels, y up
    };
    /// None when the current page has no room left.
    const Glyph* Find(const FontFace& face, uint32_t glyph, int pixelSize);

    const std::shared_ptr<GlyphPage>& GetPage() const { return _page; }
    void StartPage();

private:
    bool Place(int width, int height, RectInt& place);

    int _largestPage;
    std::shared_ptr<GlyphPage> _page;
    std::unordered_map<uint64_t, Glyph> _glyphs;
    // Glyphs stand in rows, left to right.
    int _rowX = 0, _rowY = 0, _rowHeight = 0;
};

}  // namespace Engine
