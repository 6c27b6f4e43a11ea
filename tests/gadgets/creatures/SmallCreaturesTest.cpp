#include "engine/animation/Animator.h"
#include "engine/device/DesktopDevice.h"
#include "gadgets/creatures/CreaturesFixture.h"
#include "gadgets/creatures/Karrow1FlowerBush.h"
#include "gadgets/creatures/Karrow1RandomSpawner.h"
#include "gadgets/creatures/MouseHole.h"
#include "gadgets/creatures/PlantReset.h"
#include "gadgets/creatures/PoopGenerator.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class SmallCreaturesTest : public CreaturesFixture {
protected:
    static std::vector<CircleCollider2D*> GetFlowers(const Component& bush) {
        return bush.GetGameObject().GetComponentsInChildren<CircleCollider2D>();
    }
    static int CountHeaps(const Component& fence) {
        return static_cast<int>(fence.GetGameObject().GetComponentsInChildren<Draggable>().size());
    }
    static void SetDay(int day) { static_cast<DesktopDevice&>(Device::Get()).time = DateTime(2026, 5, day, 12, 0, 0); }
};

TEST_F(SmallCreaturesTest, TheMouseDancesInItsHole) {
    auto& hole = Spawn<MouseHole>("mouse-hole", {0, 1});
    auto& mouse = *hole.GetComponentInChildren<Draggable>();
    auto& animator = *mouse.GetComponent<Animator>();
    world.Run(1);
    EXPECT_EQ(animator.GetStateName(), "Default");
    const Vector2 place = PlaceOf(mouse) + Vector2(0, 0.3f);
    Down(place);
    Lift(place);
    EXPECT_EQ(animator.GetStateName(), "Dance");
    world.Run(2.5f);
    Tap(ButtonOf(hole));
    EXPECT_EQ(animator.GetStateName(), "Dance");

    CarryAndDrop(mouse, {3, 1});
    EXPECT_EQ(animator.GetStateName(), "Default");
    world.Run(1);
    CarryAndDrop(mouse, {0, 1});
    world.Run(0.3f);
    EXPECT_EQ(animator.GetStateName(), "GoBack");
    EXPECT_EQ(hole.mouseSocket->GetCount(), 1);
}

TEST_F(SmallCreaturesTest, NoFlowerGrowsOnAnother) {
    auto* bush = &Spawn<Karrow1FlowerBush>("flower-bush", {0, 1});
    Tap(ButtonOf(*bush), {0, 1.3f});
    Tap(ButtonOf(*bush), {0.1f, 1.3f});
    EXPECT_EQ(GetFlowers(*bush).size(), 1u);
    Tap(ButtonOf(*bush), {0.5f, 1.3f});
    ASSERT_EQ(GetFlowers(*bush).size(), 2u);

    bush = &Reenter(*bush);  // the second one was still growing
    for (const CircleCollider2D* flower : GetFlowers(*bush))
        EXPECT_EQ(flower->GetTransform().GetLocalScale(), Vector3::one);
    Tap(ButtonOf(*bush), {0.5f, 1.3f});
    EXPECT_EQ(GetFlowers(*bush).size(), 2u);
    Tap(ButtonOf(*bush), {-0.5f, 1.3f});
    EXPECT_EQ(GetFlowers(*bush).size(), 3u);
}

TEST_F(SmallCreaturesTest, OneHeapADayAsLongAsTheLastOneIsGone) {
    SetDay(1);
    auto* fence = &Spawn<PoopGenerator>("fence-droppings", {0, 1});
    EXPECT_EQ(CountHeaps(*fence), 1);
    fence->UpdateDate();
    SetDay(2);
    fence = &Reenter(*fence);
    EXPECT_EQ(CountHeaps(*fence), 1);
    fence->GetComponentInChildren<Draggable>()->DestroyMe();
    world.StepFrames();
    fence->UpdateDate();
    EXPECT_EQ(CountHeaps(*fence), 0);
    SetDay(3);
    fence->UpdateDate();
    EXPECT_EQ(CountHeaps(*fence), 1);
}

TEST_F(SmallCreaturesTest, ApplesFallNowAndThen) {
    auto& tree = Spawn<Karrow1RandomSpawner>("apple-fall", {0, 1});
    const auto countApples = [&] {
        return std::ranges::count_if(World::Get().scenes.FindAll<Draggable>(),
                                     [](const Draggable* thing) { return thing->GetName() == "apple(Clone)"; });
    };
    world.Run(tree.timeToWait - 1);
    EXPECT_EQ(countApples(), 0);
    world.Run(3);
    EXPECT_EQ(countApples(), 1);
    world.Run(tree.timeToWait);
    EXPECT_EQ(countApples(), 2);
}

TEST_F(SmallCreaturesTest, TheTrowelClearsAllPots) {
    auto& pots = Spawn<Transform>("flower-pots", {0, 1});
    auto& pot = PartOf<SeedPlant>(pots, "sky pot");
    ASSERT_TRUE(Put(*pots.FindChild("seed crate/top/seed-tomato"), *pot.GetComponent<Socket>()));
    world.Run(3);
    EXPECT_TRUE(pot.isGrowing);
    Tap(PartOf<Clickable>(pots, "trowel"));
    EXPECT_FALSE(pot.isGrowing);
    EXPECT_TRUE(pot.plantSpriteStates.empty());
}
