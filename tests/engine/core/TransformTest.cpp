#include "engine/core/Transform.h"

#include <gtest/gtest.h>

#include "TestWorld.h"

TEST(Transform, KeepsItsPlaceInTheWorldUnderAnyParent) {
    TestWorld world;
    struct Case {
        const char* name;
        Vector3 scale;
        float angle;
    };
    for (const Case& c : {Case{"plain", {1, 1, 1}, 0}, Case{"turned", {2, 2, 1}, 30}, Case{"mirrored", {-1, 1, 1}, 45},
                          Case{"flat", {1, 1, 0}, 90}, Case{"upside down", {1, -2, 1}, 200}}) {
        SCOPED_TRACE(c.name);
        Transform& parent = world.Spawn("parent", {3, -2, 1}).GetTransform();
        parent.SetLocalScale(c.scale);
        parent.SetAngle(c.angle);
        Transform& child = world.Spawn("child", {5, 6, 0}).GetTransform();
        child.SetAngle(20);
        child.SetParent(&parent);
        EXPECT_NEAR((Vector2(child.GetPosition()) - Vector2(5, 6)).Length(), 0, 1e-4);
        EXPECT_NEAR(child.GetEulerAngles().z, 20, 1e-3);
        EXPECT_NEAR((Vector2(child.GetWorldScale()) - Vector2(1, 1)).Length(), 0, 1e-4);
        child.SetParent(nullptr);
        EXPECT_NEAR((Vector2(child.GetPosition()) - Vector2(5, 6)).Length(), 0, 1e-4);
        EXPECT_NEAR((Vector2(child.GetWorldScale()) - Vector2(1, 1)).Length(), 0, 1e-4);
        EXPECT_NEAR(child.GetWorldScale().z, 1, 1e-4);
    }
}

TEST(Transform, ChangesReachEverythingBelowAtOnce) {
    TestWorld world;
    Transform& arm = world.Spawn("arm").GetTransform();
    Transform& hand = world.Spawn("hand", {2, 0}, &arm).GetTransform();
    const uint32_t version = hand.GetVersion();
    arm.SetLocalAngle(90);
    EXPECT_GT(hand.GetVersion(), version);
    EXPECT_EQ(hand.GetPosition(), Vector3(0, 2));
    hand.SetX(1);
    EXPECT_EQ(hand.GetPosition(), Vector3(1, 2));
    EXPECT_EQ(arm.InverseTransformPoint({0, 2}), Vector3(2, 0));
    arm.SetLocalScale({0, 1, 1});
    EXPECT_EQ(arm.InverseTransformPoint({0, 2}), Vector3(2, 0));
}

TEST(Transform, TheTreeKeepsOrderAndRefusesCircles) {
    TestWorld world;
    Transform& shelf = world.Spawn("shelf").GetTransform();
    Transform& a = world.Spawn("a", {}, &shelf).GetTransform();
    Transform& b = world.Spawn("b", {}, &shelf).GetTransform();
    Transform& c = world.Spawn("c", {}, &b).GetTransform();
    EXPECT_EQ(shelf.GetHierarchy(), (std::vector<Transform*>{&shelf, &a, &b, &c}));
    EXPECT_EQ(shelf.FindChild("b/c"), &c);
    a.SetAsLastSibling();
    EXPECT_EQ(a.GetSiblingIndex(), 1);
    EXPECT_EQ(c.GetAncestor(2), &shelf);
    EXPECT_EQ(&c.GetRoot(), &shelf);
    shelf.SetParent(&c);
    EXPECT_TRUE(world.TakeLog("can't be put below"));
    EXPECT_EQ(shelf.GetParent(), nullptr);
    Object::DestroyNow(&shelf.GetGameObject());
    EXPECT_FALSE(c.IsAlive());
}

TEST(Transform, ASizeOfTwoNumbersKeepsTheDepth) {
    TestWorld world;
    Transform& cup = world.Spawn("cup").GetTransform();
    cup.SetLocalScale({2, 3});
    EXPECT_EQ(cup.GetLocalScale(), Vector3(2, 3, 1));
    cup.SetLocalScale({});
    EXPECT_EQ(cup.GetLocalScale(), Vector3());
}
