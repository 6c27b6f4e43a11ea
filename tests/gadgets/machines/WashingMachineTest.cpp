#include "gadgets/machines/WashingMachine.h"

#include "engine/content/GuidComponent.h"
#include "gadgets/food/KitchenFixture.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using namespace Framework::Actions;

class WashingMachineTest : public KitchenFixture {
protected:
    Transform& SpawnScenery() {
        auto& scenery = Spawn<Transform>("washer", {0, 1});
        scenery.GetGameObject().SetActive(false);
        scenery.GetGameObject().AddComponent<GuidComponent>().guid = Guid::Of("laundry washer");
        scenery.GetGameObject().SetActive(true);
        return scenery;
    }
    void Press(const char* button) {
        PartOf<Clickable>(scenery, button).PointerDown({}, 0, 0);
        PartOf<Clickable>(scenery, button).PointerUp({}, 0, 0, false);
        world.StepFrames(2);
    }
    std::vector<Color> GetRags() const {
        std::vector<Color> colors;
        for (const Transform* rag : scenery.FindChild("drum/rags")->GetChildren())
            if (rag->GetGameObject().IsActiveSelf())
                colors.push_back(GetDayColor(*rag->GetComponent<SpriteRenderer>()));
        return colors;
    }
    std::string GetDisplay() const { return PartOf<TextMesh>(scenery, "display").GetText(); }
    /// The room is left and entered again.
    void Reenter() {
        GameObject& again = Copy(washer->GetGameObject());
        Object::DestroyNow(&washer->GetGameObject());
        washer = again.GetComponent<WashingMachine>();
        world.StepFrames(2);
    }

    Transform& scenery = SpawnScenery();
    Ref<WashingMachine> washer = &Spawn<WashingMachine>("washer-drum", {0, 0.98f});
};

TEST_F(WashingMachineTest, TakesClothesAndHandsTheLastOneBackFirst) {
    EXPECT_FALSE(Put(Spawn<Draggable>("cup-sun", {4, 1}), *washer->socket));
    EXPECT_FALSE(Put(Spawn("mia", {5, 1}), *washer->socket));
    for (const char* name : {"jeans", "striped-shirt", "towel", "star-shirt", "hoodie", "tutu"})
        ASSERT_TRUE(Put(Spawn<Draggable>(name, {3, 1}), *washer->socket)) << name;
    const std::vector<Color> rags = GetRags();
    ASSERT_EQ(rags.size(), 4u);  // more can't be seen
    EXPECT_EQ(rags[0], washer->socket->ElementAt(0)->GetComponent<Outfit>()->tintChannels[0]);
    EXPECT_NE(rags[2], Color::white);

    Reenter();
    EXPECT_EQ(GetRags(), rags);
    for (const char* name : {"tutu", "hoodie", "star-shirt", "towel", "striped-shirt", "jeans"}) {
        const Ref<SocketHandlerBase> last = washer->socket->ElementAt(washer->socket->GetCount() - 1);
        EXPECT_TRUE(last->GetName().starts_with(name));
        Press("out");
        EXPECT_FALSE(last->InSocket());
        EXPECT_TRUE(last->GetGameObject().IsActiveInHierarchy());
    }
    EXPECT_TRUE(GetRags().empty());
    EXPECT_FALSE(PartOf<CircleCollider2D>(scenery, "out").IsEnabled());
}

TEST_F(WashingMachineTest, CountsDownAndStandsStillAgain) {
    auto& door = PartOf<ActionSpriteAnimator>(scenery, "door");
    door.Execute();
    world.Run(0.5f);
    EXPECT_TRUE(washer->socket->zone->zoneCollider->IsEnabled());
    Press("soap");
    Press("start");
    world.Run(1.6f);
    EXPECT_TRUE(washer->IsWashing());
    EXPECT_FALSE(door.IsOn());
    EXPECT_FALSE(washer->socket->zone->zoneCollider->IsEnabled());
    EXPECT_EQ(GetDisplay(), "60:00");
    EXPECT_TRUE(scenery.FindChild("drum/splashes/suds")->GetGameObject().IsActiveSelf());
    world.Run(5);
    EXPECT_EQ(GetDisplay(), "10:00");
    world.Run(2);
    EXPECT_FALSE(washer->IsWashing());
    EXPECT_EQ(GetDisplay(), "");
    world.Run(1);
    EXPECT_EQ(scenery.GetLocalEulerAngles().z, 0);
    EXPECT_FALSE(scenery.FindChild("water")->GetGameObject().IsActiveSelf());

    // Without soap there are no bubbles, and the button stops it early.
    Press("start");
    world.Run(1);
    EXPECT_FALSE(scenery.FindChild("drum/splashes/suds")->GetGameObject().IsActiveSelf());
    EXPECT_FALSE(door.IsOn());
    Press("start");
    EXPECT_FALSE(washer->IsWashing());
}

TEST_F(WashingMachineTest, AWashEndsWithTheVisit) {
    PartOf<ActionSpriteAnimator>(scenery, "door").Execute();
    Press("start");
    world.Run(1);
    EXPECT_TRUE(washer->workingSound->IsOn());
    washer->socket->zone->zoneCollider->SetEnabled(true);
    Reenter();
    EXPECT_FALSE(washer->workingSound->IsOn());
    EXPECT_FALSE(washer->socket->zone->zoneCollider->IsEnabled());
    EXPECT_FALSE(washer->IsWashing());
}
