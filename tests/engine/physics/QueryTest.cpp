/*
 * Asks the physics queries what lies at a point, in an area or along a path, and compares the
 * names and the order of the hits. Most of the tests never step the world, because the answers
 * have to follow the transforms, layers and switches as they stand at the moment of the call. The
 * last test does the same at random on 300 colliders and takes a plain loop over all of them as
 * the standard.
 */
#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/math/Random.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/EdgeCollider2D.h"
#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

namespace {

// Joins the names in the order of the hits, so comparing the text checks the order too. No hits
// give an empty text.
std::string Names(const PhysicsHits& hits) {
    std::string names;
    for (const PhysicsHit& hit : hits) names += (names.empty() ? "" : " ") + hit.collider->GetName();
    return names;
}

BoxCollider2D& PlainBox(TestWorld& world, const char* name, Vector3 position) {
    return world.Spawn<BoxCollider2D>(name, position);
}

}  // namespace

TEST(Query, AnswersFromTheTransformsAsTheyStand) {
    TestWorld world;
    auto& box = PlainBox(world, "box", {0, 0});
    auto& parent = world.Spawn("parent", {10, 0});
    EXPECT_EQ(Names(Physics::FindAtPoint({0.4f, 0})), "box");
    box.GetTransform().SetPosition({3, 0});
    EXPECT_EQ(Names(Physics::FindAtPoint({0.4f, 0})), "");
    EXPECT_EQ(Names(Physics::FindAtPoint({3.4f, 0})), "box");
    box.GetTransform().SetLocalScale({-4, 1, 0});
    // The width is 4 despite the minus sign, so the box reaches from 1 to 5 around its centre at
    // 3.
    EXPECT_EQ(Names(Physics::FindAtPoint({4.9f, 0})), "box");
    EXPECT_NEAR(box.GetBounds().extents.x, 2, 1e-5);
    // The box keeps its local x of 3, which below the parent at 10 becomes 13 in the world. The
    // quarter turn further down swings the same 3 units upwards, to (10, 3).
    box.GetTransform().SetParent(&parent.GetTransform(), Keep::LocalPlacement);
    EXPECT_EQ(Names(Physics::FindAtPoint({13, 0})), "box");
    parent.GetTransform().SetAngle(90);
    EXPECT_EQ(Names(Physics::FindAtPoint({10, 3})), "box");
    parent.SetActive(false);
    EXPECT_EQ(Names(Physics::FindAtPoint({10, 3})), "");
    EXPECT_NEAR(box.GetBounds().center.y, 3, 1e-5) << "Bounds need no active object";
    box.SetOffset({0, 1});
    // The offset turns with the parent: one unit up becomes one unit to the left, 10 - 1 = 9.
    EXPECT_NEAR(box.GetBounds().center.x, 9, 1e-5);
}

TEST(Query, FindsWhatItIsAskedFor) {
    TestWorld world;
    auto& back = PlainBox(world, "back", {0, 0, 2});
    auto& front = PlainBox(world, "front", {0, 0, -1});
    auto& zone = PlainBox(world, "zone", {0, 0, 1});
    zone.SetTrigger(true);
    zone.GetGameObject().SetLayer(Layers::Zone);
    // Front-most means the smallest z: -1, 1, 2, whatever the order in which they were made.
    EXPECT_EQ(Names(Physics::FindAtPoint({0, 0})), "front zone back") << "Front-most first";
    EXPECT_EQ(Names(Physics::FindAtPoint({0, 0}, LayerMask::OfNames({"L_ZONE"}))), "zone");
    EXPECT_EQ(Names(Physics::FindAtPoint({0, 0}, LayerMask::All(), Triggers::Exclude)), "front back");
    // The default mask leaves this layer out.
    back.GetGameObject().SetLayer(Layers::IgnoreRaycast);
    EXPECT_EQ(Names(Physics::FindAtPoint({0, 0})), "front zone");
    // The circle reaches to x = 0.4, and the side of the boxes is at 0.5. From (1.2, 1.2) the
    // corner is 0.7 * sqrt(2), about 0.99 away, which is more than 0.8.
    EXPECT_EQ(Names(Physics::FindInCircle({1.2f, 0}, 0.8f)), "front zone");
    EXPECT_EQ(Names(Physics::FindInCircle({1.2f, 1.2f}, 0.8f)), "") << "The corner is farther than the side";
    // Turned by 45 degrees the box reaches 0.71 to the left, to about 0.39, and overlaps. Unturned
    // it reaches 0.5, to 0.6, and misses.
    EXPECT_EQ(Names(Physics::FindInBox({1.1f, 0}, {1, 1}, 45)), "front zone");
    EXPECT_EQ(Names(Physics::FindInBox({1.1f, 0}, {1, 1})), "");

    // Colliders of one body don't see each other, and what is out of the physical world can still ask.
    auto& body = front.GetGameObject().AddComponent<Rigidbody2D>();
    // Below the front box the zone belongs to the same body, so the front box no longer finds it.
    zone.GetTransform().SetParent(&front.GetTransform());
    back.GetGameObject().SetLayer(0);
    EXPECT_EQ(Names(Physics::FindUnder(front)), "back");
    // Takes the front box and the zone out of what can be found, though the front box can still be
    // asked about.
    body.SetSimulated(false);
    EXPECT_EQ(Names(Physics::FindAtPoint({0, 0})), "back");
    EXPECT_EQ(Names(Physics::FindUnder(front)), "back");
    front.SetEnabled(false);
    EXPECT_EQ(Names(Physics::FindUnder(front)), "back");
}

TEST(Query, CastsFindSurfacesFromAboveAndFromBelow) {
    TestWorld world;
    auto& foot = PlainBox(world, "foot", {0, 5});
    foot.GetGameObject().AddComponent<Rigidbody2D>().SetBodyType(BodyType::Kinematic);
    auto& table = world.Spawn<EdgeCollider2D>("table", {0, 3});
    table.SetPoints({{-2, 0}, {2, 0}});
    PlainBox(world, "floor", {0, 0}).SetSize({20, 1});
    auto hits = Physics::Cast(foot, {0, -1});
    ASSERT_EQ(Names(hits), "table floor");
    // The foot's underside is at 4.5: 1.5 above the table at 3, and 4 above the floor's top at
    // 0.5.
    EXPECT_NEAR(hits[0].distance, 1.5f, 1e-4);
    EXPECT_NEAR(hits[0].point.y, 3, 1e-4);
    EXPECT_NEAR(hits[1].distance, 4, 1e-4);
    EXPECT_EQ(Names(Physics::Cast(foot, {0, -1}, 2)), "table");

    // The distance to the floor is now about 9993, so a cast without a limit has to reach that far
    // and still tell the two apart.
    foot.GetTransform().SetY(5 - 9999);
    EXPECT_EQ(Names(Physics::Cast(foot, {0, 1})), "floor table") << "From below the lowest comes first";
    foot.GetTransform().SetY(3.2f);
    hits = Physics::Cast(foot, {0, -1});
    EXPECT_EQ(hits[0].distance, 0) << "It stands in the table";

    world.GetSystem<PhysicsWorld>().SetIgnored(foot, table, true);
    EXPECT_EQ(Names(Physics::Cast(foot, {0, -1})), "table floor") << "Ignored pairs still count";
    EXPECT_EQ(Names(Physics::CastRay({0, 0}, {0, -1}, 0.01f)), "floor") << "A ray finds what it starts in";
    // A direction of zero turns the ray into a look at its starting point.
    EXPECT_EQ(Names(Physics::CastRay({0, 0}, {})), "floor");
    EXPECT_EQ(Names(Physics::CastBox({0, 2}, {0.5f, 0.5f}, 0, {0, -1})), "floor");
}

TEST(Query, AgreesWithLookingAtEveryCollider) {
    TestWorld world;
    Random random(7);
    // A random place up to reach away from the origin on both axes.
    auto place = [&](float reach) { return Vector3(random.Between(-reach, reach), random.Between(-reach, reach)); };
    std::vector<Collider2D*> all;
    for (int i = 0; i < 300; ++i) {
        const std::string name = std::to_string(i);
        if (i % 2) {
            auto& box = world.Spawn<BoxCollider2D>(name, place(10));
            box.SetSize({random.Between(0.1f, 2), random.Between(0.1f, 2)});
            all.push_back(&box);
        } else {
            all.push_back(&world.Spawn<CircleCollider2D>(name, place(10)));
        }
        all.back()->SetTrigger(i % 3 == 0);
        // The upper bound is left out, so the parent is always an earlier collider and no loop can
        // arise. Moving a parent later moves its children as well, which the queries have to
        // notice.
        if (i % 4 == 1) all.back()->GetTransform().SetParent(&all[random.Integer(0, i)]->GetTransform());
    }
    int found = 0;
    for (int round = 0; round < 500; ++round) {
        Collider2D& moved = *all[random.Integer(0, 300)];
        moved.GetTransform().SetPosition(place(10));
        moved.GetTransform().SetAngle(random.Between(0, 360));
        // One round in five switches the collider off. It stays off until another round draws it
        // again.
        moved.SetEnabled(round % 5 != 0);
        const Vector2 point = place(10);
        size_t expected = 0;
        // The slow way that can't miss anything: ask each collider that is switched on.
        for (const Collider2D* collider : all) expected += collider->IsEnabled() && collider->ContainsPoint(point);
        ASSERT_EQ(Physics::FindAtPoint(point).size(), expected);
        found += static_cast<int>(expected);
        // Frames are rare, so nearly all queries run on changes that no step has seen yet.
        if (round % 50 == 0) world.StepFrames();
    }
    // Agreement would mean little if hardly any point hit something.
    EXPECT_GT(found, 200);
    // At most 64, and those are the nearest.
    for (Collider2D* collider : all) collider->SetEnabled(true);
    // A wall 40 high sweeps from left to right across the whole field and meets far more than 64
    // of the colliders.
    const PhysicsHits hits = Physics::CastBox({-20, 0}, {1, 40}, 0, {1, 0});
    ASSERT_EQ(hits.size(), 64u);
    for (size_t i = 1; i < hits.size(); ++i) EXPECT_LE(hits[i - 1].distance, hits[i].distance);
    // The wall's front starts at -19.5, so the last hit lies left of -4.5. A list cut off in any
    // other order would hold farther ones.
    EXPECT_LT(hits[63].distance, 15);
}
