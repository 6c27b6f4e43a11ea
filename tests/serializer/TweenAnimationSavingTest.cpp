#include "SaveFixture.h"
#include "engine/tween/TweenAnimation.h"

class TweenAnimationSavingTest : public SaveFixture {};

TEST_F(TweenAnimationSavingTest, ASwingThatWasSavedInTheMiddleStillSwingsAsFar) {
    auto& swing = world.Spawn<TweenAnimation>("swing");
    swing.GetTransform().SetLocalAngle(10);
    swing.movements = {{.kind = TweenAnimation::Kind::Rotation,
                        .end = {0, 0, -10},
                        .seconds = 1,
                        .ease = Ease::Linear,
                        .loops = -1,
                        .loopMode = LoopMode::BackAndForth}};
    GameObject* object = &swing.GetGameObject();
    for (int visit = 0; visit < 3; ++visit) {
        world.Run(0.6f);
        const auto bytes = Save({object});
        Leave({object});
        object = Load(bytes)[0];
    }
    float farthest = 0;
    for (int frame = 0; frame < 70; ++frame) {
        world.StepFrames();
        farthest = std::max(farthest, (object->GetTransform().GetLocalRotation() * Vector3(1, 0, 0)).y);
    }
    EXPECT_NEAR(farthest, std::sin(10 * 3.14159f / 180), 0.01f);
}
