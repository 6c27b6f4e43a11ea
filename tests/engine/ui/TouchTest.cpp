#include <gtest/gtest.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture2D.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerListener.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/WidgetStage.h"

using namespace Tests;

namespace {

std::string NamesAt(Vector2 place) {
    std::vector<Graphic*> touched;
    UserInterface::Get().FindTouched(place, touched);
    std::string names;
    for (const Graphic* graphic : touched) names += (names.empty() ? "" : " ") + graphic->GetName();
    return names;
}

}  // namespace

TEST(Touch, TheForemostWidgetComesFirst) {
    WidgetStage stage;
    Image& back = stage.Put<Image>("back", {0, 0}, {100, 100});
    Image& front = stage.Put<Image>("front", {40, 0}, {100, 100});
    Image& badge = stage.Put<Image>("badge", {50, 50}, {20, 20}, &back.GetTransform());
    EXPECT_EQ(NamesAt({180, 120}), "front back");
    EXPECT_EQ(NamesAt({209, 160}), "front badge back");
    EXPECT_EQ(NamesAt({215, 172}), "badge");  // beyond the corner of all others
    EXPECT_EQ(NamesAt({10, 10}), "");

    front.takesTouches = false;
    EXPECT_EQ(NamesAt({180, 120}), "back");
    badge.GetGameObject().SetActive(false);
    EXPECT_EQ(NamesAt({215, 172}), "");
    back.GetTransform().SetLocalScale({0, 0, 0});  // hidden
    EXPECT_EQ(NamesAt({180, 120}), "");
    back.GetTransform().SetLocalScale({1, 1, 1});
    stage.canvas.SetEnabled(false);
    EXPECT_EQ(NamesAt({180, 120}), "");
}

TEST(Touch, CanvasesInTheWorldAreTouchedWhereTheCameraShowsThem) {
    WidgetStage stage;
    auto& camera = stage.Spawn<Camera>("camera", {5, 1, -10});
    camera.GetGameObject().SetTag("MainCamera");
    camera.orthographicSize = 1.2f;  // 100 pixels a unit
    Canvas& drawer = stage.Spawn<Canvas>("drawer", {5, 0, 2});
    drawer.GetTransform().SetLocalScale({0.01f, 0.01f, 0.01f});
    stage.Put<Image>("character", {50, 0}, {40, 40}, &drawer.GetTransform());
    EXPECT_EQ(NamesAt({160 + 50 + 19, 20 + 19}), "character");
    EXPECT_EQ(NamesAt({160 + 50 + 21, 20}), "");
    stage.Put<Image>("popup", {50, -100}, {40, 40});
    EXPECT_EQ(NamesAt({160 + 50, 20}), "popup character");
}

TEST(Touch, APictureCanTakeTouchesOnlyWhereItIsOpaque) {
    WidgetStage stage;
    Texture2D* texture = Texture2D::Create({10, 10});
    texture->SetPixel(2, 7, {1, 1, 1, 0.6f});
    texture->Apply();
    Image& line = stage.Put<Image>("line", {0, 0}, {100, 100});
    line.sprite = Sprite::Create(texture);
    EXPECT_EQ(NamesAt({160, 120}), "line");
    line.touchableOpacity = 0.5f;
    EXPECT_EQ(NamesAt({160, 120}), "");
    EXPECT_EQ(NamesAt({110 + 25, 70 + 75}), "line");
}

TEST(Touch, AFingerTellsDownUpAndClickToTheSameWidget) {
    WidgetStage stage;
    Image& panel = stage.Put<Image>("panel", {0, 0}, {100, 100});
    auto& listener = panel.GetGameObject().AddComponent<PointerListener>();
    stage.Put<Image>("icon", {0, 0}, {20, 20}, &panel.GetTransform());  // passes on what it doesn't handle

    stage.Tap({160, 120});
    EXPECT_EQ(listener.Take(), "down 0, up 0, click 0");
    stage.Press({160, 120});
    stage.Drag({300, 120});
    stage.Release({300, 120});
    EXPECT_EQ(listener.Take(), "down 0, up 0");

    stage.Press({160, 120}, 7);
    stage.Press({165, 120}, 8);
    stage.Release({165, 120}, 8);
    EXPECT_EQ(listener.Take(), "down 0, down 1, up 1, click 1");
    Input::Get().CancelTouches();
    stage.StepFrames();
    EXPECT_EQ(listener.Take(), "up far away 0");

    listener.SetEnabled(false);
    stage.Tap({160, 120});
    EXPECT_EQ(listener.Take(), "");
}

TEST(Touch, ADragTakesTheFingerFromTheButtonBelowIt) {
    WidgetStage stage;
    Image& strip = stage.Put<Image>("strip", {0, 0}, {300, 100});
    auto& drags = strip.GetGameObject().AddComponent<DragListener>();
    Image& button = stage.Put<Image>("button", {0, 0}, {50, 50}, &strip.GetTransform());
    auto& presses = button.GetGameObject().AddComponent<PointerListener>();

    stage.Press({160, 120});
    stage.Drag({163, 120});  // trembles
    EXPECT_EQ(drags.Take(), "");
    stage.Drag({180, 120});
    stage.Release({180, 120});
    EXPECT_EQ(presses.Take(), "down 0, up far away 0");
    EXPECT_EQ(drags.Take(), "begin 0, drag 0, end 0");
}

TEST(Button, ClicksRunWhatIsWiredAndWhatIsSubscribed) {
    WidgetStage stage;
    Image& image = stage.Put<Image>("button", {0, 0}, {50, 50});
    auto& button = image.GetGameObject().AddComponent<Button>();
    GameObject& lamp = stage.Spawn("lamp");
    WiredCall call;
    call.target = &lamp;
    call.operation = "SetActive";
    call.argument = WiredArgument::Flag;
    button.clickCalls = {call};
    int clicks = 0;
    button.OnClick.Add(&button, [&] { ++clicks; });

    button.interactable = false;
    stage.Tap({160, 120});
    EXPECT_EQ(clicks, 0);
    EXPECT_TRUE(lamp.IsActiveSelf());

    button.interactable = true;
    stage.Tap({160, 120});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(lamp.IsActiveSelf());

    button.OnClick.Clear();
    lamp.SetActive(true);
    stage.Tap({160, 120});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(lamp.IsActiveSelf());

    button.clickCalls[0].operation = "Destroy";  // exists, but not for scenes
    stage.Tap({160, 120});
    EXPECT_TRUE(stage.TakeLog("GameObject.Destroy"));
}

TEST(Toggle, TellsOnlyChanges) {
    WidgetStage stage;
    Image& image = stage.Put<Image>("toggle", {0, 0}, {50, 50});
    Image& tick = stage.Put<Image>("tick", {0, 0}, {20, 20}, &image.GetTransform());
    auto& toggle = image.GetGameObject().AddComponent<Toggle>();
    toggle.mark = &tick;
    std::string states;
    toggle.OnChanged.Add(&toggle, [&](bool isOn) { states += isOn ? "on " : "off "; });
    toggle.SetOn(false);
    toggle.SetOn(true);
    toggle.SetOn(true);
    EXPECT_TRUE(tick.IsEnabled());
    stage.Tap({160, 120});
    EXPECT_FALSE(tick.IsEnabled());
    EXPECT_EQ(states, "on off ");
}

TEST(ScrollRect, FollowsTheFingerAndSpringsBackFromItsEnds) {
    WidgetStage stage;
    Image& view = stage.Put<Image>("view", {0, 0}, {200, 100});
    auto& scroll = view.GetGameObject().AddComponent<ScrollRect>();
    Image& strip = stage.Put<Image>("strip", {300, 0}, {800, 100}, &view.GetTransform());
    scroll.content = &strip.GetRectTransform();
    scroll.scrollsVertically = false;
    scroll.hasInertia = false;
    EXPECT_EQ(NamesAt({60 + 199, 120}), "strip view");
    EXPECT_EQ(NamesAt({60 + 201, 120}), "");  // clipped

    stage.Press({200, 120});
    stage.Drag({150, 150});
    EXPECT_TRUE(scroll.IsDragging());
    EXPECT_EQ(strip.GetRectTransform().GetAnchoredPosition(), Vector2(250, 0));
    stage.Release({150, 150});
    EXPECT_FALSE(scroll.IsDragging());
    stage.StepFrames(5);
    EXPECT_EQ(strip.GetRectTransform().GetAnchoredPosition(), Vector2(250, 0));

    stage.Press({100, 120});
    stage.Press({80, 120}, 2);
    stage.Drag({90, 120}, 2);  // a second finger changes nothing
    stage.Release({90, 120}, 2);
    stage.Drag({300, 120});  // beyond the start: follows less and less
    const float stretched = strip.GetRectTransform().GetAnchoredPosition().x;
    EXPECT_GT(stretched, 320);
    EXPECT_LT(stretched, 400);
    stage.Release({300, 120});
    stage.Run(1);
    EXPECT_EQ(strip.GetRectTransform().GetAnchoredPosition(), Vector2(300, 0));
}

TEST(Touch, AButtonGivesWayBelowTheFingerAndIsTouchedWhereItWas) {
    WidgetStage stage;
    stage.Put<Image>("button", {0, 0}, {100, 100});
    auto& button = stage.canvas.GetTransform().GetChild(0)->GetGameObject().AddComponent<Button>();
    stage.Press({160, 120});
    stage.StepFrames(4);
    EXPECT_NEAR(button.GetPaintedSize(), 0.9f, 0.02f);
    EXPECT_EQ(NamesAt({209, 169}), "button");
    stage.Release({160, 120});
    float largest = 0;
    for (int i = 0; i < 30; ++i) {
        stage.StepFrames();
        largest = std::max(largest, button.GetPaintedSize());
    }
    EXPECT_GT(largest, 1.01f);
    EXPECT_EQ(button.GetPaintedSize(), 1);
}
