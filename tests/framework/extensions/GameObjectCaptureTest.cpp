#include "framework/extensions/GameObjectCapture.h"

#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "touch/Wobble.h"

using namespace Engine;
using namespace Framework::Extensions;

TEST(GameObjectCaptureTest, AThingFillsItsPhotograph) {
    TestDisplay();
    TestWorld world;
    auto& main = world.Spawn<Camera>("camera", {0, 0, -10});
    main.GetGameObject().SetTag("MainCamera");
    GameObject& cup = world.Spawn("Cup", {3, 1, 2});
    EXPECT_EQ(GameObjectCapture::CalculateSpritesView(cup), Rect());
    auto* picture = Texture2D::Create({400, 200});
    picture->Fill({1, 0, 0});
    picture->Apply();
    cup.AddComponent<SpriteRenderer>().SetSprite(Sprite::Create(picture, Vector2()));
    EXPECT_EQ(GameObjectCapture::CalculateSpritesView(cup), Rect(3, 1, 4, 2));

    // It breathes, which must not carry it out of the picture.
    cup.AddComponent<Framework::Core::Wobble>().breath = 0.5f;
    cup.GetTransform().SetPosition({-9999, 1, 2});
    world.Run(0.5f);
    Camera::GetMain()->Render();

    GameObjectCapture capture;
    const Texture2D* photograph = capture.Capture(40, 40, cup);
    ASSERT_TRUE(photograph);
    EXPECT_EQ(photograph->GetName(), "photograph ofCup");
    EXPECT_EQ(cup.GetTransform().GetPosition(), Vector3(-9999, 1, 2));
    // Twice as wide as it is high: a band through the middle.
    for (const auto& [y, color] :
         {std::pair(20, Color(1, 0, 0)), {12, {1, 0, 0}}, {5, Color::clear}, {35, Color::clear}})
        for (const int x : {1, 20, 38})
            EXPECT_TRUE(LooksLike(ToColor32(photograph->GetPixel(x, y)), ToColor32(color))) << x << " " << y;

    EXPECT_EQ(capture.Capture(0, 40, cup), nullptr);
    EXPECT_TRUE(world.TakeLog("info texture: width: 0 height: 40"));
    while (world.TakeLog("")) {
    }
}
