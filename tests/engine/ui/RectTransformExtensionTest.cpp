#include "engine/ui/RectTransformExtension.h"

#include <gtest/gtest.h>

#include "WidgetStage.h"

namespace Engine::RectLayout {
namespace {

constexpr Vector2 kPanelSize(400, 200), kCardSize(40, 20), kCardCorner(100, 50);

/// From the parent's lower left corner.
Rect GetPlace(const RectTransform& rect) {
    const Vector2 corner =
        Vector2(rect.GetLocalPosition()) + rect.GetRect().Min() - rect.GetParentRect()->GetRect().Min();
    return {corner.x, corner.y, rect.GetWidth(), rect.GetHeight()};
}

}  // namespace

TEST(RectTransformExtension, WidgetsStandAtTheEdgesWhateverTheirAnchorsAndPivotsAre) {
    struct Case {
        const char* name;
        std::function<void(RectTransform&)> place;
        Rect expected;
    };
    const Case cases[] = {
        {"SetLeft", [](auto& card) { SetLeft(card, 10); }, {10, 50, 130, 20}},
        {"SetRight", [](auto& card) { SetRight(card, 10); }, {100, 50, 310, 20}},
        {"SetTop", [](auto& card) { SetTop(card, 10); }, {100, 50, 40, 160}},
        {"SetBottom", [](auto& card) { SetBottom(card, 10); }, {100, 10, 40, 60}},
        {"Left", [](auto& card) { Left(card, 10); }, {10, 50, 130, 20}},
        {"Right", [](auto& card) { Right(card, 10); }, {100, 50, 290, 20}},
        {"Top", [](auto& card) { Top(card, 10); }, {100, 50, 40, 140}},
        {"Bottom", [](auto& card) { Bottom(card, 10); }, {100, 10, 40, 60}},
        {"SetLeftFrom",
         [](auto& card) {
             SetLeftFrom(card, {0.1f, 0, 1, 1}, 10);
         },
         {50, 50, 90, 20}},
        {"SetRightFrom", [](auto& card) { SetRightFrom(card, Anchors::TopCenter, 10); }, {100, 50, 110, 20}},
        {"SetTopFrom", [](auto& card) { SetTopFrom(card, Anchors::MiddleStretch, 10); }, {100, 50, 40, 60}},
        {"SetBottomFrom",
         [](auto& card) {
             SetBottomFrom(card, {0, 0.1f, 1, 1}, 10);
         },
         {100, 30, 40, 40}},
        {"MoveLeftInside", [](auto& card) { MoveLeftInside(card, 10); }, {10, 50, 40, 20}},
        {"MoveRightInside", [](auto& card) { MoveRightInside(card, 10); }, {350, 50, 40, 20}},
        {"MoveTopInside", [](auto& card) { MoveTopInside(card, 10); }, {100, 170, 40, 20}},
        {"MoveBottomInside", [](auto& card) { MoveBottomInside(card, 10); }, {100, 10, 40, 20}},
        {"MoveInside",
         [](auto& card) {
             MoveInside(card, {10, 30});
         },
         {10, 30, 40, 20}},
        {"MoveLeftOutside", [](auto& card) { MoveLeftOutside(card, -10); }, {-50, 50, 40, 20}},
        {"MoveRightOutside", [](auto& card) { MoveRightOutside(card, -10); }, {410, 50, 40, 20}},
        {"MoveTopOutside", [](auto& card) { MoveTopOutside(card, -10); }, {100, 210, 40, 20}},
        {"MoveBottomOutside", [](auto& card) { MoveBottomOutside(card, -10); }, {100, -30, 40, 20}},
        {"MoveOutside",
         [](auto& card) {
             MoveOutside(card, {0, -10});
         },
         {-40, -30, 40, 20}},
        // These place the pivot.
        {"MoveLeft", [](auto& card) { MoveLeft(card, 10 + 40 * card.GetPivot().x); }, {10, 50, 40, 20}},
        {"MoveRight", [](auto& card) { MoveRight(card, 390 - 40 * card.GetPivot().x); }, {10, 50, 40, 20}},
        {"MoveTop", [](auto& card) { MoveTop(card, 190 - 20 * card.GetPivot().y); }, {100, 10, 40, 20}},
        {"MoveBottom", [](auto& card) { MoveBottom(card, 10 + 20 * card.GetPivot().y); }, {100, 10, 40, 20}},
        {"Move", [](auto& card) { Move(card, kCardSize * card.GetPivot()); }, {0, 0, 40, 20}},
        {"MoveFrom",
         [](auto& card) { MoveFrom(card, Anchors::StretchRight, kCardSize * card.GetPivot()); },
         {400, 100, 40, 20}},
    };
    TestWorld world;
    auto& panel = world.Spawn<RectTransform>();
    auto& card = world.Spawn<RectTransform>("card", {}, &panel);
    for (const Vector2 panelPivot : {Vector2(0.5f, 0.5f), Vector2(0, 1)}) {
        panel.SetPivot(panelPivot);
        panel.SetSize(kPanelSize);
        for (const MinMax& anchors :
             {Anchors::TrueCenter, Anchors::TopRight, Anchors::TrueStretch, Anchors::StretchLeft})
            for (const Vector2 pivot : {Vector2(0.5f, 0.5f), Vector2(0.25f, 1)})
                for (const Case& c : cases) {
                    SCOPED_TRACE(testing::Message() << c.name << ", anchors " << anchors.min.x << " " << anchors.max.x
                                                    << ", pivots " << panelPivot.x << " " << pivot.x);
                    SetAnchors(card, anchors);
                    card.SetPivot(pivot);
                    card.SetSize(kCardSize);
                    card.SetLocalPosition(panel.GetRect().Min() + kCardCorner + kCardSize * pivot);
                    c.place(card);
                    const Rect place = GetPlace(card);
                    EXPECT_NEAR((place.Min() - c.expected.Min()).Length(), 0, 1e-3);
                    EXPECT_NEAR((place.Size() - c.expected.Size()).Length(), 0, 1e-3);
                }
    }
}

TEST(RectTransformExtension, PointsAreToldFromTheParentItsAnchorsAndTheWidget) {
    EXPECT_EQ(MinMax({-0.5f, 0.2f}, {1.5f, 1}), MinMax(0, 0.2f, 1, 1));
    TestWorld world;
    auto& panel = world.Spawn<RectTransform>();
    panel.SetSize(kPanelSize);
    auto& card = world.Spawn<RectTransform>("card", {}, &panel);
    SetAnchors(card, Anchors::TopStretch);
    EXPECT_EQ(AnchorOrigin(card), Vector2(0.5f, 1));
    EXPECT_EQ(AnchorOriginParent(card), Vector2(200, 200));
    EXPECT_EQ(AnchorToParentSpace(card, {0.1f, 0.5f}), Vector2(40, 100));
    EXPECT_EQ(ParentToAnchorSpace(card, {40, 100}), Vector2(0.1f, 0.5f));
    EXPECT_EQ(ParentToChildSpace(card, {210, 150}), Vector2(10, -50));
    EXPECT_EQ(ChildToParentSpace(card, {10, -50}), Vector2(210, 150));
    panel.SetWidth(0);
    EXPECT_EQ(ParentToAnchorSpace(card, {40, 100}), Vector2(0, 0.5f));

    SetAnchors(card, Anchors::TrueCenter);
    card.SetSize(kCardSize);
    card.SetAnchoredPosition({5, 7});
    EXPECT_EQ(GetLeft(card), Vector2(-15, 7));
    EXPECT_EQ(GetRight(card), Vector2(25, 7));
    EXPECT_EQ(GetTop(card), Vector2(5, 17));
    EXPECT_EQ(GetBottom(card), Vector2(5, -3));
    card.SetPivot({0, 0});
    SetRelativeRight(card, 60);
    SetRelativeTop(card, 70);
    EXPECT_EQ(card.GetRect().Size(), Vector2(60, 70));
    SetRelativeLeft(card, 10);
    SetRelativeBottom(card, 20);
    EXPECT_EQ(card.GetRect().Size(), Vector2(50, 50));

    EXPECT_EQ(RT(&card.GetGameObject()), &card);
    EXPECT_EQ(RT(&world.Spawn("plain").GetTransform()), nullptr);
    EXPECT_EQ(RT(static_cast<GameObject*>(nullptr)), nullptr);
}

TEST(RectTransformExtension, RectanglesOnTheScreen) {
    WidgetStage stage;
    stage.canvas.referenceSize = {160, 120};
    stage.canvas.FollowScreen();
    auto& inner = stage.Spawn<Canvas>("inner", {}, &stage.canvas.GetTransform());
    const RectTransform& rect =
        stage.Put<Image>("picture", {10, 20}, kCardSize, &inner.GetTransform()).GetRectTransform();
    inner.GetRectTransform().SetAnchoredPosition({});
    EXPECT_EQ(GetRootCanvas(rect), &stage.canvas);
    EXPECT_EQ(GetRootCanvas(stage.Spawn("alone").GetTransform()), nullptr);
    EXPECT_EQ(GetPixelRect(rect, stage.canvas), Rect(140, 140, 80, 40));
    EXPECT_EQ(GetWorldRect(rect), Rect(140, -180, 80, 40));
    EXPECT_EQ(GetCanvasRect(rect), Rect(70, -90, 40, 20));
}

}  // namespace Engine::RectLayout
