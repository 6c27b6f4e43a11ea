#pragma once

#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/text/Paragraph.h"

namespace Engine {

class FontLibrary;

enum class TextAlignment { Left, Center, Right };

struct TextStyle {
    std::string font;       // a font file's name without ending; empty: the town's own font
    float size = 14;        // from the bottom to the top of a line, about
    float lineSpacing = 1;  // times the height of a line
    TextAlignment alignment = TextAlignment::Left;

    bool operator==(const TextStyle&) const = default;
};

/// A text with every glyph in its place: shaped, in reading order, broken into lines. Places are in the unit of the
/// style's size, from the upper left corner, y up.
struct TextLayout {
    static constexpr float kUnlimited = std::numeric_limits<float>::infinity();

    TextLayout() = default;
    /// Lines end at line breaks, and where they would grow wider than the width.
    TextLayout(std::string_view text, const TextStyle& style, float width = kUnlimited);
    TextLayout(std::string_view text, const TextStyle& style, float width, FontLibrary& library);

    std::vector<ShapedGlyph> glyphs;
    Vector2 size;  // of all lines together; aligned lines lean on the widest
    int lineCount = 0;
};

/// The text as whole characters; bytes that are none read as U+FFFD.
std::u32string DecodeUtf8(std::string_view text);

}  // namespace Engine
