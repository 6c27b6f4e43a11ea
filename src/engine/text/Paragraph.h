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
    /// The same number of lines, but about equally long: so no single word is left over for the last one.
    std::vector<size_t> BreakEvenLines(float width) const;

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
    void FindDirections();
    void FindRuns(const FontFace& font, FontLibrary& library);
    void FindBreaks();
    /// Calls `visit(glyph, character, advance)` for each glyph and answers where the pen stands behind the last one.
    template <class Visit>
    float ShapeRun(const Run& run, size_t begin, size_t end, float pen, const Visit& visit) const;
    void MeasureCharacters();
    /// Chinese and Japanese write without blanks: a line may end there, but better at the next comma.
    bool IsInsidePhrase(size_t place) const;
    size_t WithoutBlanks(size_t begin, size_t end) const;

    std::u32string _text;
    std::string _language;
    std::vector<int8_t> _levels;
    std::vector<char> _breaks;
    std::vector<Run> _runs;
    /// How far each character moves the pen. Several glyphs of one letter, or one glyph of several letters, count at
    /// the first letter: no line ends inside.
    struct Advance {
        float width = 0;
        bool startsGlyph = false;
    };
    std::vector<Advance> _advances;
};

}  // namespace Engine
