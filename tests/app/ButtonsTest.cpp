#include "FingerFixture.h"
#include "app/ui/buttons/ButtonEffect.h"
#include "app/ui/buttons/OneButtonPressController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace Framework::UI {

class ButtonsTest : public FingerFixture {
protected:
    ButtonsTest() : FingerFixture({0, 0, -10}) {}
    /// As large as a unit.
    ButtonEffect& SpawnButton(const std::string& name, float x) {
        GameObject& object = world.Spawn(name, {x, 0}, &canvas.GetTransform());
        object.AddComponent<Image>().GetRectTransform().SetSizeDelta({1, 1});
        auto& button = object.AddComponent<ButtonEffect>();
        button.OnTapped.Add(&button, [this, name](ButtonBase*) { heard += name; });
        return button;
    }
    static float GetScale(const ButtonBase& button) { return button.GetTransform().GetLocalScale().x; }

    Canvas& canvas = world.Spawn<Canvas>("canvas");
    std::string heard;
};

TEST_F(ButtonsTest, OneTapAtATime) {
    ButtonEffect &a = SpawnButton("a", -2), &b = SpawnButton("b", 2);
    Down({-2, 0});
    Down({2, 0}, 1);
    EXPECT_TRUE(a.IsPressed()) << "the others rest for a moment";
    Lift({2, 0}, 1);
    world.StepFrames(31);
    EXPECT_LT(GetScale(a), 0.8f);
    Down({2, 0}, 1);
    EXPECT_FALSE(a.IsPressed());
    EXPECT_FALSE(a.GetImage()->takesTouches) << "it rests";
    world.StepFrames(6);
    EXPECT_EQ(GetScale(a), 1);
    Lift({-2, 0});
    Lift({2, 0}, 1);
    EXPECT_EQ(heard, "b");

    Down({2, 0});
    Lift({2, 0});
    EXPECT_EQ(heard, "b") << "it rests after a tap";
    world.StepFrames(31);
    Down({2, 0});
    Lift({4, 0});
    EXPECT_EQ(heard, "b") << "lifted beside it";
    Down({2, 0});
    Lift({2, 0});
    EXPECT_EQ(heard, "bb");
    EXPECT_TRUE(b.HasEffect());
}

TEST_F(ButtonsTest, AHiddenButtonIsNotPressed) {
    ButtonEffect& a = SpawnButton("a", 0);
    Down({0, 0});
    a.GetGameObject().SetActive(false);
    Lift({0, 0});
    a.GetGameObject().SetActive(true);
    world.StepFrames(6);
    EXPECT_FALSE(a.IsPressed());
    EXPECT_EQ(GetScale(a), 1);
    EXPECT_EQ(heard, "");
}

TEST_F(ButtonsTest, OfSeveralClicksOnlyTheLastOneCounts) {
    auto& controller = world.Spawn<OneButtonPressController>("one at a time");
    for (const auto& [name, x] : {std::pair("a", -2.f), std::pair("b", 2.f)}) {
        ButtonEffect& beside = SpawnButton(name, x);
        beside._cooldown = 0;
        controller.buttons.emplace_back(&beside);
        beside.GetGameObject().AddComponent<Button>().OnClick.Add(&beside, [this, name] { heard += name; });
        beside.OnTapped.Clear();
    }
    world.StepFrames();
    Down({-2, 0});
    world.StepFrames(5);
    Down({2, 0}, 1);
    world.StepFrames(5);
    Lift({-2, 0});
    EXPECT_EQ(heard, "") << "another finger has taken its place";
    Lift({2, 0}, 1);
    EXPECT_EQ(heard, "b");
    world.StepFrames(2);
    Down({-2, 0});
    Lift({-2, 0});
    EXPECT_EQ(heard, "ba") << "a year can be typed quickly";
}

}  // namespace Framework::UI
