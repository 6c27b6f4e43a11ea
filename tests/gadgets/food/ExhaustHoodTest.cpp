#include "gadgets/food/ExhaustHood.h"

#include "engine/core/GameObject.h"
#include "engine/particles/ParticleSystem.h"
#include "gadgets/food/KitchenFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class ExhaustHoodTest : public KitchenFixture {};

TEST_F(ExhaustHoodTest, GetsFasterWithEachTapAndThenEnds) {
    auto& hood = Spawn<ExhaustHood>("exhaust-hood", {0, 4});
    const auto& air = PartOf<ParticleSystem>(hood, "suction");
    for (int round = 0; round < 2; ++round)
        for (int lights : {1, 2, 3, 0}) {
            hood.GetComponent<Clickable>()->SimulateTap();
            world.StepFrames();
            EXPECT_EQ(std::count_if(hood.powerIndicators.begin(), hood.powerIndicators.end(),
                                    [](const Ref<GameObject>& light) { return light->IsActiveSelf(); }),
                      lights);
            EXPECT_EQ(air.IsEmitting(), lights > 0);
            EXPECT_EQ(hood.onButton->IsActiveSelf(), lights > 0);
            EXPECT_NEAR(air.startLifetime.max, hood.defaultLifeTime + 0.2f * std::max(lights - 1, 0), 0.001f);
            const auto* fan = hood.fanLoop->control.GetAudioController();
            ASSERT_TRUE(fan);
            EXPECT_EQ(fan->IsPlaying(), lights > 0);
            EXPECT_NEAR(fan->GetVolume(), 0.5f + 0.25f * std::max(lights - 1, 0), 0.001f);
        }
}
