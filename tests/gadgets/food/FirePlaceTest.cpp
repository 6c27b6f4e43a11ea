#include "gadgets/food/FirePlace.h"

#include "gadgets/food/KitchenFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class FirePlaceTest : public KitchenFixture {
protected:
    FirePlaceTest() { fireplace.destroyDelayTime = 10; }
    static bool IsThere(const Component& log) { return log.GetGameObject().IsActiveSelf(); }

    FirePlace& fireplace = Spawn<FirePlace>("fireplace", {0, 1});
    Draggable& log = Spawn<Draggable>("log", {4, 1});
};

TEST_F(FirePlaceTest, LogsBurnAsLongAsThereIsFire) {
    fireplace.clickable->SimulateTap();
    EXPECT_FALSE(fireplace.fireIsOn);  // nothing to burn
    ASSERT_TRUE(Put(log, *fireplace.socket));
    world.Run(1);
    fireplace.clickable->SimulateTap();
    world.Run(4);
    fireplace.clickable->SimulateTap();
    world.Run(20);
    EXPECT_TRUE(IsThere(log));

    // The room is left and entered again.
    fireplace.ComeToRest();
    auto& again = *Copy(fireplace.GetGameObject()).GetComponent<FirePlace>();
    world.StepFrames(2);
    const Draggable& left = *again.socket->GetComponentInChildren<Draggable>();
    again.clickable->SimulateTap();
    world.Run(5.8f);
    EXPECT_TRUE(IsThere(left));
    world.Run(0.4f);
    EXPECT_FALSE(IsThere(left));
    EXPECT_FALSE(again.fireIsOn);
}

TEST_F(FirePlaceTest, ALogThatIsTakenOutStopsBurning) {
    auto& second = Spawn<Draggable>("log", {5, 1});
    ASSERT_TRUE(Put(log, *fireplace.socket) && Put(second, *fireplace.socket));
    fireplace.clickable->SimulateTap();
    world.Run(5);
    Take(log);
    EXPECT_TRUE(fireplace.fireIsOn);
    world.Run(5.2f);
    EXPECT_TRUE(IsThere(log));
    EXPECT_FALSE(IsThere(second));
    EXPECT_FALSE(fireplace.fireIsOn);
}

TEST_F(FirePlaceTest, ATapOnItsLogsCountsToo) {
    ASSERT_TRUE(Put(log, *fireplace.socket));
    world.Run(0.5f);
    const Vector2 place = log.GetCollider()->GetBounds().center;
    const auto tap = [&] {
        Down(place);
        Lift(place);
        world.Run(0.5f);
    };
    tap();
    EXPECT_TRUE(fireplace.fireIsOn);
    tap();
    EXPECT_FALSE(fireplace.fireIsOn);
    EXPECT_EQ(fireplace.socket->GetCount(), 1);
}

TEST_F(FirePlaceTest, OneForAFullHearthLightsItself) {
    fireplace.workingWhenFull = true;
    auto& second = Spawn<Draggable>("log", {5, 1});
    ASSERT_TRUE(Put(log, *fireplace.socket));
    fireplace.clickable->SimulateTap();
    EXPECT_FALSE(fireplace.fireIsOn);
    ASSERT_TRUE(Put(second, *fireplace.socket));
    EXPECT_TRUE(fireplace.fireIsOn);
    Take(log);
    EXPECT_FALSE(fireplace.fireIsOn);
}
