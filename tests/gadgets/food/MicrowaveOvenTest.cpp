#include "gadgets/food/MicrowaveOven.h"

#include "engine/graphics/SpriteRenderer.h"
#include "gadgets/food/KitchenFixture.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class MicrowaveOvenTest : public KitchenFixture {
protected:
    std::string Display(const MicrowaveOven& of) const {
        std::string digits;
        for (const Ref<SpriteRenderer>& place : of.digitalSpriteRenderers)
            digits.insert(0, 1, place->GetSprite()->GetName().back());
        return digits;
    }
    static bool IsHot(const Component& soup) {
        return soup.GetTransform().FindChild("look/hot")->GetGameObject().IsActiveSelf();
    }

    MicrowaveOven& microwave = Spawn<MicrowaveOven>("microwave", {0, 1});
    Draggable& soup = Spawn<Draggable>("soup", {4, 1});
};

TEST_F(MicrowaveOvenTest, CountsDownAndWarmsTheSoup) {
    ASSERT_TRUE(Put(soup, *microwave.socket));
    world.StepFrames(2);
    const float middle = PlaceOf(soup).x;
    microwave.workingDuration = 5;
    microwave.buttonClickable->SimulateTap();
    world.Run(1.5f);
    EXPECT_EQ(Display(microwave), "04");
    EXPECT_FALSE(IsHot(soup));

    // The open door lets it wait; then the seconds begin again.
    microwave.ToggleDoorAnimator();
    world.Run(3);
    EXPECT_EQ(Display(microwave), "04");
    EXPECT_FALSE(IsHot(soup));
    microwave.ToggleDoorAnimator();
    world.Run(1.9f);
    EXPECT_FALSE(IsHot(soup));
    EXPECT_EQ(Display(microwave), "03");
    world.Run(0.2f);
    EXPECT_TRUE(IsHot(soup));
    EXPECT_GT(std::abs(PlaceOf(soup).x - middle), 0.01f);
    EXPECT_TRUE(microwave.IsOn());
    world.Run(3);
    EXPECT_FALSE(microwave.IsOn());
    EXPECT_EQ(Display(microwave), "00");
}

TEST_F(MicrowaveOvenTest, ThePlateCanStandStillWhileItWorks) {
    ASSERT_TRUE(Put(soup, *microwave.socket));
    microwave.workingDuration = 9;
    microwave.buttonClickable->SimulateTap();
    world.Run(1);
    microwave.StopRotating();
    const float place = PlaceOf(soup).x;
    world.Run(1.5f);
    EXPECT_EQ(PlaceOf(soup).x, place);
    EXPECT_TRUE(IsHot(soup));
    microwave.StartRotating();
    world.Run(1);
    EXPECT_GT(std::abs(PlaceOf(soup).x - place), 0.01f);
}

TEST_F(MicrowaveOvenTest, GoesOnWhenTheRoomIsEnteredAgain) {
    microwave.buttonClickable->SimulateTap();
    world.Run(2.5f);
    const auto& again = *Copy(microwave.GetGameObject()).GetComponent<MicrowaveOven>();
    world.Run(1.5f);
    EXPECT_EQ(Display(again), "04");
    world.Run(5);
    EXPECT_FALSE(again.IsOn());
}

TEST_F(MicrowaveOvenTest, TheDisplayKeepsTheLastDigits) {
    IntToSpritesConverter display(microwave.digitalSprites, microwave.digitalSpriteRenderers, &microwave);
    for (const auto& [number, shown] : std::initializer_list<std::pair<int, const char*>>{
             {7, "07"}, {42, "42"}, {1305, "05"}, {0, "00"}, {-3, "00"}}) {
        display.ShowNumber(number);
        EXPECT_EQ(Display(microwave), shown);
    }
}
