#include "engine/content/GuidComponent.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Collider2D.h"
#include "gadgets/common/SimpleSpawner.h"
#include "gadgets/food/CottonCandyMachine.h"
#include "gadgets/food/FoodItem.h"
#include "gadgets/food/KitchenFixture.h"
#include "gadgets/food/SweetDispenser.h"
#include "gadgets/food/TreatMachine.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Machines for sweets, worked with fingers.
class SweetMachinesTest : public KitchenFixture {
protected:
    void Press(const Component& button) {
        const Vector2 place = button.GetComponent<Collider2D>()->GetBounds().center;
        Down(place);
        Lift(place);
        world.StepFrames(8);  // until it takes notice again
    }
    Draggable& SpawnIn(const std::string& name, Socket& socket) {
        auto& thing = Spawn<Draggable>(name, {7, 1});
        EXPECT_TRUE(Put(thing, socket)) << name;
        world.StepFrames();
        return thing;
    }
};

TEST_F(SweetMachinesTest, FruitBecomesIceCreamOfItsColours) {
    auto& machine = Spawn<SweetDispenser>("sweet-dispenser", {0, 1});
    auto& strawberry = SpawnIn("strawberry", *machine.FoodSocket);
    EXPECT_EQ(machine.defDuration, 2);
    auto& banana = SpawnIn("banana", *machine.FoodSocket);
    EXPECT_EQ(machine.defDuration, 4);
    SpawnIn("pear", *machine.FoodSocket);
    EXPECT_EQ(machine.defDuration, 5);

    const Color mixed = machine.currentColor;
    auto& cup = SpawnIn("ice-cup", *machine.FillSocket);
    auto& inside = *cup.GetComponentInChildren<Socket>();
    world.Run(1);
    EXPECT_FALSE(strawberry.GetCollider()->IsEnabled() && strawberry.draggableRigidbody2D->IsSimulated())
        << "nothing can be taken out while it works";
    EXPECT_EQ(inside.GetCount(), 0);
    world.Run(2.5f);  // it counts twice as fast when it begins by itself
    ASSERT_EQ(inside.GetCount(), 1);
    EXPECT_LT(Distance(ColorOf(*inside.ElementAt(0)), mixed), 0.02f);
    EXPECT_EQ(machine.FoodSocket->GetCount(), 0);
    world.Run(1);
    EXPECT_FALSE(banana.GetGameObject().IsActiveSelf()) << "all fruit is used up";

    // Without fruit there is nothing more, and with the next one it works again.
    Take(*inside.ElementAt(0));
    world.Run(2);
    Press(*machine.StartProcess);
    EXPECT_EQ(inside.GetCount(), 0);
    SpawnIn("cherry", *machine.FoodSocket);
    world.Run(1.5f);
    EXPECT_EQ(inside.GetCount(), 1);
}

TEST_F(SweetMachinesTest, ABagOfSugarMakesOneCandyAndItsStickCanBeUsedAgain) {
    auto& machine = Spawn<CottonCandyMachine>("cotton-candy-machine", {0, 1});
    auto& stick = SpawnIn("candy-stick", *machine.candySocket);
    const auto sizeOfCandy = [&] {
        return PartOf<SpriteRenderer>(stick, "look/candy").GetTransform().GetLocalScale().x;
    };
    Press(*machine.buttonClickable);
    world.Run(2);
    EXPECT_EQ(sizeOfCandy(), 0) << "there is no sugar in it";

    auto& bag = Spawn<Draggable>("sugar-bag", {-4, 1});
    Carry(bag, PlaceOf(*machine.sugarZone) - Vector2(0, 0.3f));
    world.Run(1);
    Move({-4, 1.5f});
    Lift({-4, 1.5f});
    EXPECT_FALSE(stick.draggableCollider->IsEnabled()) << "it is held while the candy grows";
    BringToRest(machine.GetGameObject());
    EXPECT_EQ(sizeOfCandy(), 1);
    EXPECT_TRUE(stick.draggableCollider->IsEnabled());
    EXPECT_TRUE(stick.GetComponent<FoodItem>()->IsEnabled());

    Take(stick);
    world.Run(0.5f);
    EXPECT_FALSE(Put(stick, *machine.candySocket) && machine.candySocket->GetCount() > 0) << "it is too large now";
    stick.DestroyMe();
    world.Run(1);
    stick.TryToRespawn(true);
    world.Run(1);
    EXPECT_EQ(sizeOfCandy(), 0) << "it comes back bare";
    EXPECT_FALSE(stick.GetComponent<FoodItem>()->IsEnabled());
    EXPECT_FALSE(Put(stick, SpawnPlace({"CHARACTER_MOUTH"}, {0, 5}))) << "nobody sucks the wood";
    EXPECT_TRUE(Put(stick, *machine.candySocket));
    world.Run(3);
    EXPECT_EQ(sizeOfCandy(), 0) << "the sugar is used up";
}

TEST_F(SweetMachinesTest, FruitCanBeTakenOutBetweenTwoHolds) {
    auto& machine = Spawn<SweetDispenser>("sweet-dispenser", {0, 1});
    auto& strawberry = SpawnIn("strawberry", *machine.FoodSocket);
    const Color red = machine.currentColor;
    Take(SpawnIn("banana", *machine.FoodSocket));
    EXPECT_EQ(machine.currentColor, red) << "nothing is left of what was taken out";
    SpawnIn("ice-cup", *machine.FillSocket);
    EXPECT_FALSE(strawberry.GetCollider()->IsEnabled() && strawberry.draggableRigidbody2D->IsSimulated());
    Press(*machine.StartProcess);
    world.Run(3);
    EXPECT_EQ(machine.FoodSocket->GetCount(), 1) << "it works only while the button is held";
    Down(strawberry.GetCollider()->GetBounds().center);
    Move({5, 1});
    world.StepFrames(15);
    Lift({5, 1});
    EXPECT_EQ(machine.FoodSocket->GetCount(), 0);
}

TEST_F(SweetMachinesTest, ABagThatIsHeldOverTheMachineIsSavedUpright) {
    auto& machine = Spawn<CottonCandyMachine>("cotton-candy-machine", {0, 1});
    auto& bag = Spawn<Draggable>("sugar-bag", {-4, 1});
    Carry(bag, PlaceOf(*machine.sugarZone) - Vector2(0, 0.3f));
    world.Run(1);
    const Transform& look = PartOf<SpriteRenderer>(bag, "look/bag").GetTransform();
    EXPECT_GT(look.GetLocalEulerAngles().z, 90);
    BringToRest(machine.GetGameObject());
    EXPECT_NEAR(look.GetLocalEulerAngles().z, 0, 0.1f);
}

TEST_F(SweetMachinesTest, EachTapGivesATreat) {
    auto& machine = Spawn<TreatMachine>("treat-machine", {0, 1});
    auto* spawner = machine.GetComponentInChildren<SimpleSpawner>();
    spawner->GetGameObject().SetActive(false);
    spawner->GetGameObject().AddComponent<GuidComponent>().guid = machine.spawnerGuidReference.guid =
        Guid::Of("treats");
    spawner->GetGameObject().SetActive(true);
    int treats = 0;
    spawner->OnItemSpawned.Add(spawner, [&](GameObject*) { ++treats; });
    Press(*machine.buttonClickable);
    EXPECT_EQ(treats, 0);
    Press(*machine.buttonClickable);
    world.Run(1);
    EXPECT_EQ(treats, 2);
}

}  // namespace Framework::Custom
