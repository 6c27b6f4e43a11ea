#include "engine/content/BakedContent.h"

#include <gtest/gtest.h>

#include <fstream>

#include "TestFolder.h"
#include "engine/core/Log.h"

using namespace Engine;

namespace {

/// The pixel of a page at a picture's pixel, counted from the picture's top left.
std::array<int, 4> PixelAt(const uint8_t* page, const BakedPage& size, const BakedPicture& picture, int x, int y) {
    const int row = size.height - 1 - (picture.rectangle.y + y);  // pages begin with their lowest row
    const uint8_t* p = page + (size_t(row) * size.width + picture.rectangle.x + x) * 4;
    return {p[0], p[1], p[2], p[3]};
}

/// A folder of content made for one test.
struct SmallContent {
    TestFolder home;
    std::filesystem::path folder = home.path;

    SmallContent() {
        std::filesystem::create_directories(folder / "content/pictures/room");
        std::filesystem::create_directories(folder / "content/sounds");
    }

    void Write(const std::string& file, const std::string& text) const {
        std::filesystem::create_directories((folder / "content" / file).parent_path());
        std::ofstream(folder / "content" / file) << text;
    }
    bool Bake() const {
        const std::string baker = (BakedContent::DefaultFolder().parent_path() / "bake").string();
        return std::system((baker + " " + (folder / "content").string() + " " + (folder / "baked").string() + " 2 >" +
                            (folder / "messages").string() + " 2>&1")
                               .c_str()) == 0;
    }
    std::string Messages() const {
        std::ifstream file(folder / "messages");
        return {std::istreambuf_iterator<char>(file), {}};
    }
    std::optional<BakedContent> Open() const { return BakedContent::Open(folder / "baked"); }
};

std::string Svg(const std::string& attributes, const std::string& shapes) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"40\" height=\"30\" viewBox=\"0 0 40 30\" " + attributes +
           ">" + shapes + "</svg>";
}

TEST(BakedContent, GivesAPictureCutToWhatIsVisibleWithItsPivotInPlace) {
    SmallContent small;
    small.Write("pictures/room/box.svg", Svg("data-pivot=\"20 0\" data-border=\"12 8 12 8\"",
                                             "<rect x=\"10\" y=\"5\" width=\"20\" height=\"20\" fill=\"#FF8000\"/>"));
    ASSERT_TRUE(small.Bake()) << small.Messages();
    const auto content = small.Open();
    ASSERT_TRUE(content);
    const BakedPicture* box = content->FindPicture("box");
    ASSERT_TRUE(box);
    // Two pixels for each SVG unit, and one clear pixel on each side.
    EXPECT_EQ(box->rectangle.width, 42);
    EXPECT_EQ(box->rectangle.height, 42);
    EXPECT_EQ(box->pivot, Vector2(21, -9));
    EXPECT_EQ(box->pixelsPerUnit, 200);
    EXPECT_EQ(box->border.left, 5);
    EXPECT_EQ(box->border.top, 7);

    const BakedPage& size = content->Pages()[box->page];
    EXPECT_EQ(size.name, "room");
    const auto page = content->LoadPage(size);
    ASSERT_FALSE(page.empty());
    using Pixel = std::array<int, 4>;
    EXPECT_EQ(PixelAt(page.data(), size, *box, 1, 1), (Pixel{255, 128, 0, 255}));
    EXPECT_EQ(PixelAt(page.data(), size, *box, 0, 20), (Pixel{}));
    EXPECT_FALSE(content->FindPicture("bo"));

    const auto half = content->LoadPage(size, PageSize::Half);
    ASSERT_EQ(half.size(), page.size() / 4);
    const BakedPage halfSize{size.name, size.width / 2, size.height / 2};
    const BakedPicture halfBox{"box", 0, {box->rectangle.x / 2, box->rectangle.y / 2, 21, 21}};
    EXPECT_EQ(PixelAt(half.data(), halfSize, halfBox, 10, 10), (Pixel{255, 128, 0, 255}));
    EXPECT_EQ(PixelAt(half.data(), halfSize, halfBox, 0, 10)[3], 128) << "between its edge and what is clear";

    const auto most = content->LoadPage(size, PageSize::ThreeQuarters);
    ASSERT_EQ(most.size(), page.size() / 16 * 9);
    const BakedPage mostSize{size.name, size.width * 3 / 4, size.height * 3 / 4};
    const BakedPicture mostBox{"box", 0, {box->rectangle.x * 3 / 4, box->rectangle.y * 3 / 4, 32, 32}};
    EXPECT_EQ(PixelAt(most.data(), mostSize, mostBox, 15, 15), (Pixel{255, 128, 0, 255}));
    EXPECT_EQ(PixelAt(most.data(), mostSize, mostBox, 0, 15)[3], 64) << "between its edge and what is clear";
}

TEST(BakedContent, RepeatsTheEdgeOfATileAroundIt) {
    SmallContent small;
    small.Write("pictures/room/tile.svg", Svg("", "<rect width=\"40\" height=\"30\" fill=\"#336699\"/>"));
    ASSERT_TRUE(small.Bake()) << small.Messages();
    const auto content = small.Open();
    const BakedPicture& tile = content->Pictures().at(0);
    const auto page = content->LoadPage(content->Pages()[0]);
    EXPECT_EQ(tile.rectangle.width, 80);
    for (const auto& [x, y] : {std::pair{-1, 10}, {80, 10}, {5, -1}, {5, 60}, {-2, -2}, {81, 61}}) {
        EXPECT_EQ(PixelAt(page.data(), content->Pages()[0], tile, x, y), (std::array{0x33, 0x66, 0x99, 255}))
            << x << " " << y;
    }
}

TEST(BakedContent, APageHoldsWhatIsSeenTogether) {
    SmallContent small;
    for (const char* name : {"sofa", "bed", "ball", "sofa-open"})
        small.Write("pictures/home/" + std::string(name) + ".svg", Svg("", "<rect width=\"40\" height=\"30\"/>"));
    small.Write("pictures/seen.json", R"({"Hall": ["sofa"], "Den": ["bed"], "several": ["ball"]})");
    ASSERT_TRUE(small.Bake()) << small.Messages();
    const auto content = small.Open();
    for (const auto& [picture, page] :
         {std::pair{"sofa", "home Hall"}, {"bed", "home Den"}, {"ball", "home"}, {"sofa-open", "home at times"}})
        EXPECT_EQ(content->Pages()[content->FindPicture(picture)->page].name, page) << picture;
}

TEST(BakedContent, BakingSaysWhichFileIsWrong) {
    const std::string dot = Svg("", "<circle cx=\"9\" cy=\"9\" r=\"5\" fill=\"#FFFFFF\"/>");
    const struct {
        const char *file, *text, *message;
    } cases[] = {
        {"pictures/street/cup.svg", dot.c_str(), "has the same name as"},
        {"pictures/room/empty.svg", "", "can't be read"},
        {"pictures/room/words.svg", "no picture", "words.svg"},
        {"pictures/room/clear.svg", "<svg width=\"9\" height=\"9\"></svg>", "clear.svg"},
        {"sounds/ping.json", "{\"layers\": [{\"wave\": \"tooth\"}]}", "ping.json: there is no wave \"tooth\""},
        {"sounds/ping.json", "{\"layers\": [{\"instrument\": \"Tooth\", \"notes\": \"C4\"}]}",
         "no instrument \"Tooth\""},
        {"sounds/ping.json",
         R"({"tempo": 90, "voices": {"a": {"instrument": "Harp"}}, "parts": {"A": {"a": "C4/4 | D4/3 | E4/4"}}})",
         "bar 2 of \"C4/4 | D4/3 | E4/4...\" has 3.000000 beats"},
    };
    for (const auto& [file, text, message] : cases) {
        SmallContent small;
        small.Write("pictures/room/cup.svg", dot);
        ASSERT_TRUE(small.Bake()) << small.Messages();
        small.Write(file, text);
        EXPECT_FALSE(small.Bake()) << file;
        EXPECT_NE(small.Messages().find(message), std::string::npos) << small.Messages();
    }
}

int LargestStep(const std::vector<int16_t>& samples, size_t channels) {
    int largest = 0;
    for (size_t i = channels; i < samples.size(); i++)
        largest = std::max(largest, std::abs(samples[i] - samples[i - channels]));
    return largest;
}

TEST(BakedContent, MusicRunsIntoItselfAndANoiseEndsInSilence) {
    SmallContent small;
    small.Write("sounds/waltz.json", R"({"tempo": 120, "bar": 3, "loop": true, "loudness": -28, "order": "A A",
        "voices": {"tune": {"instrument": "Music Box"}, "drum": {"instrument": "Brush", "level": -10}},
        "parts": {"A": {"tune": "C5/1 E5 G5 | [C5 E5]/3", "drum": "p swish/1 - -"}}})");
    small.Write("sounds/tick.json", R"({"loudness": -10, "layers": [{"wave": "sine", "pitch": 900, "decay": 0.05}]})");
    ASSERT_TRUE(small.Bake()) << small.Messages();
    const auto content = small.Open();
    const BakedSound* waltz = content->FindSound("waltz");
    ASSERT_TRUE(waltz && waltz->loops);
    EXPECT_EQ(waltz->frames, 12u * 32000 / 2);
    EXPECT_EQ(waltz->channels, 2);
    const std::vector<int16_t> loop = content->LoadSound(*waltz);
    ASSERT_EQ(loop.size(), waltz->frames * 2);
    EXPECT_LE(std::abs(loop[0] - loop[loop.size() - 2]), LargestStep(loop, 2))
        << "the seam is no larger a step than any other";
    EXPECT_GT(std::abs(loop[0]) + std::abs(loop[10]) + std::abs(loop[20]), 0) << "notes ring across the seam";

    const std::vector<int16_t> tick = content->LoadSound(*content->FindSound("tick"));
    const auto [lowest, highest] = std::ranges::minmax(tick);
    EXPECT_NEAR(std::max(-lowest, +highest), 0.708 * 32767, 200) << "a click is as loud as it may be";
    EXPECT_LE(std::abs(tick.back()), 1);
}

TEST(BakedContent, TheTownSoundsSoftAndWithoutClicks) {
    const auto content = BakedContent::Open();
    ASSERT_TRUE(content);
    EXPECT_GT(content->Sounds().size(), 10u);
    for (const BakedSound& sound : content->Sounds()) {
        const std::vector<int16_t> samples = content->LoadSound(sound);
        const size_t step = size_t(sound.channels);
        const auto [lowest, highest] = std::ranges::minmax(samples);
        EXPECT_LT(std::max(-lowest, +highest), 0.8 * 32767) << sound.name;
        const int seam = std::abs(samples[0] - samples[samples.size() - step]);
        EXPECT_LE(seam, sound.loops ? LargestStep(samples, step) : 30) << sound.name;
        if (!sound.loops) {
            EXPECT_LE(std::abs(samples[0]), 30) << sound.name;
        }
    }
}

TEST(BakedContent, DamagedFilesAreNoContent) {
    SmallContent small;
    small.Write("pictures/room/cup.svg", Svg("", "<circle cx=\"9\" cy=\"9\" r=\"5\" fill=\"#FFFFFF\"/>"));
    ASSERT_TRUE(small.Bake()) << small.Messages();
    Log::SetEcho(false);
    const auto content = small.Open();
    std::filesystem::resize_file(small.folder / "baked/pages/room", 20);
    const std::vector<uint8_t> page = content->LoadPage(content->Pages()[0]);
    EXPECT_EQ(std::count(page.begin(), page.end(), 0), content->Pages()[0].width * content->Pages()[0].height * 4);
    std::filesystem::resize_file(small.folder / "baked/content.json", 20);
    EXPECT_FALSE(small.Open());
    EXPECT_FALSE(BakedContent::Open(small.folder / "nowhere"));
    Log::SetEcho(true);
}

}  // namespace
