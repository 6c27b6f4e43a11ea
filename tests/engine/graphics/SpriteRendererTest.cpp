#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/SpriteTweens.h"
#include "engine/graphics/Stage.h"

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

TEST(SpriteRenderer, StretchesOrRepeatsWhatIsBetweenItsBorders) {
    Stage stage;
    // One unit large, with a red, green, blue and white field; borders of a quarter.
    SpriteRenderer& frame = stage.Spawn<SpriteRenderer>("frame");
    frame.SetSprite(Sprite::Create(&stage.texture, {0, 0, 20, 20}, {0.5f, 0.5f}, 20, {5, 5, 5, 5}));
    EXPECT_EQ(frame.GetSize(), Vector2(1, 1));
    frame.SetDrawMode(SpriteDrawMode::Sliced);
    frame.SetSize({3, 2});
    Pixels picture = stage.Picture();
    EXPECT_EQ(stage.At(picture, -1.45f, -0.95f), kRed);
    EXPECT_EQ(stage.At(picture, -0.3f, -0.3f), kRed);
    EXPECT_EQ(stage.At(picture, 0.3f, 0.3f), kWhite);
    EXPECT_EQ(stage.At(picture, 1.55f, 0), kBlack);
    EXPECT_EQ(frame.GetBounds().Size(), Vector3(3, 2, 0));

    // Between borders of a quarter on both sides lie five tiles of half a unit.
    frame.SetDrawMode(SpriteDrawMode::Tiled);
    picture = stage.Picture();
    for (int tile = 0; tile < 5; ++tile) {
        EXPECT_EQ(stage.At(picture, -1.25f + tile * 0.5f + 0.1f, -0.9f), kRed);
        EXPECT_EQ(stage.At(picture, -1.25f + tile * 0.5f + 0.4f, -0.9f), kGreen);
    }
}

TEST(SpriteRenderer, TakesTintsFromItsMaterialAndItsPropertyBlock) {
    Stage stage;
    SpriteRenderer& sprite = stage.Show({0, 0});
    SpriteRenderer& neighbour = stage.Show({1, 0});
    Material* material = Material::Create(Shader::Find("Sprite"));
    sprite.SetSharedMaterial(material);
    neighbour.SetSharedMaterial(material);
    auto colors = [&] {
        const Pixels picture = stage.Picture();
        return std::pair(stage.At(picture, 0.25f, 0.25f), stage.At(picture, 1.25f, 0.25f));
    };
    material->SetColor("_Color", {1, 1, 0});
    EXPECT_EQ(colors(), std::pair(Color32(255, 255, 0, 255), Color32(255, 255, 0, 255)));

    MaterialPropertyBlock block = sprite.GetPropertyBlock();
    block.colors.Set("_TintColor", {0, 1, 1});
    sprite.SetPropertyBlock(block);
    block = sprite.GetPropertyBlock();
    EXPECT_FALSE(block.colors.Set("_Shine", Color::white));
    EXPECT_EQ(colors(), std::pair(kGreen, Color32(255, 255, 0, 255)));
    EXPECT_FALSE(material->HasColor("_TintColor"));

    // An own copy changes nobody else.
    neighbour.GetMaterial().SetColor("_Color", {1, 0, 0});
    EXPECT_EQ(colors(), std::pair(kGreen, kRed));
    EXPECT_EQ(&neighbour.GetMaterial(), neighbour.GetSharedMaterial());
    EXPECT_EQ(Shader::Find("Glitter"), nullptr);

    sprite.SetSharedMaterial(Material::Create(Shader::Find("Additive")));
    sprite.SetPropertyBlock({});
    stage.camera.backgroundColor = {0, 0, 0.5f};
    EXPECT_TRUE(LooksLike(stage.At(stage.Picture(), -0.25f, -0.25f), {255, 0, 128, 255}));
}

TEST(SpriteRenderer, DrawsNothingForWhatIsGone) {
    Stage stage;
    SpriteRenderer& sprite = stage.Show({0, 0});
    EXPECT_EQ(stage.At(stage.Picture(), -0.25f, -0.25f), kRed);
    Object::DestroyNow(sprite.GetSprite().Get());
    EXPECT_EQ(stage.At(stage.Picture(), -0.25f, -0.25f), kBlack);
    sprite.SetSprite(Sprite::Create(&stage.texture));
    Object::DestroyNow(&stage.texture);
    EXPECT_EQ(stage.At(stage.Picture(), -0.05f, -0.05f), kBlack);
    EXPECT_EQ(Sprite::Create(sprite.GetSprite()->GetTexture()), nullptr);

    // What goes while the renderer is off is gone when it is on again.
    sprite.SetSprite(Sprite::Create(Stage::MakeTexture()));
    EXPECT_EQ(stage.At(stage.Picture(), -0.05f, -0.05f), kRed);
    sprite.SetEnabled(false);
    Object::DestroyNow(sprite.GetSprite()->GetTexture());
    stage.StepFrames(2);
    sprite.SetEnabled(true);
    EXPECT_EQ(stage.At(stage.Picture(), -0.05f, -0.05f), kBlack);
    EXPECT_TRUE(stage.TakeLog("missing texture"));
}

TEST(SpriteRenderer, FadesWhileItChangesItsColour) {
    TestWorld world;
    auto& lamp = world.Spawn<SpriteRenderer>("lamp");
    TweenAlpha(lamp, 0, 0.5f).SetEase(Ease::Linear);
    TweenColor(lamp, {1, 0, 0, 0}, 0.2f);
    world.Run(0.25f);
    EXPECT_EQ(lamp.GetColor().g, 0);
    EXPECT_NEAR(lamp.GetColor().a, 0.5f, 0.1f);
    KillTweens(lamp, KillMode::Complete);
    EXPECT_EQ(lamp.GetColor(), Color(1, 0, 0, 0));
}
