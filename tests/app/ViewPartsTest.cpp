#include <gtest/gtest.h>

#include "TestWorld.h"
#include "app/BusyView.h"
#include "app/ui/AnimateWork.h"
#include "app/ui/AnimationChainEnableElements.h"
#include "app/ui/AnimationController.h"
#include "app/ui/GameObjectEnabledWork.h"
#include "app/ui/SafeAreaPivot.h"
#include "app/ui/TimeSlicer.h"
#include "app/ui/UIExtensions.h"
#include "app/ui/UIUtils.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture2D.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ColumnLayout.h"

using namespace Framework::UI;

class ViewPartsTest : public testing::Test {
protected:
    ~ViewPartsTest() override { Screen::Get().SetSize({1366, 768}); }

    RectTransform& SpawnRect(Vector2 size, Transform* parent = nullptr) {
        auto& rect = world.Spawn("widget", {}, parent).AddComponent<RectTransform>();
        rect.SetSize(size);
        return rect;
    }
    /// Two pixels for each of its units.
    Canvas& SpawnCanvas() {
        Screen::Get().SetSize({2000, 1000});
        auto& canvas = world.Spawn<Canvas>("canvas");
        canvas.mode = CanvasMode::Overlay;
        canvas.referenceSize = {1000, 500};
        canvas.FollowScreen();
        return canvas;
    }
    TestWorld world;
};

TEST_F(ViewPartsTest, ObjectsFollowAViewThatIsBusy) {
    auto& view = world.Spawn<BusyView>();
    view.SetIsWorking(true);
    auto& controller = DataAsset::Make<AnimatorController>();
    controller.states = {{"Rest"}, {"Turn"}};
    controller.transitions = {{"Rest", "Turn", "IsLoading"}, {"Turn", "Rest", "IsLoading", false}};
    auto& animator = world.Spawn<Animator>();
    animator.SetController(&controller);
    auto& work = world.Spawn<AnimateWork>();
    work._workingBehaviour = &view;
    work._loadingAnimator = &animator;
    GameObject &wheel = world.Spawn("wheel"), &picture = world.Spawn("picture");
    auto& watcher = world.Spawn<GameObjectEnabledWork>();
    watcher._workingBehaviour = &view;
    watcher._working = {{&wheel, true}, {&picture, false}};
    watcher._notWorking = {{&wheel, false}, {&picture, true}};
    world.StepFrames();
    EXPECT_TRUE(wheel.IsActiveSelf() && !picture.IsActiveSelf());
    world.StepFrames();
    EXPECT_EQ(animator.GetStateName(), "Turn");
    int changes = 0;
    view.StateChanged.Add(&view, [&](WorkingBehaviour*, bool) { ++changes; });
    view.SetIsWorking(false);
    view.SetIsWorking(false);
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(!wheel.IsActiveSelf() && picture.IsActiveSelf());
    world.StepFrames();
    EXPECT_EQ(animator.GetStateName(), "Rest");
}

TEST_F(ViewPartsTest, APictureFitsIntoItsParent) {
    struct Case {
        Vector2Int picture;
        Vector2 parent;
        float padding, angle;
        Vector2 size;
    };
    for (const Case& c : {Case{{200, 100}, {100, 100}, 0, 0, {100, 50}},
                          {{200, 100}, {100, 100}, 0.1f, 0, {90, 45}},
                          {{100, 200}, {100, 100}, 0, 0, {50, 100}},
                          {{100, 100}, {300, 100}, 0, 90, {100, 100}},
                          {{100, 400}, {300, 100}, 0, 90, {75, 300}},
                          {{}, {100, 100}, 0, 0, {0, 0}}}) {
        SCOPED_TRACE(testing::Message() << c.picture.x << " x " << c.picture.y << ", " << c.angle);
        auto& image = world.Spawn("picture", {}, &SpawnRect(c.parent)).AddComponent<RawImage>();
        if (c.picture.x) image.texture = Texture2D::Create(c.picture);
        image.GetTransform().SetLocalAngle(c.angle);
        const Vector2 size = SizeToParent(image, c.padding);
        EXPECT_NEAR(size.x, c.size.x, 0.01f);
        EXPECT_NEAR(size.y, c.size.y, 0.01f);
    }
}

TEST_F(ViewPartsTest, ACommonEdgeIsNoOverlap) {
    RectTransform &first = SpawnRect({100, 100}), &second = SpawnRect({100, 100});
    for (const auto& [x, overlaps] : {std::pair(99.f, true), std::pair(100.f, false), std::pair(-99.f, true)}) {
        second.SetLocalPosition({x, 0, 0});
        EXPECT_EQ(WorldSpaceOverlaps(first, second), overlaps) << x;
        EXPECT_EQ(WorldSpaceOverlaps(second, first), overlaps) << x;
    }
}

TEST_F(ViewPartsTest, WorkGoesOnInTurn) {
    TimeSlicer slicer(100);
    world.Step(0.01f);
    std::vector<Task<>> waits;
    CancellationSource source;
    for (int i = 0; i < 5; ++i) waits.push_back(slicer.WaitDrifting(source.GetToken()));
    std::vector<int> ends(5);
    for (int now = 11; now <= 510; ++now) {
        world.Step(0.001f);
        for (size_t i = 0; i < 5; ++i)
            if (waits[i].IsDone() && !ends[i]) ends[i] = now;
    }
    for (int i = 0; i < 5; ++i) EXPECT_NEAR(ends[static_cast<size_t>(i)], 100 * (i + 1), 2);
    world.Step(1.49f);
    EXPECT_TRUE(slicer.WaitDrifting({}).IsDone()) << "missed slices are gone";
    EXPECT_FALSE(slicer.WaitDrifting({}).IsDone());
    world.Step(1);
    for (int i = 0; i < 3; ++i) slicer.WaitDrifting({});
    slicer.Reset();
    EXPECT_TRUE(slicer.WaitDrifting({}).IsDone()) << "nobody is in front any more";
    source.Cancel();
    EXPECT_EQ(slicer.WaitDrifting(source.GetToken()).GetStatus(), TaskStatus::Cancelled);
}

TEST_F(ViewPartsTest, GroupsGrowAroundTheirChildren) {
    RectTransform& outer = SpawnRect({200, 10}, &SpawnCanvas().GetTransform());
    RectTransform& inner = SpawnRect({150, 10}, &outer);
    for (RectTransform* rect : {&outer, &inner}) {
        auto& column = rect->GetGameObject().AddComponent<ColumnLayout>();
        column.padding = {10, 10, 5, 15};
        column.SetEnabled(false);
    }
    SpawnRect({100, 30}, &inner);
    SpawnRect({100, 40}, &inner);
    UIUtils::UpdateNestedLayoutOnce(outer, false, true);
    EXPECT_NEAR(inner.GetHeight(), 90, 0.01f);
    EXPECT_NEAR(outer.GetHeight(), 110, 0.01f);
    EXPECT_NEAR(outer.GetWidth(), 200, 0.01f);
    EXPECT_FALSE(outer.GetComponent<ColumnLayout>()->IsEnabled());
    SpawnRect({100, 20}, &inner);
    UIUtils::UpdateLayoutOnce(*inner.GetComponent<ColumnLayout>(), false, true);
    EXPECT_NEAR(inner.GetHeight(), 110, 0.01f);
    EXPECT_NEAR(outer.GetHeight(), 110, 0.01f) << "the other groups stay as they are";
    EXPECT_FALSE(inner.GetComponent<ColumnLayout>()->IsEnabled());
    UIUtils::UpdateSize(SpawnRect({100, 100}, &outer), 7, 7, false, true);
    EXPECT_EQ(Cast<RectTransform>(outer.GetChildren().back())->GetRect().Size(), Vector2(100, 0));
}

TEST_F(ViewPartsTest, NotchesKeepAWidgetFromTheEdge) {
    RectTransform& widget = SpawnRect({100, 50}, &SpawnCanvas().GetTransform());
    auto& pivot = widget.GetGameObject().AddComponent<SafeAreaPivot>();
    pivot._distance = 10;
    struct Case {
        RectInt notch;
        float left, right;
    };
    for (const Case& c : {Case{{}, 10, 10},
                          {{0, 480, 80, 40}, 50, 10},
                          {{1940, 480, 60, 40}, 10, 40},
                          {{0, 900, 80, 100}, 10, 10},
                          {{900, 480, 80, 40}, 10, 10}}) {
        SCOPED_TRACE(testing::Message() << c.notch.x << ", " << c.notch.y);
        Screen::Get().cutouts = {c.notch};
        for (const Vector2 anchor : {Vector2(0, 0.5f), Vector2(0.5f, 0.5f)}) {
            widget.SetAnchorMin(anchor);
            widget.SetAnchorMax(anchor);
            widget.SetAnchoredPosition({});
            pivot._pivotDirection = SafeAreaPivot::PivotDirection::AnchorLeft;
            pivot.UpdatePos();
            EXPECT_NEAR(widget.GetWorldCorners()[0].x / 2, c.left, 0.01f);
            pivot._pivotDirection = SafeAreaPivot::PivotDirection::AnchorRight;
            pivot.UpdatePos();
            EXPECT_NEAR(1000 - widget.GetWorldCorners()[2].x / 2, c.right, 0.01f);
        }
    }
}

TEST_F(ViewPartsTest, ObjectsAppearOneAfterAnother) {
    auto& chain = world.Spawn<AnimationChainEnableElements>();
    chain.elementsPerSecond = 2;
    for (int i = 0; i < 3; ++i) chain.gameObjectsToEnable.emplace_back(&world.Spawn());
    const auto count = [&] {
        return std::count_if(chain.gameObjectsToEnable.begin(), chain.gameObjectsToEnable.end(),
                             [](const Ref<GameObject>& object) { return object->IsActiveSelf(); });
    };
    for (int round = 0; round < 2; ++round) {
        chain.SetEnabled(false);
        world.Run(1);
        chain.SetEnabled(true);
        EXPECT_EQ(count(), 1);
        world.Run(0.4f);
        EXPECT_EQ(count(), 1);
        world.Run(0.2f);
        EXPECT_EQ(count(), 2);
    }
    world.Run(0.5f);
    EXPECT_EQ(count(), 3);
}

TEST_F(ViewPartsTest, SmallMovementsComeNowAndThen) {
    auto& controller = DataAsset::Make<AnimatorController>();
    AnimatorState rest{"Rest"}, nod{"Nod"};
    controller.states = {rest, nod};
    controller.transitions = {{"Rest", "Nod", "nod"}};
    auto& animator = world.Spawn<Animator>();
    animator.SetController(&controller);
    auto& idle = animator.GetGameObject().AddComponent<AnimationController>();
    idle.idleAnimations = {"nod"};
    world.Run(1.8f);
    EXPECT_EQ(animator.GetStateName(), "Rest");
    world.Run(0.4f);
    EXPECT_EQ(animator.GetStateName(), "Nod");
    world.Spawn<AnimationController>();
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("No Animator Found!"));
}
