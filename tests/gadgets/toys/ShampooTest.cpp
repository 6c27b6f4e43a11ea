#include "gadgets/toys/Shampoo.h"

#include "gadgets/food/KitchenFixture.h"
#include "gadgets/toys/ShampooReceiver.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class ShampooTest : public KitchenFixture {
protected:
    void Hover(bool isOver) {
        auto* handler = bottle.GetComponent<DraggableSocketHandler>();
        (isOver ? handler->onOverSocketEnter : handler->onOverSocketExit)(mia.socketData.hat.Get(), nullptr, nullptr);
    }
    float GetTilt() const { return bottle.GetTransform().GetChild(0)->GetEulerAngles().z; }
    bool IsFoaming() const { return mia.GetComponentInChildren<ParticleSystemEntity>()->IsPlaying(); }

    CharacterController& mia = Spawn("mia", {0, 1});
    Shampoo& bottle = Spawn<Shampoo>("shampoo", {1, 2});
};

TEST_F(ShampooTest, TiltsAndLetsTheHairFoamUntilAHatComes) {
    int added = 0;
    bottle.onShampooAdded.Add(&bottle, [&] { ++added; });
    Hover(true);
    world.Run(0.4f);
    EXPECT_NEAR(GetTilt(), 45, 0.1f);
    EXPECT_TRUE(IsFoaming());
    world.Run(1);
    EXPECT_EQ(GetTilt(), 0);
    EXPECT_TRUE(IsFoaming());
    EXPECT_EQ(added, 1);

    ASSERT_TRUE(Put(Spawn<Draggable>("bobble-hat", {3, 1}), *mia.socketData.hat));
    world.StepFrames();
    EXPECT_FALSE(IsFoaming());
    Hover(true);
    world.Run(0.5f);
    EXPECT_FALSE(IsFoaming());
}

TEST_F(ShampooTest, TakenAwayTooSoonItIsUprightAndNothingFoams) {
    Hover(true);
    world.Run(0.15f);
    EXPECT_GT(GetTilt(), 1);
    Hover(false);
    EXPECT_EQ(GetTilt(), 0);
    world.Run(2);
    EXPECT_EQ(GetTilt(), 0);
    EXPECT_FALSE(IsFoaming());
}

TEST_F(ShampooTest, FoamDiesAwayAfterAWhile) {
    Hover(true);
    world.Run(9);
    EXPECT_TRUE(IsFoaming());
    world.Run(25);
    EXPECT_FALSE(IsFoaming());
}
