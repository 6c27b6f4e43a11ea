#include "gadgets/food/Stove.h"

#include "engine/particles/ParticleSystem.h"
#include "gadgets/food/KitchenFixture.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class StoveTest : public KitchenFixture {
protected:
    Transform& whole = Spawn<SortingGroup>("cafe-stove", {0, 2}).GetTransform();
    Stove& stove = PartOf<Stove>(whole, "left burner/place");
    static bool Steams(const Component& kettle) { return PartOf<ParticleSystem>(kettle, "steam").IsEmitting(); }
};

TEST_F(StoveTest, FriesWhatIsInThePanWhileItIsHot) {
    auto& pan = Spawn<DraggableSocketHandler>("pan", {4, 1});
    auto& egg = Spawn<FoodItem>("egg", {6, 1});
    ASSERT_TRUE(Put(pan, *stove.stoveSocket));
    stove.StartStove();
    world.Run(1);
    ASSERT_TRUE(Put(egg, PartOf<Socket>(pan, "inside")));
    world.Run(4.2f);
    EXPECT_TRUE(egg.isCooked);
    stove.StopStove();
    world.Run(5);
    EXPECT_FALSE(egg.isBurned);
    stove.StartStove();
    world.Run(2);
    Take(pan);
    world.Run(5);
    EXPECT_FALSE(egg.isBurned);
    ASSERT_TRUE(Put(pan, *stove.stoveSocket));
    world.Run(4.2f);
    EXPECT_TRUE(egg.isBurned);
}

TEST_F(StoveTest, AKettleSteamsAfterAWhile) {
    auto& kettle = Spawn<DraggableSocketHandler>("kettle", {4, 1});
    stove.StartStove();
    ASSERT_TRUE(Put(kettle, *stove.stoveSocket));
    world.Run(2.8f);
    EXPECT_FALSE(Steams(kettle));
    Take(kettle);
    world.Run(1);
    EXPECT_FALSE(Steams(kettle));
    ASSERT_TRUE(Put(kettle, *stove.stoveSocket));
    world.Run(2);
    stove.StopStove();
    world.Run(2);
    EXPECT_FALSE(Steams(kettle));
    stove.StartStove();
    world.Run(3.2f);
    EXPECT_TRUE(Steams(kettle));
}
