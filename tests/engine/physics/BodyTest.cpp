#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

namespace {

BoxCollider2D& Floor(TestWorld& world, float top = 0, float degrees = 0) {
    auto& floor = world.Spawn<BoxCollider2D>("floor", {0, top - 0.5f});
    floor.SetSize({40, 1});
    floor.GetTransform().SetAngle(degrees);
    return floor;
}

template <class Collider>
Rigidbody2D& Thing(TestWorld& world, Vector3 position) {
    auto& body = world.Spawn<Rigidbody2D>("thing", position);
    body.GetGameObject().AddComponent<Collider>();
    return body;
}

}  // namespace

TEST(Body, FallsLandsAndComesToRest) {
    TestWorld world;
    Floor(world);
    Rigidbody2D& ball = Thing<CircleCollider2D>(world, {0, 3, 0.25f});
    Rigidbody2D& box = Thing<BoxCollider2D>(world, {5, 3});
    world.Run(0.5f);
    EXPECT_NEAR(ball.GetTransform().GetPosition().y, 3 - 9.81f * 0.5f * 0.5f / 2, 0.1f);
    EXPECT_NEAR(ball.GetVelocity().y, -9.81f * 0.5f, 0.2f);
    world.Run(3);
    for (const Rigidbody2D* body : {&ball, &box}) {
        EXPECT_NEAR(body->GetTransform().GetPosition().y, 0.5f, 0.011f);
        EXPECT_TRUE(body->IsAsleep());
    }
    EXPECT_FLOAT_EQ(ball.GetTransform().GetPosition().z, 0.25f) << "Depth is not the body's business";
}

TEST(Body, RollsDownASlope) {
    TestWorld world;
    Floor(world, 0, -15);
    Rigidbody2D& ball = Thing<CircleCollider2D>(world, {0, 0.6f});
    world.Run(2);
    EXPECT_GT(ball.GetTransform().GetPosition().x, 1.5f);
    EXPECT_LT(ball.GetAngularVelocity(), -90) << "Clockwise";
    EXPECT_NEAR(ball.GetVelocity().Length(), -ball.GetAngularVelocity() / 57.3f * 0.5f, 0.1f) << "It doesn't slide";
}
