#include "framework/input/IBlockerExtensions.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/input/InputParts.h"

using namespace Framework::Core;
using namespace Framework::Extensions;

namespace {

std::vector<Touchable*> Sort(std::initializer_list<IBlocker*> blockers) {
    return GetSortedBlockers<Touchable>(blockers);
}
using List = std::vector<Touchable*>;

}  // namespace

TEST(IBlockerExtensionsTest, OnlyWhatASingleThingCoversIsHidden) {
    TestWorld world;
    Touchable &back = SpawnTouchable({0, 0}, {2, 1}, 1), &left = SpawnTouchable({-0.6f, 0}, {1.2f, 2}, 2),
              &right = SpawnTouchable({0.6f, 0}, {1.2f, 2}, 3);
    EXPECT_EQ(Sort({&back, &left, &right}), List({&right, &left, &back}));
    Touchable& door = SpawnTouchable({0, 0}, {4, 4}, 4);
    EXPECT_EQ(Sort({&back, &left, &right, &door}), List({&door}));
    left.canBeBlocked = false;
    EXPECT_EQ(Sort({&back, &left, &right, &door}), List({&door, &left}));
    door.blocks = false;
    EXPECT_EQ(Sort({&back, &door}), List({&door, &back}));
}

TEST(IBlockerExtensionsTest, TouchFollowsTheOrderOfDrawing) {
    TestWorld world;
    Touchable &a = SpawnTouchable({0, 0}, {1, 1}, 5), &b = SpawnTouchable({0.5f, 0}, {1, 1}, 5);
    EXPECT_EQ(Sort({&a, &b}), List({&b, &a}));  // the later one in the tree
    EXPECT_EQ(Sort({&b, &a}), List({&b, &a}));
    a.GetTransform().SetZ(-1);
    EXPECT_EQ(Sort({&b, &a}), List({&a, &b}));
    b.GetSortingGroup()->SetSortingLayerId(SortingLayers::Draggable);
    EXPECT_EQ(Sort({&a, &b}), List({&b, &a}));
    a.GetTransform().SetParent(&b.GetTransform());
    EXPECT_EQ(Sort({&b, &a}), List({&a, &b}));
}

TEST(IBlockerExtensionsTest, CastsFindTriggersOnceAndThroughTheirBodies) {
    TestWorld world;
    Touchable& cup = SpawnTouchable({0, 0}, {1, 1});
    cup.GetGameObject().AddComponent<Rigidbody2D>().SetBodyType(BodyType::Kinematic);
    auto& handle = world.Spawn("handle", {0.5f, 0, 0}, &cup.GetTransform()).AddComponent<BoxCollider2D>();
    handle.SetTrigger(true);
    world.Spawn<BoxCollider2D>("solid");
    const BlockerHits hits = PointCastForBlockers({0.3f, 0}, LayerMask::Usual());
    EXPECT_EQ(hits.blockers, std::vector<IBlocker*>{&cup});
    EXPECT_EQ(hits.colliders.size(), 2u);
    EXPECT_TRUE(CastColliderForBlockers(&handle, LayerMask::Usual()).blockers.empty());
    EXPECT_TRUE(CastColliderForBlockers(nullptr, LayerMask::Usual()).blockers.empty());
    EXPECT_EQ(CircleCastForBlockers({1.5f, 0}, 0.6f, LayerMask::Usual()).colliders.size(), 1u);
    EXPECT_EQ(BoxCastForBlockers({0, 1}, {1, 1.2f}, 0, LayerMask::Usual()).blockers.size(), 1u);
    cup.SetEnabled(false);
    EXPECT_TRUE(PointCastForBlockers({0.3f, 0}, LayerMask::Usual()).colliders.empty());
}
