// What lies below the components: textures, targets, shaders and the batcher.
#include <unistd.h>

#include <fstream>

#include "engine/graphics/Stage.h"
#include "engine/graphics/gpu/Batcher.h"
#include "engine/graphics/gpu/Gpu.h"
#include "engine/graphics/gpu/GpuTarget.h"
#include "engine/graphics/gpu/ShaderProgram.h"

namespace {

constexpr Color32 kClear{};

void AddQuad(Batcher& batcher, const QuadStyle& style, Rect area, Color32 color, float depth = 0) {
    QuadVertex* corner = batcher.Add(style, 1);
    const Vector2 low = area.Min(), high = area.Max();
    corner[0] = {{low.x, low.y, depth}, {0, 0}, color};
    corner[1] = {{high.x, low.y, depth}, {1, 0}, color};
    corner[2] = {{high.x, high.y, depth}, {1, 1}, color};
    corner[3] = {{low.x, high.y, depth}, {0, 1}, color};
}

/// Ten by ten pixels; draws quads of world units that are pixels.
struct SmallPicture {
    GpuTarget target;
    Batcher batcher;

    SmallPicture() {
        TestDisplay();
        target.Create({10, 10}, false, "Small picture");
    }
    void Begin() { batcher.Begin(Projection::Flat({0, 0, 10, 10}, -1, 1)); }
    Color32 End(int x, int y) {
        const DrawingInto scope(target);
        batcher.End();
        Color32 pixel;
        DrawingInto::Read({x, y, 1, 1}, &pixel);
        return pixel;
    }
};

}  // namespace

TEST(Gpu, QuadsOfOneStyleAreOneDrawCallAndKeepTheirOrder) {
    SmallPicture picture;
    picture.Begin();
    for (int i = 0; i < 20000; ++i) AddQuad(picture.batcher, {}, {0, 0, 5, 5}, i == 19999 ? kBlue : kRed);
    EXPECT_EQ(picture.End(2, 2), kBlue);
    EXPECT_EQ(picture.batcher.statistics.drawCalls, 2);  // 16-bit indices reach over 16384 quads

    picture.batcher.statistics = {};
    picture.Begin();
    AddQuad(picture.batcher, {}, {0, 0, 5, 5}, kRed);
    AddQuad(picture.batcher, {nullptr, nullptr, BlendMode::Add}, {0, 0, 5, 5}, kGreen);
    AddQuad(picture.batcher, {}, {4, 4, 5, 5}, kBlue);
    EXPECT_EQ(picture.End(1, 1), (Color32{255, 255, 0, 255}));
    EXPECT_EQ(picture.End(4, 4), kBlue);
}

TEST(Gpu, OneDrawCallChoosesFromFourTextures) {
    SmallPicture picture;
    GpuTexture textures[5];
    const Color32 colors[] = {kRed, kGreen, kBlue, {255, 255, 0, 255}, {0, 255, 255, 255}};
    for (int i = 0; i < 5; ++i) {
        textures[i].Create({1, 1}, TextureFormat::Rgba8);
        textures[i].Upload(0, {0, 0, 1, 1}, &colors[i]);
    }
    for (const auto& [texturesPerCall, drawCalls] : {std::pair(1, 10), std::pair(4, 3)}) {
        picture.batcher.SetTexturesPerCall(texturesPerCall);
        picture.batcher.statistics = {};
        picture.Begin();
        for (int i = 0; i < 10; ++i)
            AddQuad(picture.batcher, {&textures[i % 5]}, {i * 1.f, 0, 1, 10}, {255, 255, 255, 255});
        picture.End(0, 0);
        EXPECT_EQ(picture.batcher.statistics.drawCalls, drawCalls);
        const DrawingInto scope(picture.target);
        for (int i = 0; i < 10; ++i) {
            Color32 pixel;
            DrawingInto::Read({i, 5, 1, 1}, &pixel);
            EXPECT_EQ(pixel, colors[i % 5]) << i;
        }
    }
}

TEST(Gpu, WhatLiesBeforeTheNearestDepthIsCutPixelByPixel) {
    SmallPicture picture;
    picture.Begin();
    QuadVertex* corner = picture.batcher.Add({}, 1);
    // Leans back from left to right: only the right half lies deep enough.
    corner[0] = {{0, 0, -3}, {}, kRed};
    corner[1] = {{10, 0, 1}, {}, kRed};
    corner[2] = {{10, 10, 1}, {}, kRed};
    corner[3] = {{0, 10, -3}, {}, kRed};
    EXPECT_EQ(picture.End(4, 5), kClear);
    EXPECT_EQ(picture.End(5, 5), kRed);
}

TEST(Gpu, TargetsOfImpossibleSizesAreRefused) {
    TestWorld world;
    TestDisplay();
    GpuTarget target;
    for (Vector2Int size : {Vector2Int{0, 10}, {10, 0}, {-1, 4}, {Gpu::LargestTexture() + 1, 4}}) {
        EXPECT_FALSE(target.Create(size, true, "blackboard"));
        EXPECT_TRUE(world.TakeLog("\"blackboard\""));
        EXPECT_FALSE(target.Exists());
    }
    EXPECT_TRUE(target.Create({4, 4}, true, "blackboard"));
}

TEST(Gpu, AShaderThatDoesNotCompileDrawsPlainly) {
    TestWorld world;
    SmallPicture picture;
    ShaderProgram broken("Sparkle", "return glitter;"), inverted("Inverted", "return vec4(1.0 - color.rgb, color.a);");
    for (int i = 0; i < 2; ++i) {
        picture.Begin();
        AddQuad(picture.batcher, {nullptr, &broken}, {0, 0, 10, 10}, kRed);
        EXPECT_EQ(picture.End(5, 5), kRed);
    }
    EXPECT_TRUE(world.TakeLog("Sparkle"));
    EXPECT_FALSE(world.TakeLog("Sparkle")) << "It is reported once";
    picture.Begin();
    AddQuad(picture.batcher, {nullptr, &inverted}, {0, 0, 10, 10}, kRed);
    EXPECT_EQ(picture.End(5, 5), (Color32{0, 255, 255, 255}));
}

TEST(Gpu, DrawingGoesOnAfterALostContext) {
    SmallPicture picture;
    const int generation = Gpu::Generation();
    ASSERT_TRUE(TestDisplay().RenewContext());
    EXPECT_NE(Gpu::Generation(), generation);
    EXPECT_FALSE(picture.target.Exists());
    ASSERT_TRUE(picture.target.Create({10, 10}, false, "Small picture"));
    picture.Begin();
    AddQuad(picture.batcher, {}, {0, 0, 10, 10}, kGreen);
    EXPECT_EQ(picture.End(5, 5), kGreen);
}

TEST(Display, KeepsAnEvenPaceAndShowsWhatWasDrawn) {
    Display& display = TestDisplay();
    {
        const DrawingInto scope(display.GetTargetId(), display.GetSize());
        DrawingInto::Clear({1, 0.5f, 0});
    }
    const Pixels picture = display.TakePicture();
    EXPECT_EQ(picture.size, (Vector2Int{320, 240}));
    EXPECT_TRUE(LooksLike(picture.At(319, 239), {255, 128, 0, 255}));

    display.SetFrameRate(100);
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < 6; ++i) display.Present();  // the first one need not wait
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    display.SetFrameRate(0);
    EXPECT_GE(passed.count(), 0.0499);
}

TEST(Pixels, AreTheSameAfterAFile) {
    const Pixels picture{{2, 2}, {kRed, kGreen, kBlue, {1, 2, 3, 4}}};
    const auto file = std::filesystem::temp_directory_path() / ("pixels" + std::to_string(getpid()) + ".png");
    ASSERT_TRUE(picture.SavePng(file));
    std::ifstream stream(file, std::ios::binary);
    const std::string bytes((std::istreambuf_iterator<char>(stream)), {});
    std::filesystem::remove(file);
    const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
    const auto read = Pixels::Decode({data, bytes.size()});
    ASSERT_TRUE(read);
    EXPECT_EQ(read->size, picture.size);
    EXPECT_EQ(read->data, picture.data);
    EXPECT_FALSE(Pixels::Decode({data, 20}));
    EXPECT_FALSE(Pixels::Decode({}));
}
