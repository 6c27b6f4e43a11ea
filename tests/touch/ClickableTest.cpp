#include "touch/Clickable.h"

#include "touch/TouchFixture.h"

namespace Framework::Core {
namespace {

class ClickableTest : public TouchFixture {
protected:
    ClickableTest() {
        auto& area = bell.GetGameObject().AddComponent<BoxCollider2D>();
        area.SetTrigger(true);
        bell.OnReset();
        bell.onPointerDown.Add(&bell, [this](DownInputData) { notes += "down "; });
        bell.onPointerUp.Add(&bell, [this](UpInputData data) { notes += data.isTap ? "up after tap " : "up "; });
        bell.onPointerTap.Add(&bell, [this](UpInputData) { notes += "tap "; });
    }
    std::string Take() { return std::exchange(notes, {}); }

    Clickable& bell = world.Spawn<Clickable>("bell", {1, 2});
    std::string notes;
};

TEST_F(ClickableTest, TellsTapsAndIgnoresFingersForAWhileAfterwards) {
    const struct {
        float held, pause;
        const char* notes;
    } cases[] = {
        {0.05f, 0.3f, "down up after tap tap "},
        {0.2f, 0.1f, "down up "},
        {0.05f, 0.3f, ""},  // too soon
        {0.05f, 0.3f, "down up after tap tap "},
    };
    for (const auto& [held, pause, expected] : cases) {
        Down({1, 2});
        world.Run(held);
        Lift({1, 2});
        EXPECT_EQ(Take(), expected);
        world.Run(pause);
    }
}

TEST_F(ClickableTest, CanBeTappedByCode) {
    bell.SetEnabled(false);
    bell.SimulateTap();
    EXPECT_EQ(Take(), "");
    bell.SetEnabled(true);
    bell.SimulateTap();
    EXPECT_EQ(Take(), "up after tap tap ");
}

}  // namespace
}  // namespace Framework::Core
