/*
 * Lays out one paragraph in parts of the font size. The constructor works out what does not depend
 * on the line width: direction levels, runs of one face, script and level, places to break, and
 * the width of each character. BreakLines and BreakEvenLines then find line ends from these widths
 * without shaping again, and ShapeLine shapes the pieces of one line and puts them in the order
 * seen on the screen.
 */
#include "engine/text/Paragraph.h"

#include <fribidi.h>
#include <hb.h>
#include <linebreak.h>

#include <algorithm>

#include "engine/text/FontFace.h"
#include "engine/text/FontLibrary.h"

namespace Engine {
namespace {

hb_script_t ScriptOf(char32_t character) {
    return hb_unicode_script(hb_unicode_funcs_get_default(), static_cast<hb_codepoint_t>(character));
}

bool IsBlank(char32_t character) { return character == ' ' || character == '\t' || character == 0x3000; }

/// Marks, joiners and the like have no place of their own: they stay with the character before them.
bool Clings(char32_t character) {
    const auto category = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
           category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK || category == HB_UNICODE_GENERAL_CATEGORY_FORMAT;
}

// U+30FC has the common script in Unicode, so the script test alone would miss it.
bool IsEastAsian(char32_t character) {
    const hb_script_t script = ScriptOf(character);
    return script == HB_SCRIPT_HAN || script == HB_SCRIPT_HIRAGANA || script == HB_SCRIPT_KATAKANA ||
           character == 0x30FC;  // lengthens a vowel
}

/// The signs tell Japanese and Korean texts; others are in the language of the library.
std::string LanguageOf(std::u32string_view text, const std::string& language) {
    // The first telling sign decides. Han characters alone leave the library's language, while one
    // hiragana sign among them makes the text Japanese.
    for (const char32_t character : text) {
        const hb_script_t script = ScriptOf(character);
        if (script == HB_SCRIPT_HIRAGANA || script == HB_SCRIPT_KATAKANA) return "ja";
        if (script == HB_SCRIPT_HANGUL) return "ko";
    }
    return language;
}

}  // namespace

Paragraph::Paragraph(std::u32string_view text, const FontFace& font, FontLibrary& library)
    : _text(text), _language(LanguageOf(text, library.GetLanguage())) {
    // A tab is as good as four blanks in a line that is not a table.
    for (size_t tab = _text.find(U'\t'); tab != std::u32string::npos; tab = _text.find(U'\t', tab))
        _text.replace(tab, 1, U"    ");
    // The tabs have to be replaced first, since all that follows is indexed by place in _text.
    // Runs need the levels, and measuring needs the runs.
    FindDirections();
    FindRuns(font, library);
    FindBreaks();
    MeasureCharacters();
}

void Paragraph::FindDirections() {
    const auto length = static_cast<FriBidiStrIndex>(_text.size());
    const auto* characters = reinterpret_cast<const FriBidiChar*>(_text.data());
    std::vector<FriBidiCharType> types(length);
    std::vector<FriBidiBracketType> brackets(length);
    _levels.resize(length);
    fribidi_get_bidi_types(characters, length, types.data());
    fribidi_get_bracket_types(characters, length, types.data(), brackets.data());
    // FRIBIDI_PAR_ON takes the paragraph's direction from its first strong character. Even levels
    // run left to right, odd ones right to left; a failure makes the whole text level 0.
    FriBidiParType direction = FRIBIDI_PAR_ON;
    const bool found = fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction,
                                                           reinterpret_cast<FriBidiLevel*>(_levels.data()));
    if (!found) std::fill(_levels.begin(), _levels.end(), 0);
}

void Paragraph::FindRuns(const FontFace& font, FontLibrary& library) {
    // Blanks, digits and signs belong to the script around them: the one before, at the start the one that follows.
    auto script = HB_SCRIPT_LATIN;
    for (const char32_t character : _text) {
        const hb_script_t own = ScriptOf(character);
        if (own == HB_SCRIPT_COMMON || own == HB_SCRIPT_INHERITED || own == HB_SCRIPT_UNKNOWN) continue;
        script = own;
        break;
    }
    for (size_t i = 0; i < _text.size(); ++i) {
        const hb_script_t own = ScriptOf(_text[i]);
        const bool neutral = own == HB_SCRIPT_COMMON || own == HB_SCRIPT_INHERITED || own == HB_SCRIPT_UNKNOWN;
        if (!neutral) script = own;
        const FontFace* before = _runs.empty() ? nullptr : _runs.back().face;
        const FontFace* face = before;
        // A clinging character keeps the face before it even if that face lacks it, since in
        // another face it could not join its base.
        if (Clings(_text[i])) {
            if (_runs.empty()) face = &font;
        } else if (!neutral || !before || !before->Has(_text[i])) {
            // Neutral characters come here only if there is no face before them that can draw
            // them, so a blank does not split a run needlessly. The result can be null; such a run
            // is kept, and ShapeRun passes over it.
            face = library.FaceFor(font, _text[i], script, _language);
        }
        if (_runs.empty() || face != before || _runs.back().script != script || _runs.back().level != _levels[i])
            _runs.push_back({i, i, face, script, _levels[i]});
        _runs.back().end = i + 1;
    }
}

void Paragraph::FindBreaks() {
    static const bool prepared = (init_linebreak(), true);
    (void)prepared;
    _breaks.resize(_text.size());
    set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(_text.data()), _text.size(), _language.c_str(),
                         _breaks.data());
    // Korean has blanks between its words, and a child reads them more easily in one piece.
    for (size_t i = 0; i + 1 < _text.size(); ++i) {
        if (ScriptOf(_text[i]) == HB_SCRIPT_HANGUL && ScriptOf(_text[i + 1]) == HB_SCRIPT_HANGUL)
            _breaks[i] = LINEBREAK_NOBREAK;
    }
}

template <class Visit>
float Paragraph::ShapeRun(const Run& run, size_t begin, size_t end, float pen, const Visit& visit) const {
    if (!run.face) return pen;
    hb_buffer_t* buffer = hb_buffer_create();
    // The characters around the piece decide how its first and last letters join.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(_text.data()), static_cast<int>(_text.size()),
                        static_cast<unsigned>(begin), static_cast<int>(end - begin));
    hb_buffer_set_direction(buffer, run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, static_cast<hb_script_t>(run.script));
    hb_buffer_set_language(buffer, hb_language_from_string(_language.c_str(), -1));
    hb_shape(run.face->GetShaping(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const float unit = run.face->GetShapingUnit();
    // Glyphs come from left to right on the screen even in right-to-left runs, so adding up
    // advances works for both. The cluster is an index into the whole of _text, because the buffer
    // was given the whole text and the offset of the piece.
    for (unsigned i = 0; i < count; ++i) {
        const Vector2 place(pen + positions[i].x_offset * unit, positions[i].y_offset * unit);
        const float advance = positions[i].x_advance * unit;
        visit(ShapedGlyph{run.face, infos[i].codepoint, place}, infos[i].cluster, advance);
        pen += advance;
    }
    hb_buffer_destroy(buffer);
    return pen;
}

void Paragraph::MeasureCharacters() {
    _advances.resize(_text.size());
    for (const Run& run : _runs)
        ShapeRun(run, run.begin, run.end, 0, [this](const ShapedGlyph&, size_t character, float advance) {
            // Widths add up on the character that starts a cluster. Where two letters share one
            // glyph, the first has the whole width and the second has 0 with startsGlyph false,
            // which keeps BreakLines from cutting the glyph apart.
            _advances[character].width += advance;
            _advances[character].startsGlyph = true;
        });
}

size_t Paragraph::WithoutBlanks(size_t begin, size_t end) const {
    while (end > begin && IsBlank(_text[end - 1])) --end;
    return end;
}

bool Paragraph::IsInsidePhrase(size_t place) const {
    return place > 0 && place < _text.size() && IsEastAsian(_text[place - 1]) && IsEastAsian(_text[place]);
}

// Returns the index after each line's last character. The final one is the text's length, so an
// empty text gives one empty line.
std::vector<size_t> Paragraph::BreakLines(float width) const {
    struct Place {
        size_t index = 0;
        float pen = 0;
    };
    std::vector<size_t> ends;
    size_t begin = 0;
    float pen = 0;
    // At width 10 a phrase end at 7 is taken over a later break at 9.5, because 7 is more than 6;
    // a phrase end at 5 is not.
    Place last, lastPhrase;  // where the line may end; where it ends best
    for (size_t i = 0; i < _text.size(); ++i) {
        pen += _advances[i].width;
        // Blanks may hang over the edge, since ShapeLine drops them at the end of a line.
        if (pen > width && !IsBlank(_text[i])) {
            // A shorter line reads better than one that ends inside a phrase.
            const Place end = lastPhrase.index > begin && lastPhrase.pen > width * 0.6f ? lastPhrase : last;
            if (end.index > begin) {
                ends.push_back(begin = end.index);
                pen -= end.pen;
                // The last break may lie beyond the phrase end just taken and is then still of
                // use, so its pen must count from the new line's start too. lastPhrase is never
                // beyond begin here and drops out by its index.
                last.pen -= end.pen;
            }
            // What is left can be a single word wider than the line. It is cut before this
            // character, and i > begin leaves at least one character on each line.
            if (pen > width && _advances[i].startsGlyph && i > begin) {
                ends.push_back(begin = i);
                pen = _advances[i].width;
            }
        }
        if (_breaks[i] != LINEBREAK_ALLOWBREAK) continue;
        last = {i + 1, pen};
        if (!IsInsidePhrase(i + 1)) lastPhrase = last;
    }
    ends.push_back(_text.size());
    return ends;
}

std::vector<size_t> Paragraph::BreakEvenLines(float width) const {
    std::vector<size_t> lines = BreakLines(width);
    auto countCutPhrases = [this](const std::vector<size_t>& ends) {
        return std::count_if(ends.begin(), ends.end(), [this](size_t end) { return IsInsidePhrase(end); });
    };
    const size_t count = lines.size();
    const auto cutPhrases = countCutPhrases(lines);
    // The narrowest width that is no worse.
    float tooNarrow = 0, wide = width;
    // Halves the range eight times, down to 1/256 of the width: at width 10 it tries 5, then 7.5
    // if 5 was too narrow. The last result that was good enough stays in lines, and a single line
    // needs no search.
    for (int i = 0; i < 8 && count > 1; ++i) {
        const float middle = (tooNarrow + wide) / 2;
        std::vector<size_t> tried = BreakLines(middle);
        if (tried.size() > count || countCutPhrases(tried) > cutPhrases) {
            tooNarrow = middle;
        } else {
            wide = middle;
            lines = std::move(tried);
        }
    }
    return lines;
}

Paragraph::Line Paragraph::ShapeLine(size_t begin, size_t end) const {
    end = WithoutBlanks(begin, end);
    std::vector<Run> runs;
    int highest = 0, lowestOdd = 127;
    for (const Run& run : _runs) {
        if (run.end <= begin || run.begin >= end) continue;
        runs.push_back(run);
        runs.back().begin = std::max(run.begin, begin);
        runs.back().end = std::min(run.end, end);
        highest = std::max<int>(highest, run.level);
        if (run.level % 2) lowestOdd = std::min<int>(lowestOdd, run.level);
    }
    // From the innermost direction outwards, every stretch at that depth or deeper is turned round.
    for (int level = highest; level >= lowestOdd; --level) {
        // For runs A to E at levels 0 1 2 1 0, level 2 turns C alone and level 1 turns B C D,
        // which gives A D C B E. Only whole runs are moved, as the glyphs in each already come in
        // screen order.
        for (auto first = runs.begin(); first != runs.end();) {
            first = std::find_if(first, runs.end(), [&](const Run& run) { return run.level >= level; });
            const auto last = std::find_if(first, runs.end(), [&](const Run& run) { return run.level < level; });
            std::reverse(first, last);
            first = last;
        }
    }
    Line line;
    for (const Run& run : runs)
        line.width = ShapeRun(run, run.begin, run.end, line.width,
                              [&](const ShapedGlyph& glyph, size_t, float) { line.glyphs.push_back(glyph); });
    return line;
}

}  // namespace Engine
