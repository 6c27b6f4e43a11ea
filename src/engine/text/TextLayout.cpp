#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/text/FontFace.h"
#include "engine/text/FontLibrary.h"

namespace Engine {
namespace {

bool EndsParagraph(char32_t character) {
    return character == '\n' || character == '\r' || character == 0x2028 || character == 0x2029;
}

}  // namespace

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        const auto first = static_cast<unsigned char>(text[i]);
        const int length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 0;
        char32_t character = length == 1 ? first : first & (0x7F >> length);
        bool whole = length > 0 && first < 0xF5 && i + length <= text.size();
        for (int k = 1; whole && k < length; ++k) {
            const auto next = static_cast<unsigned char>(text[i + k]);
            whole = (next & 0xC0) == 0x80;
            character = character << 6 | (next & 0x3F);
        }
        constexpr char32_t kLowest[] = {0, 0, 0x80, 0x800, 0x10000};
        const bool surrogate = character >= 0xD800 && character < 0xE000;
        whole = whole && character >= kLowest[length] && character <= 0x10FFFF && !surrogate;
        characters.push_back(whole ? character : 0xFFFD);
        i += whole ? length : 1;
    }
    return characters;
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width)
    : TextLayout(text, style, width, FontLibrary::Shared()) {}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width, FontLibrary& library) {
    const FontFace* font = library.Find(style.font);
    if (!font || text.empty() || style.size <= 0) return;

    const std::u32string characters = DecodeUtf8(text);
    const float lineHeight = font->GetAscent() + font->GetDescent();
    float baseline = -font->GetAscent();
    struct Line {
        size_t firstGlyph;
        float width;
    };
    std::vector<Line> lines;
    for (size_t begin = 0; begin <= characters.size();) {
        const size_t end =
            std::find_if(characters.begin() + begin, characters.end(), EndsParagraph) - characters.begin();
        const Paragraph paragraph(std::u32string_view(characters).substr(begin, end - begin), *font, library);
        const float lineWidth = width / style.size;
        size_t lineBegin = 0;
        for (const size_t lineEnd : style.alignment == TextAlignment::Center ? paragraph.BreakEvenLines(lineWidth)
                                                                             : paragraph.BreakLines(lineWidth)) {
            Paragraph::Line line = paragraph.ShapeLine(lineBegin, lineEnd);
            lines.push_back({glyphs.size(), line.width});
            for (ShapedGlyph& glyph : line.glyphs) {
                glyph.position.y += baseline;
                glyphs.push_back(glyph);
            }
            size.x = std::max(size.x, line.width);
            baseline -= lineHeight * style.lineSpacing;
            lineBegin = lineEnd;
        }
        const bool pair = end + 1 < characters.size() && characters[end] == '\r' && characters[end + 1] == '\n';
        begin = end + (pair ? 2 : 1);
    }

    const float lean = style.alignment == TextAlignment::Left ? 0 : style.alignment == TextAlignment::Center ? 0.5f : 1;
    for (size_t i = 0; i < lines.size(); ++i) {
        const size_t last = i + 1 < lines.size() ? lines[i + 1].firstGlyph : glyphs.size();
        const float shift = (size.x - lines[i].width) * lean;
        for (size_t k = lines[i].firstGlyph; k < last; ++k) glyphs[k].position.x += shift;
    }
    for (ShapedGlyph& glyph : glyphs) glyph.position *= style.size;
    lineCount = static_cast<int>(lines.size());
    size.y = lineHeight * (1 + (lineCount - 1) * style.lineSpacing);
    size *= style.size;
}

}  // namespace Engine
