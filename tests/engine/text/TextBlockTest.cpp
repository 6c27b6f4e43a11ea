#include "engine/text/TextBlock.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(TextBlock, AnUnchangedTextKeepsItsQuads) {
    GlyphAtlas atlas;
    TextBlock block;
    TextStyle style;
    style.size = 20;
    block.LayOut("Tea time", style);
    ASSERT_EQ(block.Quads(1, atlas).size(), 7u);  // the blank needs none
    const int version = block.Page()->version;
    const float part = block.Quads(1, atlas)[0].part.width;

    block.LayOut("Tea time", style);
    block.Quads(0.8f, atlas);
    EXPECT_EQ(block.Page()->version, version);

    block.Quads(3, atlas);  // now three times as large on the screen: drawn anew, to be sharp
    EXPECT_GT(block.Page()->version, version);
    EXPECT_GT(block.Quads(3, atlas)[0].part.width, 2 * part);
}

TEST(TextBlock, QuadsCoverTheInkOfTheText) {
    GlyphAtlas atlas;
    TextBlock block;
    TextStyle style;
    style.size = 20;
    const TextLayout& layout = block.LayOut("Hop", style);
    for (const TextQuad& quad : block.Quads(1, atlas)) {
        EXPECT_GT(quad.place.x, -1);
        EXPECT_LT(quad.place.Max().x, layout.size.x + 1);
        EXPECT_LT(quad.place.Max().y, 0);
        EXPECT_GT(quad.place.y, -layout.size.y);
        int ink = 0;
        const GlyphPage& page = *block.Page();
        const int left = std::lround(quad.part.x * page.size), top = std::lround(quad.part.y * page.size);
        for (int x = 0; x < std::lround(quad.part.width * page.size); ++x)
            for (int y = 0; y < std::lround(quad.part.height * page.size); ++y)
                ink += page.coverage[(top + y) * page.size + left + x];
        EXPECT_GT(ink, 255 * 10);
    }
}

TEST(TextBlock, AFullPageMakesWayAndOlderTextsStayReadable) {
    GlyphAtlas atlas(64, 128);
    TextStyle style;
    style.size = 30;
    TextBlock first, second;
    first.LayOut("AB", style);
    second.LayOut("CDEFG", style);
    first.Quads(1, atlas);
    const auto page = first.Page();
    second.Quads(1, atlas);
    EXPECT_NE(second.Page(), page);
    EXPECT_EQ(second.Page()->size, 128);
    EXPECT_EQ(second.Quads(1, atlas).size(), 5u);
    EXPECT_EQ(first.Page(), page);

    first.Quads(1, atlas);  // joins the others on the new page
    EXPECT_EQ(first.Page(), second.Page());
}
