#include <gtest/gtest.h>

#include "engine/graphics/Camera.h"
#include "engine/ui/AspectRatioFitter.h"
#include "engine/ui/ColumnLayout.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RowLayout.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/WidgetStage.h"

namespace {

/// Where widgets lie below the corner of their parent: x, y, width, height.
std::vector<std::array<float, 4>> Places(const LayoutGroup& group) {
    std::vector<std::array<float, 4>> places;
    const Rect outer = group.GetRectTransform().GetRect();
    for (Transform* child : group.GetTransform().GetChildren()) {
        const auto& rect = static_cast<RectTransform&>(*child);
        const Vector2 corner = Vector2(rect.GetLocalPosition()) + Vector2(rect.GetRect().x, rect.GetRect().Max().y);
        places.push_back({corner.x - outer.x, outer.Max().y - corner.y, rect.GetWidth(), rect.GetHeight()});
    }
    return places;
}
using Expected = std::vector<std::array<float, 4>>;

}  // namespace

TEST(Layout, ARowPutsWidgetsSideBySide) {
    WidgetStage stage;
    auto& row = stage.Put<RowLayout>("row", {0, 0}, {200, 60});
    row.padding = {10, 0, 5, 5};
    row.spacing = 4;
    stage.Put<Image>("a", {}, {20, 20}, &row.GetTransform()).GetRectTransform().SetPivot({0, 0});
    Image& b = stage.Put<Image>("b", {}, {30, 50}, &row.GetTransform());
    Image& hidden = stage.Put<Image>("hidden", {}, {30, 50}, &row.GetTransform());
    stage.Put<Image>("c", {}, {20, 10}, &row.GetTransform());
    hidden.GetGameObject().SetActive(false);

    stage.StepFrames();
    auto places = Places(row);
    EXPECT_EQ(places[0], (std::array<float, 4>{10, 5, 20, 20}));
    EXPECT_EQ(places[1], (std::array<float, 4>{34, 5, 30, 50}));
    EXPECT_EQ(places[3], (std::array<float, 4>{68, 5, 20, 10}));

    auto& element = b.GetGameObject().AddComponent<LayoutElement>();
    element.preferredWidth = 40;
    row.childAlignment = TextAnchor::MiddleRight;
    stage.StepFrames();
    places = Places(row);
    EXPECT_EQ(places[0], (std::array<float, 4>{112, 20, 20, 20}));
    EXPECT_EQ(places[1], (std::array<float, 4>{136, 5, 40, 50}));
    EXPECT_EQ(places[3], (std::array<float, 4>{180, 25, 20, 10}));

    // Switched off, it leaves them alone, also when it gets another size.
    row.SetEnabled(false);
    element.preferredWidth = 90;
    row.GetRectTransform().SetSize({400, 60});
    stage.StepFrames();
    for (const int i : {0, 1, 3}) EXPECT_EQ(Places(row)[i], places[i]);
}

TEST(Layout, GroupsGrowWithTheirWidgetsFromTheInside) {
    WidgetStage stage;
    auto& column = stage.Put<ColumnLayout>("column", {0, 0}, {10, 10});
    column.fitsChildren = true;
    column.spacing = 10;
    column.padding = {1, 2, 3, 4};
    auto& grid = stage.Put<GridLayout>("grid", {}, {0, 0}, &column.GetTransform());
    grid.fitsChildren = true;
    grid.cellSize = {20, 10};
    grid.spacing = {2, 3};
    grid.columnCount = 2;
    for (int i = 0; i < 3; ++i) stage.Put<Image>("cell", {}, {99, 99}, &grid.GetTransform());
    stage.Put<Image>("below", {}, {30, 30}, &column.GetTransform());

    stage.StepFrames();
    EXPECT_EQ(Places(grid), (Expected{{0, 0, 20, 10}, {22, 0, 20, 10}, {0, 13, 20, 10}}));
    EXPECT_EQ(Places(column), (Expected{{1, 3, 42, 23}, {1, 36, 30, 30}}));
    EXPECT_EQ(column.GetRectTransform().GetRect().Size(), Vector2(45, 70));
}

TEST(Layout, AGridWithoutAColumnCountFillsItsWidth) {
    WidgetStage stage;
    auto& grid = stage.Put<GridLayout>("grid", {0, 0}, {100, 100});
    grid.cellSize = {30, 30};
    grid.spacing = {5, 5};
    for (int i = 0; i < 4; ++i) stage.Put<Image>("cell", {}, {9, 9}, &grid.GetTransform());
    grid.Arrange();
    EXPECT_EQ(Places(grid)[2], (std::array<float, 4>{70, 0, 30, 30}));
    EXPECT_EQ(Places(grid)[3], (std::array<float, 4>{0, 35, 30, 30}));
}

TEST(Layout, PicturesKeepTheirRatio) {
    WidgetStage stage;
    Image& frame = stage.Put<Image>("frame", {0, 0}, {100, 50});
    Image& photo = stage.Put<Image>("photo", {0, 0}, {30, 30}, &frame.GetTransform());
    auto& fitter = photo.GetGameObject().AddComponent<AspectRatioFitter>();
    fitter.aspectRatio = 1.5f;
    const std::pair<AspectFit, Vector2> cases[] = {{AspectFit::None, {30, 30}},
                                                   {AspectFit::HeightFollowsWidth, {30, 20}},
                                                   {AspectFit::WidthFollowsHeight, {30, 20}},
                                                   {AspectFit::InsideParent, {75, 50}},
                                                   {AspectFit::AroundParent, {100, 100 / 1.5f}}};
    for (const auto& [fit, size] : cases) {
        fitter.fit = fit;
        stage.StepFrames();
        EXPECT_EQ(photo.GetRectTransform().GetRect().Size(), size) << static_cast<int>(fit);
    }
}

TEST(Canvas, AnOverlayShowsItsReferenceSizeOnEveryScreen) {
    WidgetStage stage;
    stage.canvas.referenceSize = {640, 240};
    stage.StepFrames();
    EXPECT_EQ(stage.canvas.GetScaleFactor(), 0.5f);
    EXPECT_EQ(stage.canvas.GetRectTransform().GetRect().Size(), Vector2(640, 480));
    Screen::Get().SetSize({1280, 240});
    stage.StepFrames();
    EXPECT_EQ(stage.canvas.GetRectTransform().GetRect().Size(), Vector2(1280, 240));
    EXPECT_EQ(stage.canvas.GetRectTransform().GetWorldCorners()[0], Vector3(0, 0));
    EXPECT_EQ(stage.canvas.GetRectTransform().GetWorldCorners()[2], Vector3(1280, 240));
}

TEST(Canvas, OnTheCameraItGoesWhereverTheViewGoes) {
    WidgetStage stage;
    auto& camera = stage.Spawn<Camera>("camera", {5, 3.84f, -10});
    camera.GetGameObject().SetTag("MainCamera");
    stage.canvas.mode = CanvasMode::Camera;
    stage.canvas.referenceSize = {1024, 768};
    auto& button = stage.Put<Image>("button", {-50, 50}, {100, 100});
    button.GetRectTransform().SetAnchorMin({1, 0});
    button.GetRectTransform().SetAnchorMax({1, 0});
    const struct {
        Vector2Int screen;
        Vector2 size;
    } cases[] = {{{1600, 1200}, {1024, 768}}, {{1920, 1080}, {1365.333f, 768}}, {{2400, 1080}, {1706.667f, 768}}};
    for (const auto& [screen, size] : cases) {
        Screen::Get().SetSize(screen);
        stage.StepFrames();
        EXPECT_LT(Distance(stage.canvas.GetRectTransform().GetRect().Size(), size), 0.01f);
        EXPECT_NEAR(stage.canvas.GetTransform().GetLocalScale().x, 0.01f, 1e-6f);
        EXPECT_LT(Distance(Vector2(button.GetTransform().GetPosition()), {5 + size.x / 200 - 0.5f, 0.5f}), 1e-4f);
        EXPECT_TRUE(UserInterface::Get().IsTouched({screen.x - 2.f, 2}));
        EXPECT_FALSE(UserInterface::Get().IsTouched({screen.x - 200.f, 2}));
    }
    // It follows in the very frame in which the view moves, also when that shows more of the world.
    camera.GetTransform().SetPosition({-20, 8, -10});
    camera.orthographicSize = 7.68f;
    UserInterface::Get().Arrange();
    EXPECT_NEAR(stage.canvas.GetTransform().GetLocalScale().x, 0.02f, 1e-6f);
    EXPECT_LT(Distance(Vector2(stage.canvas.GetTransform().GetPosition()), {-20, 8}), 1e-4f);
    EXPECT_TRUE(UserInterface::Get().IsTouched({2398, 2}));
}

TEST(SafeArea, KeepsWidgetsClearOfTheNotch) {
    WidgetStage stage;
    auto& area = GameObject::Create("area", &stage.canvas.GetTransform()).AddComponent<RectTransform>();
    area.GetGameObject().AddComponent<SafeArea>();
    Screen::Get().safeArea = {40, 0, 240, 230};
    stage.StepFrames();
    EXPECT_EQ(area.GetWorldCorners()[0], Vector3(40, 0));
    EXPECT_EQ(area.GetWorldCorners()[2], Vector3(280, 230));
    Screen::Get().SetSize({640, 480});
    stage.StepFrames();
    EXPECT_EQ(area.GetWorldCorners()[2], Vector3(640, 480));
}
