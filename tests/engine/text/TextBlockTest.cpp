#include "engine/text/TextBlock.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(TextBlock, AnUnchangedTextKeepsItsQuads) {
    GlyphAtlas atlas;
    TextBlock block;
    TextStyle style;
    style.size = 20;
    block.LayOut("Tea time", style);
    ASSERT_EQ(block.GetQuads(1, atlas).size(), 7u);  // the blank needs none
    const int version = block.GetPage()->GetVersion();
    const float part = block.GetQuads(1, atlas)[0].part.width;

    block.LayOut("Tea time", style);
    block.GetQuads(0.8f, atlas);
    EXPECT_EQ(block.GetPage()->GetVersion(), version);

    block.GetQuads(3, atlas);  // now three times as large on the screen: drawn anew, to be sharp
    EXPECT_GT(block.GetPage()->GetVersion(), version);
    EXPECT_GT(block.GetQuads(3, atlas)[0].part.width, 2 * part);
}

TEST(TextBlock, QuadsCoverTheInkOfTheText) {
    GlyphAtlas atlas;
    TextBlock block;
    TextStyle style;
    style.size = 20;
    const TextLayout& layout = block.LayOut("Hop", style);
    for (const TextQuad& quad : block.GetQuads(1, atlas)) {
        EXPECT_GT(quad.place.x, -1);
        EXPECT_LT(quad.place.Max().x, layout.size.x + 1);
        EXPECT_LT(quad.place.Max().y, 0);
        EXPECT_GT(quad.place.y, -layout.size.y);
        int ink = 0;
        const GlyphPage& page = *block.GetPage();
        const int left = std::lround(quad.part.x * page.GetSize()),
                  top = std::lround(quad.part.Max().y * page.GetSize());
        for (int x = 0; x < std::lround(quad.part.width * page.GetSize()); ++x)
            for (int y = 0; y < std::lround(-quad.part.height * page.GetSize()); ++y)
                ink += page.GetCoverage()[(top + y) * page.GetSize() + left + x];
        EXPECT_GT(ink, 255 * 10);
    }
}

TEST(TextBlock, AVeryLongTextShrinksUntilItFits) {
    TextBlock block;
    TextStyle style;
    style.size = 20;
    const Vector2 room(200, 30);
    const float height = block.LayOut("Tea time", style, room.x, room).size.y;
    const Vector2 size = block.LayOut("Tea time for everybody who lives in the town", style, room.x, room).size;
    EXPECT_TRUE(size.x <= room.x && size.y <= room.y);
    EXPECT_EQ(block.LayOut("Tea time", style, room.x, room).size.y, height);
}

TEST(TextBlock, AFullPageMakesWayAndOlderTextsStayReadable) {
    GlyphAtlas atlas(64, 128);
    TextStyle style;
    style.size = 30;
    TextBlock first, second;
    first.LayOut("AB", style);
    second.LayOut("CDEFG", style);
    first.GetQuads(1, atlas);
    const auto page = first.GetPage();
    second.GetQuads(1, atlas);
    EXPECT_NE(second.GetPage(), page);
    EXPECT_EQ(second.GetPage()->GetSize(), 128);
    EXPECT_EQ(second.GetQuads(1, atlas).size(), 5u);
    EXPECT_EQ(first.GetPage(), page);

    first.GetQuads(1, atlas);  // joins the others on the new page
    EXPECT_EQ(first.GetPage(), second.GetPage());
}
