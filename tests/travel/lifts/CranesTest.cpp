#include "characters/PeopleFixture.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/SoundManager.h"
#include "travel/lifts/CraneRopeHandler.h"
#include "travel/lifts/Karrow1RopeHandler.h"

using namespace Framework::Core;
using namespace Framework::Core::Managers;
using namespace Framework::Custom;

/// The town's own crane and basket.
class CranesTest : public PeopleFixture {
protected:
    CranesTest() { AddManager(*Resources::Get().Load<SoundManager>("SoundManager")); }

    template <class T>
    T& SpawnGadget(const char* name) {
        T& gadget =
            *Copy(*Resources::Get().Load<GameObject>(name), {0, 1}, {}, &floor.GetTransform()).GetComponent<T>();
        world.StepFrames(2);
        return gadget;
    }
};

TEST_F(CranesTest, CraneGoesDownAndUpNotchByNotch) {
    auto& crane = SpawnGadget<CraneRopeHandler>("crane");
    const float steps[] = {28, 28, 28, 41.5f, -41.5f, -28};
    float length = crane.rope->GetLocalScale().y;
    for (size_t i = 0; i < std::size(steps); ++i) {
        crane.leverClickable->SimulateTap();
        crane.leverClickable->SimulateTap();  // it moves already
        world.Run(0.7f);
        EXPECT_NEAR(crane.hook->GetPosition().y, crane.ropePos->GetPosition().y, 0.001f);
        // Put aside in the third one.
        if (i == 2)
            BringToRest(crane.GetGameObject());
        else
            world.Run(1);
        length += steps[i];
        EXPECT_NEAR(crane.rope->GetLocalScale().y, length, 0.01f) << i;
        EXPECT_NEAR(crane.hook->GetPosition().y, crane.ropePos->GetPosition().y, 0.001f);
    }
    EXPECT_EQ(crane.position, 2);
}

TEST_F(CranesTest, HarnessFitsItsRider) {
    auto& crane = SpawnGadget<CraneRopeHandler>("crane");
    for (const auto& [name, size] : {std::pair("lasse", 0.75f), std::pair("karim", 1.f)}) {
        auto& rider = Spawn(name, {4, 1});
        ASSERT_TRUE(Put(rider, *crane.characterSocket)) << name;
        world.StepFrames(2);
        EXPECT_NEAR(crane.harnessTransform->GetLocalScale().x, size, 0.001f) << name;
        const Vector3 neck = rider.socketData.neck->GetTransform().GetPosition();
        EXPECT_NEAR(Distance(neck, crane.harnessTransform->GetPosition()), 0, 0.01f) << name;
        ASSERT_TRUE(crane.characterSocket->TryToRemoveAll(true, false));
        EXPECT_NEAR(crane.harnessTransform->GetLocalPosition().y, crane.harnessDefaultPos.y, 0.001f);
        EXPECT_NEAR(crane.harnessTransform->GetLocalScale().x, 1, 0.001f);
    }
}

TEST_F(CranesTest, BasketFollowsTheCrank) {
    auto& hoist = SpawnGadget<Karrow1RopeHandler>("hoist");
    const Vector2 crank = hoist.lever->GetPosition();
    float angle = 0;
    const auto turn = [&](float degrees, int frames) {
        for (int i = 0; i < frames; ++i) {
            angle += degrees / 57.29578f;
            Move(crank + Vector2(std::cos(angle), std::sin(angle)) * 0.5f);
        }
    };
    Down(crank + Vector2(0.5f, 0));
    turn(3, 20);
    const float up = hoist.basket->GetLocalPosition().y;
    EXPECT_GT(up, Karrow1RopeHandler::kLowest + 1);
    EXPECT_TRUE(hoist.soundAc->IsOn());
    EXPECT_NEAR(hoist.rope->GetLocalScale().y, 1.1f * Distance(hoist.rope->GetPosition(), hoist.basket->GetPosition()),
                0.001f);
    BringToRest(hoist.GetGameObject());
    EXPECT_FALSE(hoist.soundAc->IsOn());
    turn(-3, 5);
    EXPECT_LT(hoist.basket->GetLocalPosition().y, up);
    EXPECT_TRUE(hoist.soundAc->IsOn());
    turn(0, 3);
    EXPECT_FALSE(hoist.soundAc->IsOn()) << "the finger rests";
    turn(1, 200);
    EXPECT_NEAR(hoist.basket->GetLocalPosition().y, Karrow1RopeHandler::kHighest, 0.001f);
    turn(-1, 200);
    EXPECT_NEAR(hoist.basket->GetLocalPosition().y, Karrow1RopeHandler::kLowest, 0.001f);
}
