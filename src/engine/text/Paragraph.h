#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

namespace Engine {

class FontFace;
class FontLibrary;

/// A glyph and the pen's position at which it is drawn, in parts of the font size.
struct ShapedGlyph {
    const FontFace* face;
    uint32_t glyph;
    Vector2 position;
};

/// One paragraph on its way to the screen: which face writes each character, which way it runs, where a line may end.
class Paragraph {
public:
    Paragraph(std::u32string_view text, const FontFace& font, FontLibrary& library);

    /// The first character after each line when no line may be wider than this; the last entry is the text's length.
    /// Lines end between words, and inside a word only where it is wider than a whole line.
    std::vector<size_t> BreakLines(float width) const;

    struct Line {
        std::vector<ShapedGlyph> glyphs;  // from left to right
        float width = 0;                  // without the blanks at its end
    };
    Line ShapeLine(size_t begin, size_t end) const;

private:
    /// Characters in a row that one face writes in one direction.
    struct Run {
        size_t begin, end;
        const FontFace* face;
        uint32_t script;
        int8_t level;  // odd: from right to left
    };
    struct Cluster {
        size_t character;
        float advance;
    };

    void FindDirections();
    void FindRuns(const FontFace& font, FontLibrary& library);
    void FindBreaks();
    float ShapeRun(const Run& run, size_t begin, size_t end, float pen, std::vector<ShapedGlyph>* glyphs,
                   std::vector<Cluster>* clusters) const;
    size_t WithoutBlanks(size_t begin, size_t end) const;

    std::u32string _text;
    std::string _language;
    std::vector<int8_t> _levels;
    std::vector<char> _breaks;
    std::vector<Run> _runs;
};

}  // namespace Engine
