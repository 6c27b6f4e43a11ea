#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/text/FontFace.h"
#include "engine/text/FontLibrary.h"

using namespace Engine;

namespace {

struct LogCatcher {
    LogCatcher() : listener(Log::Listen([this](const LogEntry& entry) { lines.push_back(entry.text); })) {
        Log::SetEcho(false);
    }
    ~LogCatcher() {
        Log::StopListening(listener);
        Log::SetEcho(true);
    }
    std::vector<std::string> lines;
    int listener;
};

/// The characters of each line as they are broken at the width, blanks at the end included.
std::vector<std::u32string> Lines(std::u32string_view text, float width) {
    FontLibrary& library = FontLibrary::Shared();
    const Paragraph paragraph(text, *library.Find(""), library);
    std::vector<std::u32string> lines;
    size_t begin = 0;
    for (const size_t end : paragraph.BreakLines(width)) {
        lines.emplace_back(text.substr(begin, end - begin));
        begin = end;
    }
    return lines;
}

}  // namespace

TEST(TextLayout, EveryLanguageOfTheTownHasAFaceForAllItsCharacters) {
    const LogCatcher log;
    const char* texts[] = {"Spielzeug für Mädchen, größer",
                           "¿Jugamos? ¡Sí, mañana!",
                           "Привет, пойдём играть",
                           "こんにちは、遊ぼう",
                           "안녕 친구야",
                           "你好,小朋友",
                           "妳好,小朋友們",
                           "مرحبا يا صديقي",
                           "Rødgrød på Ærø",
                           "Hyvää yötä",
                           "Où est l’œuf de Noël ?",
                           "שלום חבר",
                           "È così, perché?",
                           "Não, coração",
                           "Bună ziua, școală și țară",
                           "Räksmörgås å",
                           "Günaydın, şeker ağacı İı"};
    for (const char* text : texts) {
        const TextLayout layout(text, {});
        EXPECT_GT(layout.glyphs.size(), 5u) << text;
        for (const ShapedGlyph& glyph : layout.glyphs) EXPECT_NE(glyph.glyph, 0u) << text;
    }
    EXPECT_EQ(log.lines, std::vector<std::string>{});
}

TEST(TextLayout, RightToLeftTextRunsFromTheRightAndKeepsNumbersReadable) {
    // Logical order alef, bet, 12: on the screen 12 stands leftmost, its digits in their own order.
    const TextLayout layout("אב 12", {});
    ASSERT_EQ(layout.glyphs.size(), 5u);
    const TextLayout alef("א", {}), bet("ב", {});
    EXPECT_EQ(layout.glyphs[3].glyph, bet.glyphs[0].glyph);
    EXPECT_EQ(layout.glyphs[4].glyph, alef.glyphs[0].glyph);
    EXPECT_LT(layout.glyphs[0].position.x, layout.glyphs[1].position.x);
    EXPECT_LT(layout.glyphs[1].position.x, layout.glyphs[3].position.x);
}

TEST(TextLayout, ArabicLettersJoin) {
    // The letter beh alone, and three in a row: first, middle and last have other shapes.
    const TextLayout alone("ب", {}), joined("ببب", {});
    ASSERT_GE(joined.glyphs.size(), 3u);
    EXPECT_NE(joined.glyphs.back().glyph, alone.glyphs.back().glyph);
    EXPECT_LT(joined.size.x, 3 * alone.size.x);
}

TEST(TextLayout, LinesEndBetweenWordsAndWhereALanguageAllowsIt) {
    using Text = std::u32string;
    EXPECT_EQ(Lines(U"a red cup", 100), (std::vector<Text>{U"a red cup"}));
    EXPECT_EQ(Lines(U"pour the soup", 4.5f), (std::vector<Text>{U"pour the ", U"soup"}));
    // A word that is wider than the line is cut; nothing is lost.
    const auto cut = Lines(U"Windelwechselstation", 3);
    EXPECT_GT(cut.size(), 2u);
    Text whole;
    for (const Text& line : cut) whole += line;
    EXPECT_EQ(whole, U"Windelwechselstation");
    // Chinese ends a line after any sign, but no line starts with a full stop.
    EXPECT_EQ(Lines(U"今天玩什么", 2.1f), (std::vector<Text>{U"今天", U"玩什", U"么"}));
    EXPECT_EQ(Lines(U"今天。", 2.1f), (std::vector<Text>{U"今", U"天。"}));
    // It rather ends at a comma, if the line is not too short for it.
    EXPECT_EQ(Lines(U"你好，小朋友", 4.1f), (std::vector<Text>{U"你好，", U"小朋友"}));
    EXPECT_EQ(Lines(U"好，小朋友们好", 4.1f), (std::vector<Text>{U"好，小朋", U"友们好"}));
    // Korean words stay whole.
    EXPECT_EQ(Lines(U"오늘은 놀까", 4), (std::vector<Text>{U"오늘은 ", U"놀까"}));
}

TEST(TextLayout, SizeFollowsStyle) {
    TextStyle style;
    style.size = 20;
    const TextLayout one("Tea", style);
    EXPECT_EQ(one.lineCount, 1);
    EXPECT_NEAR(one.size.y, 25, 0.01f);  // the town's font is 1.25 high

    style.size = 40;
    EXPECT_NEAR(TextLayout("Tea", style).size.x, 2 * one.size.x, 0.01f);

    style.size = 20;
    style.lineSpacing = 2;
    const TextLayout three("Tea\r\n\nTea", style);
    EXPECT_EQ(three.lineCount, 3);
    EXPECT_NEAR(three.size.y, 25 + 2 * 50, 0.01f);
    EXPECT_NEAR(three.size.x, one.size.x, 0.01f);

    EXPECT_EQ(TextLayout("", style).size, Vector2());
}

TEST(TextLayout, ShortLinesLeanWhereTheyAreAligned) {
    TextStyle style;
    const float wide = TextLayout("Strawberry", style).size.x, narrow = TextLayout("Tea", style).size.x;
    const std::pair<TextAlignment, float> cases[] = {
        {TextAlignment::Left, 0}, {TextAlignment::Center, (wide - narrow) / 2}, {TextAlignment::Right, wide - narrow}};
    for (const auto& [alignment, start] : cases) {
        style.alignment = alignment;
        const TextLayout layout("Strawberry\nTea", style);
        EXPECT_NEAR(layout.glyphs[10].position.x, start, 0.01f);
    }
}

TEST(TextLayout, CenteredLinesAreAboutEquallyLong) {
    TextStyle style;
    const char* text = "a cup of tea for two";
    const float width = TextLayout("a cup of tea for", style).size.x + 1;
    EXPECT_GT(TextLayout(text, style, width).size.x, width - 2);
    style.alignment = TextAlignment::Center;
    const TextLayout layout(text, style, width);
    EXPECT_EQ(layout.lineCount, 2);
    EXPECT_NEAR(layout.size.x, TextLayout("tea for two", style).size.x, 0.01f);
}

TEST(TextLayout, BrokenTextIsShownWithMarksInPlaceOfWhatIsNone) {
    EXPECT_EQ(DecodeUtf8("a\xFF"
                         "b"),
              U"a\uFFFD"
              U"b");
    EXPECT_EQ(DecodeUtf8("\xC0\xAF"), U"\uFFFD\uFFFD");            // overlong
    EXPECT_EQ(DecodeUtf8("\xED\xA0\x80"), U"\uFFFD\uFFFD\uFFFD");  // half a pair
    EXPECT_EQ(DecodeUtf8("\xE4\xBD"), U"\uFFFD\uFFFD");            // cut short
    EXPECT_EQ(DecodeUtf8("你😀"), U"你😀");
}

TEST(FontLibrary, AMissingFontIsNamedOnceAndReplaced) {
    const LogCatcher log;
    const FontFace* face = FontLibrary::Shared().Find("Crayon-Bold");
    ASSERT_NE(face, nullptr);
    EXPECT_EQ(face->GetName(), FontLibrary::kDefaultFont);
    FontLibrary::Shared().Find("Crayon-Bold");
    EXPECT_EQ(log.lines, std::vector<std::string>{"There is no font named Crayon-Bold"});
}

TEST(FontLibrary, ChineseCharactersFollowTheLanguage) {
    FontLibrary& library = FontLibrary::Shared();
    const auto glyph = [](const char* text) {
        const TextLayout layout(text, {});
        return std::pair(layout.glyphs[0].face, layout.glyphs[0].glyph);
    };
    const std::string before = library.GetLanguage();
    library.SetLanguage("zh-Hans");
    const auto simplified = glyph("骨");
    library.SetLanguage("zh-Hant");
    const auto traditional = glyph("骨");
    EXPECT_NE(simplified, traditional);
    EXPECT_NE(glyph("骨は"), traditional);  // Japanese, whatever the language
    library.SetLanguage(before);
}
