#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestWorld.h"
#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/graphics/Camera.h"

using namespace Engine;

class RoomsTest : public testing::Test {
protected:
    RoomsTest() { world.scenes.SetSource(std::make_unique<ContentScenes>()); }

    void Open(const std::string& room) {
        world.scenes.Load(room);
        world.scenes.ApplyChanges();
        ASSERT_EQ(world.scenes.GetActive().GetName(), room);
    }

    Display& display = TestDisplay();
    TestWorld world;
};

TEST_F(RoomsTest, EveryRoomOpensAndLivesWithoutAComplaint) {
    for (const std::string& room : Resources::Get().GetFiles().GetNames("scenes")) {
        SCOPED_TRACE(room);
        Open(room);
        world.Run(1);
        EXPECT_NE(Camera::GetMain(), nullptr);
        for (const LogEntry& entry : world.GetLog()) ADD_FAILURE() << entry.text;
    }
}

TEST_F(RoomsTest, EveryTemplateCanBeUsed) {
    for (const std::string& name : Resources::Get().GetFiles().GetNames("templates")) {
        auto* original = Resources::Get().Load<GameObject>(name);
        ASSERT_NE(original, nullptr) << name;
        Copy(*original);
    }
    world.Run(0.2f);
    for (const LogEntry& entry : world.GetLog()) ADD_FAILURE() << entry.text;
}

TEST_F(RoomsTest, TheKitchenLooksLikeOne) {
    Open("kitchen");
    world.StepFrames(2);
    const Pixels picture = TakeTestPicture();
    auto colorAt = [&](float x, float y) {
        const Vector3 point = Camera::GetMain()->WorldToScreenPoint({x, y});
        return picture.At(static_cast<int>(point.x), static_cast<int>(point.y));
    };
    const struct {
        const char* what;
        float x, y;
        Color32 color;
    } cases[] = {
        {"the fridge", 4.9f, 2.6f, {0x7F, 0xD1, 0xB9, 255}},
        {"the sink's door", -3.4f, 3.1f, {0xA6, 0xD5, 0xF2, 255}},
        {"the stove's edge", 1.6f, 3.72f, {0x9D, 0x7B, 0xC6, 255}},
        {"the lamp's shade", -0.95f, 6.35f, {0xFF, 0xD1, 0x66, 255}},
        {"Ben's trousers, in front of the stove", 1.6f, 1.25f, {0x62, 0xAD, 0xE0, 255}},
    };
    for (const auto& [what, x, y, color] : cases) EXPECT_TRUE(LooksLike(colorAt(x, y), color, 12)) << what;
}
