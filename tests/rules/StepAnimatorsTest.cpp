#include "rules/RulesParts.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "rules/animators/ActionSpriteAnimator.h"

namespace Framework::Actions {

struct StepAnimatorsTest : testing::Test {
    using End = ActionBaseAnimator::AnimCompleteActions;

    /// An animator with so many objects that writes down what happens and where it stood.
    ActionGameObjectAnimator& Make(int count, End end = End::Stop) {
        GameObject& object = GameObject::Create("animator");
        object.SetActive(false);
        auto& animator = object.AddComponent<ActionGameObjectAnimator>();
        for (int i = 0; i < count; ++i) animator.gameObjects.push_back(&world.Spawn(std::to_string(i)));
        animator.endBehaviour = end;
        animator.changeInterval = 0.5f;
        object.SetActive(true);
        world.StepFrames();
        const auto note = [&](ActionBaseAnimator::Delegate& event, const char* name) {
            event.Add(&notes,
                      [this, name](ActionBaseAnimator*, int index, int) { notes.Add(name + std::to_string(index)); });
        };
        note(animator.OnAnimationStart, "Start");
        note(animator.OnAnimationEnd, "End");
        note(animator.OnAnimationPause, "Pause");
        note(animator.OnAnimationChange, "");
        note(animator.OnAnimationExecute, "Execute");
        note(animator.OnAnimationExecuteEnd, "ExecuteEnd");
        note(animator.OnAnimationRevert, "Revert");
        note(animator.OnAnimationRevertEnd, "RevertEnd");
        return animator;
    }
    std::string After(float seconds) {
        world.Run(seconds);
        return notes.Take();
    }
    static std::string Seen(const ActionGameObjectAnimator& animator) {
        std::string seen;
        for (const Ref<GameObject>& object : animator.gameObjects)
            if (object->IsActiveSelf()) seen += object->GetName();
        return seen;
    }

    TestWorld world;
    Notes& notes = world.Spawn<Notes>();
};

TEST_F(StepAnimatorsTest, RunsForwardAndBack) {
    auto& animator = Make(3);
    EXPECT_EQ(Seen(animator), "0");
    animator.Execute();
    EXPECT_EQ(After(0.4f), "Execute0 Start0 ");
    EXPECT_EQ(After(0.2f), "1 ");
    EXPECT_EQ(After(0.5f), "2 ExecuteEnd3 End3 ");
    EXPECT_EQ(Seen(animator), "2");
    EXPECT_TRUE(animator.IsOn());
    EXPECT_EQ(animator.direction, -1);
    animator.ExecuteRevert();
    EXPECT_EQ(After(0.1f), "Revert3 Start3 2 ");
    EXPECT_EQ(After(1.2f), "1 0 RevertEnd-1 End-1 ");
    animator.ExecuteRevert();
    EXPECT_EQ(After(0.1f), "Execute-1 Start-1 0 ");
    animator.Toggle();
    EXPECT_EQ(After(2), "Pause0 ");
    animator.Resume();
    EXPECT_EQ(After(0.6f), "Start0 1 ");
    animator.ResetAnimation(true);
    EXPECT_EQ(After(2), "End0 0 ");
    // From its first state, and from its end once more: neither gets stuck.
    animator.Revert();
    EXPECT_EQ(After(0.4f), "Revert3 Start3 ");
    EXPECT_EQ(After(1.6f), "2 1 0 RevertEnd-1 End-1 ");
    animator.Revert();
    EXPECT_EQ(After(0.1f), "Revert-1 Start-1 RevertEnd-1 End-1 ");
}

TEST_F(StepAnimatorsTest, TurnsRoundOrBeginsAnew) {
    auto& loop = Make(2, End::Loop);
    loop.Execute();
    EXPECT_EQ(After(0.6f), "Execute0 Start0 1 ExecuteEnd2 Execute-1 Start-1 End-1 ");
    EXPECT_EQ(After(0.5f), "0 ");
    loop.Pause();
    notes.Take();

    auto& there = Make(2, End::PingPong);
    there.Execute();
    EXPECT_EQ(After(0.6f), "Execute0 Start0 1 ExecuteEnd2 Revert2 Start2 End2 ");
    EXPECT_EQ(After(0.5f), "1 ");
    EXPECT_EQ(After(0.5f), "0 RevertEnd-1 Execute0 Start0 End0 ");
}

TEST_F(StepAnimatorsTest, GoesStepByStep) {
    auto& animator = Make(3, End::Loop);
    animator.stepByStep = true;
    animator.Execute();
    EXPECT_EQ(After(1), "Execute0 Start0 1 ExecuteEnd1 ");
    animator.Execute();
    EXPECT_EQ(After(1), "Execute1 Start1 2 ExecuteEnd2 End2 ");
    animator.Execute();
    EXPECT_EQ(After(1), "Execute2 Start2 0 End0 ");
}

TEST_F(StepAnimatorsTest, NeverHangsAndNeverGetsStuck) {
    for (End end : {End::Stop, End::Loop, End::PingPong})
        for (int count : {0, 1})
            for (bool rewinds : {false, true}) {
                auto& animator = Make(count, end);
                animator.rewindOnStart = rewinds;
                animator.Execute();
                world.Run(1);
                animator.Revert();
                world.Run(1);
                animator.GetGameObject().SetActive(false);
            }
    notes.Take();
    auto& dice = Make(4);
    dice.random = true;
    dice.Execute();
    const std::string steps = After(5.1f);
    EXPECT_NEAR(std::count(steps.begin(), steps.end(), ' '), 12, 1) << steps;
    dice.Pause();

    // Switched off in the middle of a run, it takes commands again later.
    auto& animator = Make(3);
    animator.Execute();
    world.Run(0.6f);
    animator.GetGameObject().SetActive(false);
    world.Run(1);
    animator.GetGameObject().SetActive(true);
    notes.Take();
    animator.Execute();
    EXPECT_EQ(After(0.6f), "Execute1 Start1 2 ExecuteEnd3 End3 ");
    animator.SetEnabled(false);
    animator.Execute();
    EXPECT_EQ(After(1), "");
}

TEST_F(StepAnimatorsTest, ShowsNeighboursToo) {
    auto& animator = Make(5);
    animator.additionalObjects = 2;
    animator.Display(4, 0);
    EXPECT_EQ(Seen(animator), "4");
    animator.additionalLoop = true;
    animator.Display(4, 0);
    EXPECT_EQ(Seen(animator), "014");
    animator.additionalObjects = -1;
    animator.Display(0, 0);
    EXPECT_EQ(Seen(animator), "04");
    animator.Display(7, 0);
    EXPECT_TRUE(world.TakeLog("Incorrect Sprite index given to Display for ActionGameObjectAnimator on animator"));
}

TEST_F(StepAnimatorsTest, ChangesPictures) {
    auto& animator = world.Spawn<ActionSpriteAnimator>("light");
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("make sure Target has a SpriteRenderer component on <b>light</b>"));
    auto& renderer = animator.GetGameObject().AddComponent<SpriteRenderer>();
    Sprite& green = *Object::Create<Sprite>();
    animator.PushItem(&notes);
    animator.PushItem(&green);
    EXPECT_EQ(animator.GetAnimationStatesCount(), 1);
    animator.Display(0, 0);
    EXPECT_EQ(renderer.GetSprite(), &green);
    EXPECT_EQ(animator.PopItem(), &green);
    EXPECT_EQ(animator.PopItem(), nullptr);
}

}  // namespace Framework::Actions
