#include "engine/physics/CircleCollider2D.h"
#include "menus/ContextMenu.h"
#include "menus/ContextMenuClickable.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// A fan of four buttons in the middle of the view.
class ContextMenuTest : public TouchFixture {
protected:
    ContextMenu& SpawnFan(Vector2 place, const std::function<void(ContextMenu&)>& change = {}) {
        GameObject& object = world.Spawn("fan", place);
        object.SetActive(false);
        auto& fan = object.AddComponent<ContextMenu>();
        for (int i = 0; i < 4; ++i) {
            GameObject& button = world.Spawn("button", {}, &object.GetTransform());
            button.SetLayer(Layers::Zone);
            auto& area = button.AddComponent<CircleCollider2D>();
            area.SetTrigger(true);
            area.SetRadius(0.3f);
            button.AddComponent<Clickable>().clickableCollider = &area;
            ContextMenuModule module;
            module.interactionBase = &button.AddComponent<ContextMenuClickable>();
            module.position = {1 + static_cast<float>(i), 1, 0};
            fan.modules.push_back(module);
        }
        if (change) change(fan);
        object.SetActive(true);
        world.Run(1);
        return fan;
    }
    static Transform& Button(ContextMenu& fan, int index) { return fan.modules[index].interactionBase->GetTransform(); }
};

TEST_F(ContextMenuTest, ButtonsFlyOutAndBack) {
    ContextMenu& fan = SpawnFan({-3, 3});
    EXPECT_FALSE(Button(fan, 0).GetGameObject().IsActiveSelf());
    fan.Open();
    EXPECT_FALSE(fan.isOpen);
    world.Run(0.75f);
    EXPECT_TRUE(fan.isOpen);
    EXPECT_EQ(Button(fan, 3).GetLocalPosition(), Vector3(4, 1, 0));
    fan.ChangeButtonState(9, true, true);

    int taps = 0;
    const auto tapped = fan.modules[1].interactionBase->OnTap.Add([&](ContextMenuBase*, int index) { taps += index; });
    const Vector2 place = PlaceOf(*fan.modules[1].interactionBase);
    Down(place);
    Lift(place);
    EXPECT_EQ(taps, 1);
    world.Run(0.8f);
    EXPECT_FALSE(fan.isOpen || Button(fan, 1).GetGameObject().IsActiveSelf());
}

TEST_F(ContextMenuTest, WhatClosesItIsUpToItsMode) {
    using Mode = ContextMenu::CloseMode;
    for (const auto& [mode, byTouch, byOpening] : {std::tuple(Mode::Always, true, false),
                                                   {Mode::OnButton, false, true},
                                                   {Mode::Toggle, false, true},
                                                   {Mode::Never, false, false}}) {
        ContextMenu& fan = SpawnFan({-3, 3}, [mode = mode](ContextMenu& f) { f.closeMode = mode; });
        const auto opened = [&] {
            fan.Open(0, true, false);
            world.Run(1);
        };
        opened();
        Down({6, 6});
        Lift({6, 6});
        EXPECT_EQ(!fan.isOpen, byTouch) << static_cast<int>(mode);
        if (!fan.isOpen) opened();
        fan.Open();
        EXPECT_EQ(!fan.isOpen, byOpening) << static_cast<int>(mode);
        Object::DestroyNow(&fan.GetGameObject());
    }
}

TEST_F(ContextMenuTest, NearTheEdgeItOpensToTheOtherSide) {
    for (const float x : {-3.f, 3.f}) {
        ContextMenu& fan =
            SpawnFan({x, 3}, [](ContextMenu& f) { f.flipMode = ContextMenu::FlipMode::IfOutsideScreen; });
        fan.Open();
        world.Run(1);
        EXPECT_EQ(Button(fan, 3).GetLocalPosition().x<0, x> 0);
    }
}
