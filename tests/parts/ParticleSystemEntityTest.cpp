#include "parts/ParticleSystemEntity.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/core/Copy.h"

using namespace Framework::Custom;

class ParticleSystemEntityTest : public testing::Test {
protected:
    /// On an object that wakes up when the test has set it up.
    ParticleSystemEntity& Make() {
        GameObject& object = world.Spawn("smoke");
        object.SetActive(false);
        return object.AddComponent<ParticleSystemEntity>();
    }
    static ParticleSystem& Wake(ParticleSystemEntity& entity) {
        entity.GetGameObject().SetActive(true);
        return entity.GetGeneratedParticleSystem();
    }
    TestWorld world;
};

TEST_F(ParticleSystemEntityTest, MakesItsSystemFromATemplate) {
    GameObject& puff = GameObject::CreateTemplate("puff");
    puff.AddComponent<ParticleSystem>().SetRenderMode(ParticleRenderMode::Stretch);
    GameObject::Create("sparks", &puff.GetTransform()).AddComponent<ParticleSystem>();
    ParticleSystemEntity& entity = Make();
    entity.particleTemplate = puff.GetComponent<ParticleSystem>();
    entity.lifetime = {2, 2};
    entity.speed = {1, 3};
    entity.recursiveColors = true;
    int told = 0;
    entity.onCreated.Add(&entity, [&](auto*, auto* system, const auto& systems) {
        told += systems.size() == 2 && systems[0] == system;
    });
    ParticleSystem& system = Wake(entity);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(system.GetName(), "puff (Entity Clone)");
    EXPECT_TRUE(system.IsPlaying());
    EXPECT_TRUE(system.startLifetime.IsConstant());
    EXPECT_EQ(system.startSpeed.max, 3);
    EXPECT_EQ(system.GetRenderMode(), ParticleRenderMode::Stretch);
    EXPECT_EQ(entity.customParticleSytems[1]->startColor.max, Color(0, 0, 1, 1));

    entity.ChangeColor(Color::white, Color(1, 1, 1 - 1e-6f, 1));
    EXPECT_TRUE(system.startColor.IsConstant());
    entity.MultiplySimulationSpeed(3);
    EXPECT_EQ(system.simulationSpeed, 3);
    system.rateOverTime = 1;
    entity.SetEmissionAndShapeModules();
    EXPECT_EQ(system.rateOverTime.max, 50);
    entity.ChangeColor(Color::black, 2);
    entity.SetEnabled(false);
    entity.Stop();
    entity.ChangeColor(Color::black);
    EXPECT_TRUE(system.IsEmitting());
    EXPECT_EQ(entity.startColor, Color::white);

    // A copy has one system of its own, which no room saves.
    const auto& copy = Copy(entity);
    const auto systems = copy.GetGameObject().GetComponentsInChildren<ParticleSystem>();
    ASSERT_EQ(systems.size(), 2u);
    EXPECT_FALSE(systems[0]->GetGameObject().IsSaved());
}

TEST_F(ParticleSystemEntityTest, TakesTheSystemBelowItAsItIs) {
    ParticleSystemEntity& entity = Make();
    auto& own = world.Spawn<ParticleSystem>("steam", {}, &entity.GetTransform());
    own.rateOverTime = 7;
    EXPECT_EQ(&Wake(entity), &own);
    EXPECT_EQ(own.rateOverTime.max, 7);
    entity.ChangeSimulationSpeed(5);
    EXPECT_EQ(own.simulationSpeed, 1);
    entity.ChangeColor(Color::black);
    EXPECT_EQ(own.startColor.min, Color::black);
    entity.ChangeColor(Color::white, 0);
    EXPECT_TRUE(world.TakeLog("can not change colors by index before Init on smoke!"));
}

TEST_F(ParticleSystemEntityTest, EndsAfterItsLastParticle) {
    ParticleSystemEntity& entity = Make();
    entity.stopAction = ParticleStopAction::Destroy;
    entity.destroyEntityOnEnd = true;
    entity.loop = false;
    entity.lifetime = {0.5f, 0.5f};
    Ref<GameObject> object = &entity.GetGameObject(), listener = &world.Spawn("listener");
    bool isTold = false;
    entity.onDestroyed.Add(listener.Get(), [&](auto&&...) { isTold = true; });
    Wake(entity);
    world.Run(1.2f);
    EXPECT_TRUE(object && !isTold);
    world.Run(1);
    EXPECT_TRUE(!object && isTold);
}
