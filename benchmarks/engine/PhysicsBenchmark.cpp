/*
 * Sets the engine's physics beside bare Box2D on the same work: steps of 300 bodies, as a heap or
 * in flight, and searches for what lies at a point among 2,000 boxes. Each pair shares its layout
 * through PlaceOf, kPit or PlaceInRoom, so that both sides meet the same scene. Two more
 * benchmarks time the engine alone, on a carried thing and on a room at rest.
 */
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include "Allocations.h"
#include "TestWorld.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

// The physical world beside the bare library doing the same work.

namespace {

constexpr int kBodies = 300;

// Rows of 20, filled from the bottom. With a distance of 1.1, thing 25 is in column -5 of row 1
// and so at (-5.5, 2.1).
Vector2 PlaceOf(int i, float distance) {
    return {static_cast<float>(i % 20 - 10) * distance, static_cast<float>(i / 20) * distance + 1};
}

struct Wall {
    Vector2 center, size;
};
constexpr Wall kPit[] = {{{0, -0.5f}, {200, 1}}, {{-13, 10}, {1, 40}}, {{13, 10}, {1, 40}}};

/// 300 balls and boxes that never sleep: in a heap, or each on its way through the air.
void Fill(TestWorld& world, bool isHeap) {
    for (const Wall& wall : kPit) world.Spawn<BoxCollider2D>("wall", wall.center).SetSize(wall.size);
    for (int i = 0; i < kBodies; ++i) {
        auto& body = world.Spawn<Rigidbody2D>("thing", PlaceOf(i, isHeap ? 1.1f : 1.2f));
        body.SetSleepMode(BodySleep::Never);
        if (i % 2)
            body.GetGameObject().AddComponent<CircleCollider2D>();
        else
            body.GetGameObject().AddComponent<BoxCollider2D>();
        // The comma keeps both calls under the if. Each row flies up at its own number as speed, 0
        // to 14, so a higher row is faster and the rows draw apart.
        if (!isHeap) body.SetGravityScale(0), body.SetVelocity({0, static_cast<float>(i / 20)});
    }
}

void StepOurs(benchmark::State& state) {
    TestWorld world;
    const bool isHeap = state.range(0) != 0;
    Fill(world, isHeap);
    auto& physics = world.GetSystem<PhysicsWorld>();
    // The heap gets 500 steps to fall and settle before the time starts; the flying things need no
    // such wait.
    for (int i = 0; i < (isHeap ? 500 : 10); ++i) physics.Run(FramePhase::FixedStep);
    const int64_t before = CountAllocations();
    for (auto _ : state) physics.Run(FramePhase::FixedStep);
    state.counters["allocations/step"] = static_cast<double>(CountAllocations() - before) / state.iterations();
}

// Repeats Fill by hand, with the same walls, places and speeds. A change to one belongs in the
// other too, or the two figures no longer compare.
void StepLibrary(benchmark::State& state) {
    b2World world({0, -9.81f});
    const bool isHeap = state.range(0) != 0;
    b2BodyDef still;
    b2PolygonShape box;
    for (const Wall& wall : kPit) {
        // SetAsBox takes half the width and height. The offset goes into the shape, as the body
        // itself stays at the origin.
        box.SetAsBox(wall.size.x / 2, wall.size.y / 2, {wall.center.x, wall.center.y}, 0);
        world.CreateBody(&still)->CreateFixture(&box, 0);
    }
    // CreateFixture clones the shape it is given, so the box that served the walls can be reshaped
    // for the things.
    box.SetAsBox(0.5f, 0.5f);
    b2CircleShape ball;
    ball.m_radius = 0.5f;
    for (int i = 0; i < kBodies; ++i) {
        b2BodyDef definition;
        definition.type = b2_dynamicBody;
        const Vector2 place = PlaceOf(i, isHeap ? 1.1f : 1.2f);
        definition.position = {place.x, place.y};
        definition.allowSleep = false;
        definition.angularDamping = 0.05f;
        if (!isHeap) definition.gravityScale = 0, definition.linearVelocity = {0, static_cast<float>(i / 20)};
        b2FixtureDef fixture;
        fixture.shape = i % 2 ? static_cast<b2Shape*>(&ball) : &box;
        fixture.density = 1;
        fixture.friction = 0.4f;
        world.CreateBody(&definition)->CreateFixture(&fixture);
    }
    for (int i = 0; i < (isHeap ? 500 : 10); ++i) world.Step(0.02f, 8, 3);
    for (auto _ : state) world.Step(0.02f, 8, 3);
}

constexpr int kColliders = 2000;
// Fifty columns, one unit apart: thing 120 is at (20, 2).
Vector2 PlaceInRoom(int i) { return {static_cast<float>(i % 50), static_cast<float>(i / 50)}; }

void PointQueryOurs(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < kColliders; ++i) world.Spawn<BoxCollider2D>("box", PlaceInRoom(i)).SetTrigger(true);
    int i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(Physics::FindAtPoint(PlaceInRoom(i++ % kColliders)));
}

void PointQueryLibrary(benchmark::State& state) {
    b2World world({0, 0});
    b2PolygonShape box;
    box.SetAsBox(0.5f, 0.5f);
    for (int i = 0; i < kColliders; ++i) {
        b2BodyDef definition;
        definition.position = {PlaceInRoom(i).x, PlaceInRoom(i).y};
        world.CreateBody(&definition)->CreateFixture(&box, 0);
    }
    struct Collect : b2QueryCallback {
        b2Vec2 point;
        std::vector<b2Fixture*> found;
        // The query goes by bounding boxes, which can be larger than the shapes, so TestPoint
        // decides. Returning true lets the search go on to further fixtures.
        bool ReportFixture(b2Fixture* fixture) override {
            if (fixture->TestPoint(point)) found.push_back(fixture);
            return true;
        }
    } collect;
    int i = 0;
    for (auto _ : state) {
        const Vector2 place = PlaceInRoom(i++ % kColliders);
        collect.point = {place.x, place.y};
        // Keeps the vector's memory, so later searches need not allocate again.
        collect.found.clear();
        world.QueryAABB(&collect, {collect.point, collect.point});
        benchmark::DoNotOptimize(collect.found.data());
    }
}

/// What a carried thing asks in each frame: which of the things and zones here, all drawn at some place, it covers.
void WhatLiesUnder(benchmark::State& state) {
    TestWorld world;
    Transform& room = world.Spawn("room").GetTransform();
    for (int i = 0; i < 20; ++i) {
        auto& zone = world.Spawn<BoxCollider2D>("zone", {0, 0}, &room);
        zone.SetTrigger(true);
        // As 7 and 20 share no factor, each order from 0 to 19 comes once, but out of sequence: 0,
        // 7, 14, 1 and so on.
        zone.GetGameObject().AddComponent<SortingGroup>().SetSortingOrder(i * 7 % 20);
    }
    auto& carried = world.Spawn<BoxCollider2D>("carried", {0, 0});
    float x = 0;
    for (auto _ : state) {
        // Switches between 0.1 and 0, so the thing has moved before each search and stays over the
        // zones.
        carried.GetTransform().SetX(x = 0.1f - x);
        benchmark::DoNotOptimize(Physics::FindUnder(carried));
    }
}

/// A full room in which nothing moves: things on shelves, each inside a few zones.
void RoomAtRest(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < 50; ++i) {
        auto& zone = world.Spawn<BoxCollider2D>("zone", PlaceInRoom(i * 40));
        zone.SetSize({10, 2});
        zone.SetTrigger(true);
    }
    for (int i = 0; i < 500; ++i) {
        auto& body = world.Spawn<Rigidbody2D>("thing", PlaceInRoom(i * 4));
        body.SetBodyType(BodyType::Kinematic);
        body.GetGameObject().AddComponent<BoxCollider2D>().SetTrigger(true);
        body.GetGameObject().AddComponent<BoxCollider2D>();
    }
    auto& physics = world.GetSystem<PhysicsWorld>();
    // Steps ahead of the time, so that the first meetings of things and zones are not part of it.
    for (int i = 0; i < 100; ++i) physics.Run(FramePhase::FixedStep);
    for (auto _ : state) physics.Run(FramePhase::FixedStep);
}

}  // namespace

BENCHMARK(StepOurs)->ArgName("heap")->Arg(1)->Arg(0);
BENCHMARK(StepLibrary)->ArgName("heap")->Arg(1)->Arg(0);
BENCHMARK(PointQueryOurs);
BENCHMARK(PointQueryLibrary);
BENCHMARK(WhatLiesUnder);
BENCHMARK(RoomAtRest);
