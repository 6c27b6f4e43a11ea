#include "FingerFixture.h"
#include "app/ui/UIButton.h"
#include "app/ui/buttons/ButtonCustomAnimation.h"
#include "app/ui/buttons/OneButtonPressController.h"
#include "app/ui/buttons/ScrollRectSingleTouch.h"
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

TEST_F(ButtonsTest, DesignersMoveAButtonThatNobodyPresses) {
    ButtonEffect& a = SpawnButton("a", 0);
    GameObject &begun = world.Spawn("begun"), &over = world.Spawn("over");
    auto& movement = world.Spawn<ButtonCustomAnimation>();
    movement._button = &a;
    movement._scale = {2, 2, 2};
    movement._onPlayed.listeners = {{&begun, "SetActive", {Value(false)}}};
    movement._onComplete.listeners = {{&over, "SetActive", {Value(false)}}};
    Down({0, 0});
    movement.PlayButtonCustomEffect();
    EXPECT_TRUE(begun.IsActiveSelf());
    Lift({0, 0});
    world.StepFrames(6);
    movement.PlayButtonCustomEffect();
    EXPECT_TRUE(!begun.IsActiveSelf() && over.IsActiveSelf());
    world.StepFrames(11);
    EXPECT_FALSE(over.IsActiveSelf());
    EXPECT_EQ(GetScale(a), 2);
}

TEST_F(ButtonsTest, OneThatJumpsActsWhenItHasLanded) {
    GameObject& lamp = world.Spawn("lamp");
    auto& button = world.Spawn<UIButton>("switch", {}, &canvas.GetTransform());
    button.GetGameObject().AddComponent<Image>().GetRectTransform().SetSizeDelta({1, 1});
    button.Action.listeners = {{&lamp, "SetActive", {Value(false)}}};
    Down({0, 0});
    Lift({0, 0});
    EXPECT_TRUE(lamp.IsActiveSelf());
    world.StepFrames(5);
    EXPECT_FALSE(lamp.IsActiveSelf());
}

TEST_F(ButtonsTest, OnlyTheFirstFingerScrolls) {
    GameObject& object = world.Spawn("list", {}, &canvas.GetTransform());
    object.AddComponent<Image>().GetRectTransform().SetSizeDelta({4, 4});
    auto& content = world.Spawn<RectTransform>("content", {}, &object.GetTransform());
    content.SetSizeDelta({4, 12});
    auto& list = object.AddComponent<ScrollRectSingleTouch>();
    list.content = &content;
    list.hasInertia = false;
    for (const bool isFirst : {true, false}) {
        if (!isFirst) Down({4, 0});
        Down({0, -1}, 1);
        Move({0, 0}, 1);
        EXPECT_NEAR(content.GetAnchoredPosition().y, 1, 0.01f);
        Lift({0, 0}, 1);
    }
}

}  // namespace Framework::UI
