#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// One glyph of a text as it is drawn.
struct TextQuad {
    Rect place;  // in the text's own unit, from its upper left corner, y up
    Rect part;   // of the page, from 0 to 1; the page stands on its head, so the height is negative
};

/// A text that stays on the screen. It is laid out again only when the text, its style or its width change, and drawn
/// again only when it grows on the screen: a text that stands still costs nothing.
class TextBlock {
public:
    /// The letters are smaller than the style says where the text would be larger than its room.
    const TextLayout& LayOut(const std::string& text, const TextStyle& style, float width = TextLayout::kUnlimited,
                             std::optional<Vector2> room = {});

    /// All glyphs, from one page, sharp at this many screen pixels for one unit of the text.
    const std::vector<TextQuad>& GetQuads(float pixelsPerUnit, GlyphAtlas& atlas = GlyphAtlas::Shared());
    /// The page of the last quads.
    const std::shared_ptr<GlyphPage>& GetPage() const { return _page; }

private:
    bool Draw(int pixelSize, GlyphAtlas& atlas);

    std::string _text;
    TextStyle _wanted, _style;  // as it was asked for, and as it fits
    float _width = 0;
    std::optional<Vector2> _room;
    int _libraryVersion = -1;
    TextLayout _layout;

    int _pixelSize = 0;
    std::vector<TextQuad> _quads;
    std::shared_ptr<GlyphPage> _page;
};

}  // namespace Engine
