#include "engine/graphics/SpriteRenderer.h"

#include "TestDisplay.h"
#include "TestWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/Texture2D.h"

namespace {

constexpr Color32 kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255}, kWhite{255, 255, 255, 255},
    kBlack{0, 0, 0, 255};

/// A world that is looked at: 4 units across and 3 high, 80 pixels a unit, the origin in the middle.
struct Stage : TestWorld {
    Camera& camera;
    Texture2D& texture;

    Stage() : camera((TestDisplay(), Spawn<Camera>("camera", {0, 0, -10}))), texture(*MakeTexture()) {
        camera.orthographicSize = 1.5f;
        camera.GetGameObject().SetTag("MainCamera");
    }

    /// Two by two fields of 10 pixels: red and green below, blue and white above.
    static Texture2D* MakeTexture() {
        Texture2D* texture = Texture2D::Create({20, 20});
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 20; ++x)
                texture->SetPixel(x, y, ToColor(y < 10 ? (x < 10 ? kRed : kGreen) : (x < 10 ? kBlue : kWhite)));
        texture->Apply();
        return texture;
    }

    SpriteRenderer& Show(Vector3 position, Color color = Color::white, Transform* parent = nullptr) {
        SpriteRenderer& renderer = Spawn<SpriteRenderer>("picture", position, parent);
        renderer.SetSprite(Sprite::Create(&texture, {0.5f, 0.5f}, 20));
        renderer.SetColor(color);
        return renderer;
    }

    Pixels Picture() {
        StepFrames(1);
        return TakeTestPicture();
    }
    /// The colour at a place in the world.
    Color32 At(const Pixels& picture, float x, float y) {
        return picture.At(static_cast<int>(160 + x * 80), static_cast<int>(120 + y * 80));
    }
};

}  // namespace

TEST(SpriteRenderer, ShowsASpriteTurnedFlippedAndTinted) {
    Stage stage;
    SpriteRenderer& sprite = stage.Show({1, 0.5f});
    auto corners = [&] {
        const Pixels picture = stage.Picture();
        return std::array{stage.At(picture, 0.75f, 0.25f), stage.At(picture, 1.25f, 0.25f),
                          stage.At(picture, 0.75f, 0.75f), stage.At(picture, 1.25f, 0.75f)};
    };
    EXPECT_EQ(corners(), (std::array{kRed, kGreen, kBlue, kWhite}));
    sprite.SetFlippedX(true);
    EXPECT_EQ(corners(), (std::array{kGreen, kRed, kWhite, kBlue}));
    sprite.SetFlippedX(false);
    sprite.SetFlippedY(true);
    EXPECT_EQ(corners(), (std::array{kBlue, kWhite, kRed, kGreen}));
    sprite.SetFlippedY(false);
    sprite.GetTransform().SetLocalAngle(90);
    EXPECT_EQ(corners(), (std::array{kBlue, kRed, kWhite, kGreen}));
    sprite.GetTransform().SetLocalAngle(0);
    sprite.GetTransform().SetLocalScale({-1, 1, 1});
    EXPECT_EQ(corners(), (std::array{kGreen, kRed, kWhite, kBlue}));
    sprite.SetColor({1, 1, 1, 0.5f});
    EXPECT_TRUE(LooksLike(corners()[2], {128, 128, 128, 255}));
    sprite.SetColor({2, -1, 0, 1});
    EXPECT_EQ(corners()[2], kRed);
    sprite.SetEnabled(false);
    EXPECT_EQ(corners()[2], kBlack);
}

TEST(SpriteRenderer, ShowsAPictureOfTheTown) {
    Stage stage;
    SpriteRenderer& apple = stage.Spawn<SpriteRenderer>("apple", {-1, 0});
    apple.SetSprite(Sprite::Find("apple"));
    ASSERT_TRUE(apple.GetSprite());
    EXPECT_EQ(apple.GetSprite()->GetName(), "apple");
    EXPECT_GT(apple.GetSprite()->GetInstanceId(), 0);
    EXPECT_EQ(Sprite::Find("apple"), apple.GetSprite().Get());
    EXPECT_EQ(Sprite::Find("no such fruit"), nullptr);
    const Pixels picture = stage.Picture();
    const Rect area = apple.GetSprite()->GetArea();
    const Color32 middle = stage.At(picture, -1 + area.Center().x, area.Center().y);
    EXPECT_TRUE(middle.r > 200 && middle.g < 150 && middle.b < 150) << "An apple is red";
    EXPECT_EQ(stage.At(picture, -1 + area.x, area.Max().y), kBlack);
}
