#include "engine/graphics/Camera.h"

#include "engine/graphics/Lookout.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Stage.h"

TEST(Camera, LeadsFromTheScreenToTheWorldAndBack) {
    Stage stage;
    Camera& camera = stage.camera;
    EXPECT_EQ(Camera::GetMain(), &camera);
    EXPECT_FLOAT_EQ(camera.GetAspect(), 4.f / 3);
    EXPECT_EQ(camera.ScreenToWorldPoint({160, 120, 0}), Vector3(0, 0, -10));
    EXPECT_EQ(camera.ScreenToWorldPoint({320, 240, 10}), Vector3(2, 1.5f, 0));
    EXPECT_EQ(camera.WorldToScreenPoint({-2, 0, 5}), Vector3(0, 120, 15));
    EXPECT_EQ(camera.ScreenToViewportPoint({80, 240, 3}), Vector3(0.25f, 1, 3));

    camera.viewport = {0.5f, 0, 0.5f, 1};
    EXPECT_FLOAT_EQ(camera.GetAspect(), 2.f / 3);
    EXPECT_EQ(camera.WorldToScreenPoint({0, 0, 0}), Vector3(240, 120, 10));
    camera.viewport = {0, 0, 1, 1};

    camera.isOrthographic = false;
    camera.fieldOfView = 90;
    EXPECT_EQ(camera.ScreenToWorldPoint({160, 240, 10}), Vector3(0, 10, 0));
    EXPECT_EQ(camera.WorldToScreenPoint({0, 5, 0}), Vector3(160, 180, 10));
    camera.GetTransform().SetEulerAngles({0, 90, 0});
    const Ray ray = camera.ScreenPointToRay({160, 120});
    EXPECT_EQ(ray.direction, Vector3(1, 0, 0));
    EXPECT_EQ(ray.origin, Vector3(0.3f, 0, -10));
}

TEST(Camera, FollowsTheSizeOfTheScreen) {
    Stage stage;
    stage.camera.backgroundColor = {0, 1, 0};
    for (Vector2Int size : {Vector2Int{200, 100}, {120, 160}}) {
        TestDisplay().Resize(size);
        stage.StepFrames();
        const Pixels picture = Display::Get()->TakePicture();
        EXPECT_EQ(picture.size, size);
        EXPECT_EQ(picture.At(size.x - 1, size.y - 1), kGreen);
        EXPECT_FLOAT_EQ(stage.camera.GetAspect(), size.x / static_cast<float>(size.y));
    }
    EXPECT_FALSE(Screen::Get().IsLandscape());
    stage.camera.SetAspect(2);
    EXPECT_EQ(stage.camera.ScreenToWorldPoint({120, 0, 10}), Vector3(3, -1.5f, 0));
}

TEST(Camera, CutsATiltedSpriteAtItsNearPlane) {
    Stage stage;
    // A liquid in a cup: its pivot lies on the near plane, so the surface is a straight line through it.
    SpriteRenderer& liquid = stage.Show({0, 0, -10 + stage.camera.nearClipPlane});
    liquid.GetTransform().SetEulerAngles({5, 0, 0});
    Pixels picture = stage.Picture();
    const bool isLowerHalfSeen = stage.At(picture, 0.25f, -0.1f) != kBlack;
    EXPECT_NE(stage.At(picture, 0.25f, 0.1f) != kBlack, isLowerHalfSeen);
    // Half a unit of travel along the tilt shows or hides all of it.
    liquid.GetTransform().SetZ(-10 + stage.camera.nearClipPlane + 0.06f);
    picture = stage.Picture();
    EXPECT_NE(stage.At(picture, 0.25f, 0.45f), kBlack);
    EXPECT_NE(stage.At(picture, 0.25f, -0.45f), kBlack);
    liquid.GetTransform().SetZ(-10 + stage.camera.nearClipPlane - 0.06f);
    picture = stage.Picture();
    EXPECT_EQ(stage.At(picture, 0.25f, 0.45f), kBlack);
    EXPECT_EQ(stage.At(picture, 0.25f, -0.45f), kBlack);
}

TEST(Camera, SeesOnlyTheLayersOfItsMaskAndFillsItsViewport) {
    Stage stage;
    stage.Show({0, 0}).GetGameObject().SetLayer(3);
    stage.Show({1, 0}).GetGameObject().SetLayer(31);
    stage.camera.backgroundColor = {0, 0, 1};
    auto seen = [&](int32_t mask) {
        stage.camera.cullingMask = mask;
        const Pixels picture = stage.Picture();
        return std::pair(stage.At(picture, -0.25f, -0.25f) == kRed, stage.At(picture, 0.75f, -0.25f) == kRed);
    };
    EXPECT_EQ(seen(-1), std::pair(true, true));
    EXPECT_EQ(seen(0), std::pair(false, false));
    EXPECT_EQ(seen(1 << 3), std::pair(true, false));
    EXPECT_EQ(seen(1 << 31), std::pair(false, true));

    // A later camera draws its corner over the first one's picture.
    Camera& corner = stage.Spawn<Camera>("corner", {50, 0, -10});
    corner.depth = 1;
    corner.viewport = {0, 0, 0.25f, 0.25f};
    corner.backgroundColor = {0, 1, 0};
    const Pixels picture = stage.Picture();
    EXPECT_EQ(picture.At(79, 59), kGreen);
    EXPECT_EQ(picture.At(80, 59), kBlue);
    EXPECT_EQ(picture.At(79, 60), kBlue);

    // Beside a room that is narrower than the screen nothing is left of the last one.
    corner.SetEnabled(false);
    stage.camera.viewport = {0.25f, 0, 0.5f, 1};
    const Pixels narrow = stage.Picture();
    EXPECT_EQ(narrow.At(79, 59), kBlack);
    EXPECT_EQ(narrow.At(80, 59), kBlue);
}

TEST(Camera, TakesAPhotographOnTransparentGround) {
    Stage stage;
    stage.Show({0, 0}, {1, 1, 1, 0.5f});
    int notices = 0;
    const Subscription notice = stage.GetSystem<RenderSystem>().OnBeforeDraw.Add([&] { ++notices; });
    Camera& camera = stage.Spawn<Camera>("photo", {0, 0, -10});
    camera.SetEnabled(false);
    camera.orthographicSize = 1;
    camera.backgroundColor = Color::clear;
    camera.target = RenderTarget::Create({40, 20}, "photo");
    camera.Render();
    camera.Render(Camera::BeforeDraw::Skip);
    EXPECT_EQ(notices, 1);

    Texture2D* photo = Texture2D::Create({40, 20});
    photo->Read(*camera.target, {0, 0, 40, 20});
    EXPECT_EQ(photo->GetPixel(0, 0), Color::clear);
    // The colour of half-seen things is whole.
    EXPECT_TRUE(LooksLike(ToColor32(photo->GetPixel(16, 7)), {255, 0, 0, 128}));
    EXPECT_TRUE(LooksLike(ToColor32(photo->GetPixel(24, 13)), {255, 255, 255, 128}));
}

TEST(Renderer, TellsItsObjectWhenItComesIntoViewAndLeavesIt) {
    Stage stage;
    SpriteRenderer& sprite = stage.Show({50, 0});
    auto& lookout = sprite.GetGameObject().AddComponent<Tests::Lookout>();
    auto after = [&](auto&& change) {
        lookout.seen.clear();
        change();
        stage.StepFrames(2);
        return lookout.seen;
    };
    EXPECT_EQ(after([] {}), "");
    EXPECT_EQ(after([&] { sprite.GetTransform().SetX(1); }), "+");
    EXPECT_TRUE(sprite.IsVisible());
    EXPECT_EQ(after([&] { sprite.SetEnabled(false); }), "-");
    EXPECT_EQ(after([&] { sprite.SetEnabled(true); }), "+");
    EXPECT_EQ(after([&] {
                  sprite.SetEnabled(false);
                  sprite.SetEnabled(true);
              }),
              "");
    EXPECT_EQ(after([&] { stage.camera.GetTransform().SetX(-30); }), "-");
}
