#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture2D.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetStage.h"

namespace {

constexpr Color32 kRed{255, 0, 0, 255}, kBlack{0, 0, 0, 255}, kWhite{255, 255, 255, 255};

struct PictureStage : WidgetStage {
    PictureStage() {
        TestDisplay();
        auto& camera = Spawn<Camera>("camera", {0, 0, -10});
        camera.GetGameObject().SetTag("MainCamera");
        camera.orthographicSize = 1.2f;  // 100 pixels a unit
    }
    Pixels Picture() {
        StepFrames();
        return TakeTestPicture();
    }
};

/// How much is written in an area: pixels that are nearly white.
int CountInk(const Pixels& picture, RectInt area) {
    int ink = 0;
    for (int y = area.y; y < area.y + area.height; ++y)
        for (int x = area.x; x < area.x + area.width; ++x) ink += picture.At(x, y).g > 200;
    return ink;
}

}  // namespace

TEST(WidgetPicture, TextsOfAllScriptsStandInTheirBoxes) {
    PictureStage stage;
    const char* texts[] = {"Hello, little one!", "مرحبا يا صديقي! 12", "שלום חבר! 12", "こんにちは、遊ぼう!",
                           "你好,小朋友!"};
    for (int i = 0; i < 5; ++i) {
        Text& text = stage.Put<Text>("text", {0, 90.f - i * 45}, {300, 40});
        text.text = texts[i];
        text.fontSize = 28;
        text.alignment = TextAnchor::MiddleCenter;
    }
    const Pixels picture = stage.Picture();
    for (int i = 0; i < 5; ++i) {
        const int y = 190 - i * 45;
        EXPECT_GT(CountInk(picture, {10, y, 300, 40}), 400) << texts[i];
        EXPECT_EQ(CountInk(picture, {0, y, 10, 40}), 0) << texts[i];
    }
}

TEST(WidgetPicture, AScrollViewCutsOffWhatLiesOutside) {
    PictureStage stage;
    auto& view = stage.Put<Image>("view", {0, 0}, {100, 100});
    view.color = {0, 0, 1};
    view.GetGameObject().AddComponent<ScrollRect>();
    Image& turned = stage.Put<Image>("turned", {50, 0}, {80, 80}, &view.GetTransform());
    turned.color = {1, 0, 0};
    turned.GetTransform().SetLocalAngle(45);
    const Pixels picture = stage.Picture();
    EXPECT_EQ(picture.At(208, 120), kRed);
    EXPECT_EQ(picture.At(212, 120), kBlack);
    EXPECT_EQ(picture.At(208, 168), kRed);  // up to the top: the diamond is 56 high there
    EXPECT_EQ(picture.At(208, 172), kBlack);
    EXPECT_EQ(picture.At(170, 160), (Color32{0, 0, 255, 255}));
}

TEST(WidgetPicture, ARingFillsFromTheBottomClockwise) {
    PictureStage stage;
    Texture2D* texture = Texture2D::Create({4, 4});
    texture->Fill(Color::white);
    texture->Apply();
    Image& ring = stage.Put<Image>("ring", {0, 0}, {100, 100});
    ring.sprite = Sprite::Create(texture);
    ring.type = ImageType::Filled;
    const Vector2Int places[] = {{140, 80},  {120, 100}, {120, 140}, {140, 160},
                                 {180, 160}, {200, 140}, {200, 100}, {180, 80}};
    for (int filled = 0; filled <= 8; ++filled) {
        ring.fillAmount = filled / 8.f;
        const Pixels picture = stage.Picture();
        for (int i = 0; i < 8; ++i)
            EXPECT_EQ(picture.At(places[i].x, places[i].y), i < filled ? kWhite : kBlack) << filled << " " << i;
    }
}

TEST(WidgetPicture, SlicedPicturesKeepTheirBorders) {
    PictureStage stage;
    Texture2D* texture = Texture2D::Create({12, 12});
    texture->sampling.filter = TextureFilter::Point;
    for (int y = 0; y < 12; ++y)
        for (int x = 0; x < 12; ++x)
            texture->SetPixel(x, y, x >= 4 && x < 8 && y >= 4 && y < 8 ? Color(1, 0, 0) : Color::white);
    texture->Apply();
    Image& image = stage.Put<Image>("frame", {0, 0}, {200, 100});
    image.sprite = Sprite::Create(texture, {0, 0, 12, 12}, {0.5f, 0.5f}, 100, {4, 4, 4, 4});
    image.type = ImageType::Sliced;
    const Pixels picture = stage.Picture();
    EXPECT_EQ(picture.At(61, 120), kWhite);
    EXPECT_EQ(picture.At(68, 120), kRed);
    EXPECT_EQ(picture.At(251, 120), kRed);
    EXPECT_EQ(picture.At(258, 120), kWhite);
    EXPECT_EQ(picture.At(160, 168), kWhite);
    EXPECT_EQ(picture.At(160, 161), kRed);
}

TEST(WidgetPicture, WordsStandInTheWorldBehindTheWidgets) {
    PictureStage stage;
    auto& clock = stage.Spawn<TextMesh>("clock", {0, 0.5f});
    clock.SetText("12:45");
    clock.SetCharacterSize(0.5f);
    clock.SetAnchor(TextAnchor::MiddleCenter);
    Pixels picture = stage.Picture();
    EXPECT_GT(CountInk(picture, {80, 145, 160, 50}), 500);
    EXPECT_NEAR(clock.GetBounds().Size().y, 0.625f, 0.01f);
    EXPECT_NEAR(clock.GetBounds().center.y, 0.5f, 0.01f);
    EXPECT_TRUE(clock.IsVisible());

    Image& cover = stage.Put<Image>("cover", {0, 50}, {200, 80});
    cover.color = Color::black;
    picture = stage.Picture();
    EXPECT_EQ(CountInk(picture, {80, 145, 160, 50}), 0);
}
