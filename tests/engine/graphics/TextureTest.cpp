#include <SDL_image.h>
#include <sys/resource.h>

#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Stage.h"
#include "engine/graphics/TargetPainter.h"

TEST(Texture2D, KeepsPixelsRoundedToEightBits) {
    TestWorld world;
    Texture2D& texture = *Texture2D::Create({3, 2});
    texture.SetPixel(2, 1, {0.5f, 2, -1, 0.2f});
    const Color stored = texture.GetPixel(2, 1);
    EXPECT_EQ(stored, ToColor({128, 255, 0, 51}));
    texture.SetPixel(0, 0, stored);
    EXPECT_EQ(texture.GetPixel(0, 0), stored);
    EXPECT_EQ(texture.GetPixel(9, 9), stored) << "Outside lies the edge";
    texture.SetPixel(3, 0, Color::white);
    EXPECT_EQ(texture.GetPixel(0, 1), Color::clear) << "Nothing is written outside";

    Texture2D& larger = *texture.Resized({6, 4});
    EXPECT_EQ(larger.GetPixel(5, 3), stored);
    EXPECT_EQ(larger.GetPixel(4, 2), stored);
    EXPECT_EQ(larger.GetPixel(3, 3), Color::clear);

    const std::span<const uint8_t> raw = texture.GetRawData();
    ASSERT_EQ(raw.size(), 24u);
    Texture2D& copy = *Texture2D::Create({3, 2});
    copy.SetRawData(raw);
    EXPECT_EQ(copy.GetPixels(), texture.GetPixels());

    EXPECT_FALSE(copy.Decode(raw)) << "These are no PNG or JPEG";
    EXPECT_EQ(copy.GetWidth(), 3);
    EXPECT_EQ(Texture2D::Create({0, 5}), nullptr);
    EXPECT_TRUE(world.TakeLog("0 x 5"));
}

TEST(Texture2D, ASmallFileCantUnpackToGigabytes) {
    // The head of a PNG file of 30,000 x 30,000 grey points, and no more than its first bytes.
    const uint8_t file[] = {0x89, 'P',  'N',  'G',  '\r', '\n', 0x1a, '\n', 0,    0,    0,    13,   'I',  'H',  'D',
                            'R',  0,    0,    0x75, 0x30, 0,    0,    0x75, 0x30, 8,    0,    0,    0,    0,    0x43,
                            0x4c, 0xa7, 0x66, 0,    0,    0,    12,   'I',  'D',  'A',  'T',  0x78, 0x9c, 0x63, 0x60,
                            0x20, 0x0e, 0,    0,    0,    0x28, 0,    1,    0x35, 0x54, 0x72, 0x84};
    rusage before{}, after{};
    getrusage(RUSAGE_SELF, &before);
    EXPECT_FALSE(Pixels::Decode(file));
    getrusage(RUSAGE_SELF, &after);
    EXPECT_LT(after.ru_maxrss - before.ru_maxrss, 100 * 1024) << "kilobytes";
}

TEST(Texture2D, APictureThatHidesItsSizeIsNotUnpacked) {
    std::vector<uint8_t> file(10000);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 8, 8, 24, SDL_PIXELFORMAT_RGB24);
    SDL_RWops* stream = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
    ASSERT_EQ(IMG_SaveJPG_RW(surface, stream, 0, 90), 0);
    file.resize(static_cast<size_t>(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    SDL_FreeSurface(surface);
    EXPECT_TRUE(Pixels::Decode(file));
    // Decoders skip all of these.
    for (const std::vector<uint8_t>& hidden : {std::vector<uint8_t>{0, 0}, {0xFF, 0x01}, {0xFF, 0}}) {
        std::vector<uint8_t> other = file;
        other.insert(other.begin() + 20, hidden.begin(), hidden.end());
        EXPECT_FALSE(Pixels::Decode(other)) << int{hidden[1]};
    }
}

TEST(Texture2D, ShowsWhatWasPaintedOnceItIsApplied) {
    Stage stage;
    stage.Show({0, 0});
    EXPECT_EQ(stage.At(stage.Picture(), -0.25f, -0.25f), kRed);
    stage.texture.Fill({0, 0, 1});
    EXPECT_EQ(stage.At(stage.Picture(), -0.25f, -0.25f), kRed);
    stage.texture.Apply();
    EXPECT_EQ(stage.At(stage.Picture(), -0.25f, -0.25f), kBlue);
}

TEST(Texture2D, HasSmallerLevelsMadeFromTheLargest) {
    TestWorld world;
    Texture2D& texture = *Texture2D::Create({4, 2}, TextureFormat::Rgba8, 99);
    EXPECT_EQ(texture.GetMipCount(), 3);
    texture.SetPixel(0, 0, Color::white);
    texture.ApplyWithMipmaps();
    const std::span<const uint8_t> raw = texture.GetRawData();
    ASSERT_EQ(raw.size(), (8u + 2 + 1) * 4);
    EXPECT_EQ(raw[8 * 4], 64);
    EXPECT_EQ(raw[10 * 4], 32);
}

TEST(Texture2D, SurvivesALostContextEvenWithoutReadablePixels) {
    Stage stage;
    SpriteRenderer& readable = stage.Show({-1, 0});
    SpriteRenderer& released = stage.Show({0, 0});
    released.SetSprite(Sprite::Create(Stage::MakeTexture(), {0.5f, 0.5f}, 20));
    SpriteRenderer& drawn = stage.Show({1, 0});
    RenderTarget* target = RenderTarget::Create({20, 20}, "drawing", 16);
    drawn.SetSprite(Sprite::Create(target, {0.5f, 0.5f}, 20));
    target->Clear({0, 1, 0});
    auto* texture = static_cast<Texture2D*>(released.GetSprite()->GetTexture());
    texture->ReleasePixels();
    EXPECT_FALSE(texture->IsReadable());
    EXPECT_TRUE(texture->GetRawData().empty());

    for (int i = 0; i < 2; ++i) {
        const Pixels picture = stage.Picture();
        EXPECT_EQ(stage.At(picture, -1.25f, -0.25f), kRed);
        EXPECT_EQ(stage.At(picture, -0.25f, -0.25f), kRed);
        EXPECT_EQ(stage.At(picture, 0.75f, -0.25f), kGreen);
        ASSERT_TRUE(TestDisplay().RenewContext());
    }
    EXPECT_TRUE(readable.IsVisible());
}

TEST(TargetPainter, CopiesTexturesUprightAndUnchanged) {
    Stage stage;
    RenderTarget& page = *RenderTarget::Create({64, 32}, "page");
    const Material* copy = Material::Create(Shader::Find("Hidden/AtlasShader"));
    Texture2D& faint = *Texture2D::Create({4, 4});
    faint.Fill({1, 0.5f, 0, 0.5f});
    faint.Apply();
    {
        // Measured downwards from the top; a picture lands upright all the same.
        TargetPainter painter(page, {0, 32, 64, -32});
        painter.DrawTexture(stage.texture, {2, 32 - 22, 20, 20}, copy);
        painter.DrawTexture(faint, {30, 32 - 6, 4, 4}, copy);
        painter.DrawTexture(faint, {30, 32 - 6, 4, 4}, copy);
    }
    {
        TargetPainter painter(page);
        painter.DrawQuad({Vector2(0.75f, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0.75f, 1)}, {0, 0, 1});
    }
    Texture2D& read = *Texture2D::Create({64, 32});
    read.Read(page, {0, 0, 64, 32});
    auto at = [&](int x, int y) { return ToColor32(read.GetPixel(x, y)); };
    EXPECT_EQ(at(2, 2), kRed);
    EXPECT_EQ(at(21, 2), kGreen);
    EXPECT_EQ(at(2, 21), kBlue);
    EXPECT_EQ(at(1, 2), Color32());
    EXPECT_TRUE(LooksLike(at(31, 3), {255, 128, 0, 128}));
    EXPECT_EQ(at(60, 30), kBlue);

    // On the graphics chip alone.
    Texture2D& taken = *Texture2D::Create({64, 32});
    taken.TakeOver(page);
    EXPECT_FALSE(taken.IsReadable());
    stage.Spawn<SpriteRenderer>("page").SetSprite(Sprite::Create(&taken, {0, 0}, 20));
    EXPECT_EQ(stage.At(stage.Picture(), 0.15f, 0.15f), kRed);
}

TEST(Texture2D, APictureThatRestsComesBackWhenItIsDrawn) {
    Stage stage;
    int loads = 0;
    Texture2D* page = Texture2D::Create(
        {4, 4},
        [&] {
            ++loads;
            std::vector<uint8_t> pixels;
            for (int i = 0; i < 16; ++i) pixels.insert(pixels.end(), {128, 0, 0, 128});
            return pixels;
        },
        Texture2D::Colors::Multiplied);
    auto& sprite = stage.Spawn<SpriteRenderer>("sprite");
    sprite.SetSprite(Sprite::Create(page, {0.5f, 0.5f}, 4));
    EXPECT_TRUE(LooksLike(stage.At(stage.Picture(), 0, 0), {128, 0, 0, 255}));
    EXPECT_TRUE(page->IsShown());
    EXPECT_TRUE(page->Rest());
    EXPECT_TRUE(LooksLike(stage.At(stage.Picture(), 0, 0), {128, 0, 0, 255}));
    EXPECT_EQ(loads, 2);
    EXPECT_EQ(page->GetPixel(1, 1), ToColor(Color32{255, 0, 0, 128}));
    page->SetPixel(1, 1, Color::white);
    EXPECT_FALSE(page->Rest());
}
