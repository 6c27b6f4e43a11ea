/*
 * Checks that particles can be spread over the area of a polygon collider, that a stop thins them
 * out step by step, and that the shape survives saving. The player is asked to play on a collider,
 * and the system that its entity generates is then inspected as time runs. The saved case needs
 * the component on a real object, since it is the object that is written and loaded.
 */
#include "gadgets/common/ParticleSystemPolygonShape.h"
#include "gadgets/common/ShapedParticleSystemPlayer.h"
#include "serializer/SaveFixture.h"

using namespace Framework::Custom;

TEST(ShapedParticles, CoverAnAreaAndFadeSlowly) {
    TestWorld world;
    auto& entity = world.Spawn<ParticleSystemEntity>("foam");
    auto& area = world.Spawn("dog", {2, 1}).AddComponent<PolygonCollider2D>();
    area.SetPoints({{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    const auto mesh = ShapedParticleSystemPlayer::MakeMesh(area);
    EXPECT_EQ(mesh->GetVertices().size(), 4u);
    // A square splits into two triangles of three indices each.
    EXPECT_EQ(mesh->GetTriangles().size(), 6u);

    ShapedParticleSystemPlayer player;
    // Without an entity there is nothing to play, and the call ends in a log message.
    player.PlayParticle(&area);
    EXPECT_TRUE(world.TakeLog("null PolygonCollider2D or ParticleEntity received"));
    player.particleEntity = &entity;
    player.PlayParticle(&area);
    ParticleSystem& system = entity.GetGeneratedParticleSystem();
    EXPECT_EQ(system.GetTransform().GetPosition(), Vector3(2, 1, 0));
    system.rateOverTime = 40;
    system.startLifetime = 4;
    world.Run(1);
    player.StopParticle(false, &entity);
    // A stop halves the rate of 40 at once and halves it again about a second later.
    EXPECT_EQ(system.rateOverTime.max, 20);
    world.Run(1.1f);
    EXPECT_EQ(system.rateOverTime.max, 10);

    // Foam that is wanted again stays, whatever an earlier stop had in mind.
    player.PlayParticle(&area);
    // Playing again brings back the full rate from before the stop, not the 10 it had sunk to.
    EXPECT_EQ(system.rateOverTime.max, 40);
    player.StopParticle(false, &entity);
    player.CancelStopParticle();
    world.Run(20);
    EXPECT_TRUE(system.IsPlaying());
    // With neither an entity to run the slow fading nor leave to do it at once, the particles are
    // cleared straight away.
    player.StopParticle(false, nullptr);
    EXPECT_TRUE(world.TakeLog("no active host"));
    EXPECT_EQ(system.GetParticleCount(), 0);
}

class ParticleAreaTest : public SaveFixture {};

TEST_F(ParticleAreaTest, KeepsItsShapeOnTheNextVisit) {
    GameObject& pond = world.Spawn("pond");
    pond.SetActive(false);
    auto& area = pond.AddComponent<PolygonCollider2D>();
    area.SetPoints({{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    pond.AddComponent<ParticleSystem>();
    pond.AddComponent<ParticleSystemPolygonShape>().polygonCollider = &area;
    pond.SetActive(true);
    world.StepFrames(2);
    const auto bytes = Save({&pond});
    Leave({&pond});
    GameObject& again = *Load(bytes).at(0);
    world.StepFrames(2);
    const auto& mesh = again.GetComponent<ParticleSystem>()->shape.mesh;
    ASSERT_TRUE(mesh);
    EXPECT_EQ(mesh->GetVertices().size(), 4u);
    // After loading, the collider is off while the mesh made from it is there, so the shape must
    // not depend on an enabled collider.
    EXPECT_FALSE(again.GetComponent<PolygonCollider2D>()->IsEnabled());
}
