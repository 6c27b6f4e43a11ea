#include "engine/text/TextBlock.h"

#include "engine/core/Log.h"
#include "engine/text/FontLibrary.h"

namespace Engine {
namespace {

/// Glyphs are kept in a few sizes only, each a quarter larger than the one before, and shrunk to fit.
int SharpSize(float pixels) {
    int size = 12;
    while (size < pixels && size < 256) size += size / 4;
    return size;
}

}  // namespace

const TextLayout& TextBlock::LayOut(const std::string& text, const TextStyle& style, float width,
                                    std::optional<Vector2> room) {
    const int version = FontLibrary::Shared().GetVersion();
    if (text != _text || style != _wanted || width != _width || room != _room || version != _libraryVersion) {
        _style = style;
        _layout = TextLayout(text, style, width);
        while (room && (_layout.size.x > room->x || _layout.size.y > room->y) && _style.size > 1) {
            _style.size *= 0.9f;
            _layout = TextLayout(text, _style, width);
        }
        _text = text;
        _wanted = style;
        _width = width;
        _room = room;
        _libraryVersion = version;
        _page = nullptr;
    }
    return _layout;
}

const std::vector<TextQuad>& TextBlock::GetQuads(float pixelsPerUnit, GlyphAtlas& atlas) {
    const float wanted = _style.size * pixelsPerUnit;
    // While a text shrinks for a moment, its larger glyphs do.
    const bool sharp = wanted <= _pixelSize || _pixelSize >= 256;
    if (_page && _page == atlas.GetPage() && sharp && wanted * 2 > _pixelSize) return _quads;

    const int pixelSize = SharpSize(wanted);
    if (_page && _page == atlas.GetPage() && pixelSize == _pixelSize) return _quads;
    if (!Draw(pixelSize, atlas)) {
        atlas.StartPage();
        if (!Draw(pixelSize, atlas)) Log::Warning("A text is too long to be drawn whole: " + _text.substr(0, 80));
    }
    return _quads;
}

bool TextBlock::Draw(int pixelSize, GlyphAtlas& atlas) {
    _pixelSize = pixelSize;
    _page = atlas.GetPage();
    _quads.clear();
    const float unit = _style.size / pixelSize;
    const float part = 1.0f / _page->GetSize();
    for (const ShapedGlyph& glyph : _layout.glyphs) {
        const GlyphAtlas::Glyph* drawn = atlas.Find(*glyph.face, glyph.glyph, pixelSize);
        if (!drawn) return false;
        const RectInt& pixels = drawn->pixels;
        if (pixels.width == 0) continue;
        _quads.push_back(
            {{glyph.position.x + drawn->left * unit, glyph.position.y + (drawn->top - pixels.height) * unit,
              pixels.width * unit, pixels.height * unit},
             {pixels.x * part, (pixels.y + pixels.height) * part, pixels.width * part, -pixels.height * part}});
    }
    return true;
}

}  // namespace Engine
