#include "engine/ui/RectTransform.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/core/Copy.h"

namespace {

RectTransform& SpawnRect(TestWorld& world, const char* name, Transform* parent, Vector2 size = {100, 100}) {
    auto& rect = world.Spawn<RectTransform>(name, {}, parent);
    rect.SetAnchoredPosition({});
    rect.SetSizeDelta(size);
    return rect;
}

}  // namespace

TEST(RectTransform, AllValuesAgreeInWhateverOrderTheyAreSet) {
    TestWorld world;
    RectTransform& panel = SpawnRect(world, "panel", nullptr, {400, 300});
    panel.SetPivot({0, 1});
    RectTransform& model = SpawnRect(world, "model", &panel);
    model.SetAnchorMin({0.25f, 0});
    model.SetAnchorMax({1, 0.5f});
    model.SetPivot({0.2f, 0.9f});
    model.SetOffsetMin({10, 20});
    model.SetOffsetMax({-30, 40});
    EXPECT_EQ(model.GetRect().Size(), Vector2(300 - 40, 150 + 20));
    EXPECT_EQ(model.GetWorldCorners()[0], Vector3(110, -280));
    EXPECT_EQ(model.GetWorldCorners()[2], Vector3(370, -110));

    // Independent values first, in any order; then those that follow from them, in any order.
    std::vector<std::function<void(RectTransform&)>> setters = {
        [&](RectTransform& r) { r.SetAnchorMin(model.GetAnchorMin()); },
        [&](RectTransform& r) { r.SetAnchorMax(model.GetAnchorMax()); },
        [&](RectTransform& r) { r.SetPivot(model.GetPivot()); },
        [&](RectTransform& r) { r.SetSizeDelta(model.GetSizeDelta()); },
        [&](RectTransform& r) { r.SetAnchoredPosition(model.GetAnchoredPosition()); },
    };
    std::vector<std::function<void(RectTransform&)>> followers = {
        [&](RectTransform& r) { r.SetOffsetMin(model.GetOffsetMin()); },
        [&](RectTransform& r) { r.SetOffsetMax(model.GetOffsetMax()); },
        [&](RectTransform& r) { r.SetLocalPosition(model.GetLocalPosition()); },
        [&](RectTransform& r) { r.SetAnchoredPosition3D(model.GetAnchoredPosition3D()); },
    };
    for (int turn = 0; turn < 10; ++turn) {
        std::rotate(setters.begin(), setters.begin() + 1, setters.end());
        std::rotate(followers.begin(), followers.begin() + 1, followers.end());
        if (turn == 5) std::swap(setters[0], setters[2]);
        RectTransform& copy = SpawnRect(world, "copy", &panel);
        for (const auto& set : setters) set(copy);
        for (const auto& set : followers) set(copy);
        EXPECT_NEAR((copy.GetOffsetMin() - model.GetOffsetMin()).Length(), 0, 1e-4);
        EXPECT_NEAR((copy.GetOffsetMax() - model.GetOffsetMax()).Length(), 0, 1e-4);
        EXPECT_NEAR((copy.GetAnchoredPosition() - model.GetAnchoredPosition()).Length(), 0, 1e-4);
        EXPECT_NEAR((copy.GetSizeDelta() - model.GetSizeDelta()).Length(), 0, 1e-4);
        EXPECT_NEAR((copy.GetLocalPosition() - model.GetLocalPosition()).Length(), 0, 1e-4);
    }
}

TEST(RectTransform, ChildrenHangOnTheirAnchorsWhenTheParentGrows) {
    TestWorld world;
    RectTransform& panel = SpawnRect(world, "panel", nullptr, {200, 100});
    RectTransform& corner = SpawnRect(world, "corner", &panel, {20, 20});
    corner.SetAnchorMin({1, 1});
    corner.SetAnchorMax({1, 1});
    corner.SetAnchoredPosition({-10, -10});
    RectTransform& strip = SpawnRect(world, "strip", &panel, {-10, 20});
    strip.SetAnchorMin({0, 0});
    strip.SetAnchorMax({1, 0});
    RectTransform& label = SpawnRect(world, "label", &strip, {0, 0});
    label.SetAnchorMin({0, 0});
    label.SetAnchorMax({1, 1});

    panel.SetSize({400, 200});
    EXPECT_EQ(corner.GetLocalPosition(), Vector3(190, 90));
    EXPECT_EQ(strip.GetRect().Size(), Vector2(390, 20));
    EXPECT_EQ(label.GetRect().Size(), Vector2(390, 20));

    strip.SetWidth(100);
    EXPECT_EQ(strip.GetWidth(), 100);
    EXPECT_EQ(strip.GetSizeDelta(), Vector2(-300, 20));
}

TEST(RectTransform, ANewParentKeepsThePlaceInTheWorldOrTheAnchors) {
    TestWorld world;
    RectTransform& small = SpawnRect(world, "small", nullptr, {100, 100});
    RectTransform& large = SpawnRect(world, "large", nullptr, {300, 300});
    RectTransform& badge = SpawnRect(world, "badge", &small, {10, 10});
    badge.SetAnchorMin({1, 1});
    badge.SetAnchorMax({1, 1});

    badge.SetParent(&large, Keep::LocalPlacement);
    EXPECT_EQ(badge.GetPosition(), Vector3(150, 150));
    badge.SetParent(&small, Keep::WorldPlacement);
    EXPECT_EQ(badge.GetPosition(), Vector3(150, 150));
    EXPECT_EQ(badge.GetAnchoredPosition(), Vector2(100, 100));
}

TEST(RectTransform, TakesThePlaceOfAPlainTransform) {
    TestWorld world;
    GameObject& object = world.Spawn("sign", {3, 4});
    Transform& child = world.Spawn("child", {1, 0}, &object.GetTransform()).GetTransform();
    auto& rect = object.AddComponent<RectTransform>();
    EXPECT_EQ(&object.GetTransform(), &rect);
    EXPECT_EQ(rect.GetPosition(), Vector3(3, 4));
    EXPECT_EQ(rect.GetAnchoredPosition(), Vector2(3, 4));
    EXPECT_EQ(child.GetParent(), &rect);
}

TEST(RectTransform, CopiesHangOnAnchorsLikeTheOriginal) {
    TestWorld world;
    RectTransform& screen = SpawnRect(world, "screen", nullptr, {400, 200});
    RectTransform& page = SpawnRect(world, "page", &screen, {0, 0});
    page.SetAnchorMin({0, 0});
    page.SetAnchorMax({1, 1});
    RectTransform& corner = SpawnRect(world, "corner", &page, {20, 20});
    corner.SetAnchorMin({1, 1});
    corner.SetAnchorMax({1, 1});
    corner.SetAnchoredPosition({-10, -10});

    auto& copy = static_cast<RectTransform&>(Copy(page.GetGameObject()).GetTransform());
    copy.SetParent(&screen, Keep::LocalPlacement);
    EXPECT_EQ(copy.GetRect().Size(), Vector2(400, 200));
    EXPECT_EQ(copy.GetChild(0)->GetPosition(), corner.GetPosition());
    EXPECT_EQ(copy.GetChild(0)->GetPosition(), Vector3(190, 90));
}
