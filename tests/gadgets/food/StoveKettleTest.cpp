#include "gadgets/food/StoveKettle.h"

#include "engine/particles/ParticleSystem.h"
#include "gadgets/food/KitchenFixture.h"
#include "gadgets/liquids/LiquidItem.h"
#include "rules/actions/ActionTransform.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class StoveKettleTest : public KitchenFixture {
protected:
    void Turn(bool isOn) {
        auto& knob = PartOf<Framework::Actions::ActionTransform>(whole, "left burner/knob");
        if (isOn)
            knob.Execute();
        else
            knob.Revert();
    }
    bool Whistles() { return place.whistleSound->IsOn(); }

    Transform& whole = Spawn<SortingGroup>("cafe-stove", {0, 2}).GetTransform();
    StoveKettle& place = PartOf<StoveKettle>(whole, "left burner/place");
    LiquidItem& kettle = Spawn<LiquidItem>("kettle", {4, 1});
};

TEST_F(StoveKettleTest, WhistlesOnceThereIsEnoughWater) {
    Socket& plate = *place.GetComponent<Socket>();
    Turn(true);
    for (float water : {0.f, 0.35f}) {
        kettle.SetAmount(water);
        ASSERT_TRUE(Put(kettle, plate));
        world.Run(4);
        EXPECT_FALSE(Whistles()) << water;
        Take(kettle);
        world.Run(1);
    }
    kettle.SetAmount(0.45f);
    ASSERT_TRUE(Put(kettle, plate));
    world.Run(2.8f);
    EXPECT_FALSE(Whistles());
    world.Run(0.4f);
    EXPECT_TRUE(Whistles());
    Take(kettle);
    world.Run(4.8f);
    EXPECT_TRUE(Whistles());
    world.Run(0.4f);
    EXPECT_FALSE(Whistles());
}

TEST_F(StoveKettleTest, BoilsOnWhenItIsMovedToAnotherHotPlate) {
    const auto& steam = PartOf<ParticleSystem>(kettle, "steam");
    kettle.SetAmount(0.45f);
    ASSERT_TRUE(Put(kettle, *place.GetComponent<Socket>()));
    Turn(true);
    PartOf<Framework::Actions::ActionTransform>(whole, "right burner/knob").Execute();
    world.Run(4);
    Take(kettle);
    ASSERT_TRUE(Put(kettle, PartOf<Socket>(whole, "right burner/place")));
    world.Run(6);
    EXPECT_TRUE(steam.IsEmitting());
    EXPECT_FALSE(Whistles()) << "the first plate is silent";
}

TEST_F(StoveKettleTest, BoilsWhenTheRoomIsEnteredAgain) {
    kettle.SetAmount(0.45f);
    ASSERT_TRUE(Put(kettle, *place.GetComponent<Socket>()));
    Turn(true);
    world.Run(1);
    const Transform& again = Copy(whole.GetGameObject()).GetTransform();
    const auto& other = PartOf<StoveKettle>(again, "left burner/place");
    world.Run(3.3f);
    EXPECT_TRUE(other.whistleSound->IsOn());
    PartOf<Framework::Actions::ActionTransform>(again, "left burner/knob").Revert();
    world.Run(5.2f);
    EXPECT_FALSE(other.whistleSound->IsOn());
}
