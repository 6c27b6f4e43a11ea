#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "rules/RulesParts.h"
#include "rules/modules/ActionBasicProperty.h"
#include "rules/modules/ActionModule.h"
#include "rules/modules/ActionModuleGameObjectSwap.h"
#include "rules/modules/ActionModuleParticleSystemControl.h"
#include "rules/modules/ActionModulePunch.h"
#include "rules/modules/ActionModuleSpriteTint.h"
#include "rules/modules/ActionModuleTransform.h"
#include "rules/modules/ActionModuleTransformCurves.h"

namespace Framework::Actions {

struct ActionModulesTest : testing::Test {
    /// Writes down each event of the module, the code's with a small letter.
    void Listen(ActionModule& module) {
        module.OnExecuteStart.Add(&notes, [this] { notes.Add("start"); });
        module.OnExecuteEnd.Add(&notes, [this] { notes.Add("end"); });
        module.OnRevertStart.Add(&notes, [this] { notes.Add("back"); });
        module.OnRevertEnd.Add(&notes, [this] { notes.Add("home"); });
        module.OnHalted.Add(&notes, [this] { notes.Add("halt"); });
        module.ExecuteStarted.listeners = {notes.Note("Start")};
        module.ExecuteEnded.listeners = {notes.Note("End")};
        module.RevertStarted.listeners = {notes.Note("Back")};
        module.RevertEnded.listeners = {notes.Note("Home")};
        module.Halted.listeners = {notes.Note("Halt")};
    }
    float X() const { return target.GetLocalPosition().x; }
    float Angle() const { return target.GetLocalEulerAngles().z; }

    TestWorld world;
    Notes& notes = world.Spawn<Notes>("notes");
    Transform& target = world.Spawn("target").GetTransform();
};

TEST_F(ActionModulesTest, TimesAreCutFromTheirBeginning) {
    ActionBasicProperty times(1, 1, 1);
    times.CutExecuteDuration(1.5f);
    EXPECT_FLOAT_EQ(times.inDelay, 0);
    EXPECT_FLOAT_EQ(times.duration, 0.5f);
    EXPECT_FLOAT_EQ(times.outDelay, 1);
    times.CutRevertDuration(10);
    EXPECT_FLOAT_EQ(times.GetTotalDuration(), 0);
    EXPECT_FLOAT_EQ(ActionBasicProperty(1, 0.5f).outDelay, 0.5f);
}

TEST_F(ActionModulesTest, TellsEachRunOnce) {
    ActionModuleTransformPosition module;
    Listen(module);
    module.offset = {2, 0};
    module.Execute(&target, 0.5f, 0.5f);
    EXPECT_EQ(notes.Take(), "start Start ");
    world.Run(0.4f);
    EXPECT_FLOAT_EQ(X(), 0);
    EXPECT_GT(module.GetTweenProgress(), 0.2f);
    world.Run(0.8f);
    EXPECT_FLOAT_EQ(X(), 2);
    EXPECT_EQ(notes.Take(), "end End ");
    EXPECT_EQ(module.GetTweenProgress(), -1);

    // One whole run in silence.
    module.noEventsNextRound = true;
    module.Revert(nullptr, 0);
    world.StepFrames(3);
    EXPECT_FLOAT_EQ(X(), 0);
    EXPECT_EQ(notes.Take(), "");
    module.Revert(&target, 0);
    module.Halt(true);
    EXPECT_EQ(notes.Take(), "back Back home Home halt Halt ");

    module.Execute(nullptr, 1);
    EXPECT_TRUE(
        world.TakeLog("Framework.ActionModules.ActionModuleTransformPosition null target parameter received at "
                      "Execute."));
    EXPECT_EQ(notes.Take(), "");
}

TEST_F(ActionModulesTest, MovesByItsKind) {
    const auto run = [&](ActionModuleTransformPosition& module, bool forward) {
        if (forward)
            module.Execute(&target, 0);
        else
            module.Revert(&target, 0);
        world.StepFrames(3);
        return X();
    };
    ActionModuleTransformPosition further;
    further.animationType = AnimateType::AccumulativeOffset;
    further.offset = further.difference = {1, 0};
    EXPECT_FLOAT_EQ(run(further, true), 1);
    EXPECT_FLOAT_EQ(run(further, true), 2);
    EXPECT_FLOAT_EQ(run(further, false), 0);
    EXPECT_FLOAT_EQ(run(further, true), 2);

    ActionModuleTransformPosition by;
    by.animationType = AnimateType::ChangeBy;
    by.offset = {1, 0};
    EXPECT_FLOAT_EQ(run(by, true), 3);
    EXPECT_FLOAT_EQ(run(by, false), 2);
}

TEST_F(ActionModulesTest, TurnsClockwiseAndResizes) {
    ActionModuleTransformRotation turn;
    turn.Execute(&target, 0);
    world.StepFrames(3);
    EXPECT_NEAR(Angle(), 270, 0.01f);
    turn.Revert(&target, 0);
    world.StepFrames(3);
    EXPECT_NEAR(Angle(), 0, 0.01f);

    ActionModuleTransformScale size;
    size.scaleType = ScaleType::FreeScale;
    size.scale = {2, 3, 5};
    size.Execute(&target, 0);
    world.StepFrames(3);
    EXPECT_EQ(target.GetLocalScale(), Vector3(2, 3, 1));
    EXPECT_EQ(size.scale, Vector3(2, 3, 1));
    size.scaleType = ScaleType::DynamicSize;
    size.Execute(&target, 0);
    EXPECT_TRUE(world.TakeLog("ActionModuleTransformScale scale DynamicSize not implemented!"));
}

TEST_F(ActionModulesTest, AContainerSpeaksForItsParts) {
    ActionModuleTransform all;
    Listen(all);
    all.doPosition = all.doScale = true;
    all.position.offset = {1, 0};
    all.scale.scale = {2, 2, 1};
    all.Execute(&target, 0.1f);
    EXPECT_EQ(notes.Take(), "start Start ");
    world.Run(0.4f);
    EXPECT_EQ(notes.Take(), "end End ");
    EXPECT_FLOAT_EQ(X(), 1);
    EXPECT_FLOAT_EQ(target.GetLocalScale().x, 2);

    all.doPosition = all.doScale = false;
    all.Execute(&target, 0.1f);
    EXPECT_TRUE(world.TakeLog("No transform action selected on target!"));
}

TEST_F(ActionModulesTest, FollowsItsCurves) {
    ActionModuleTransformCurves curves;
    Listen(curves);
    using Type = ActionModuleTransformCurves::AnimationType;
    curves.modules.resize(2);
    curves.modules[0].value = {2, 1};
    curves.modules[1].type = Type::UniformScale;
    curves.modules[1].value = {2, 0};
    curves.Execute(&target, 1);
    world.Run(0.5f);
    EXPECT_NEAR(X(), 1, 0.1f);
    world.Run(0.7f);
    EXPECT_EQ(notes.Take(), "start Start end End ");
    EXPECT_EQ(Vector2(target.GetPosition()), Vector2(2, 1));
    EXPECT_FLOAT_EQ(target.GetLocalScale().x, 2);
    // A way back is over at once when its room is saved.
    curves.Revert(&target, 1);
    world.Run(0.5f);
    curves.FinishRevert();
    EXPECT_EQ(notes.Take(), "back Back home Home ");
    EXPECT_EQ(Vector2(target.GetPosition()), Vector2());
    EXPECT_FLOAT_EQ(target.GetLocalScale().x, 1);
    // Without its first channel a run has no end.
    curves.modules[0].enabled = false;
    curves.Revert(&target, 0.1f);
    world.Run(0.5f);
    EXPECT_EQ(notes.Take(), "back Back ");
    EXPECT_FLOAT_EQ(target.GetLocalScale().x, 1);
}

TEST_F(ActionModulesTest, TintsThereAndBackWithoutEnd) {
    for (int i = 0; i < 3; ++i)
        world.Spawn("part", {}, &target).AddComponent<SpriteRenderer>().SetColor({0.5f, 0.5f, 0.5f, 0.5f});
    auto& first = *target.GetComponentInChildren<SpriteRenderer>();
    ActionModuleSpriteTint tint;
    Listen(tint);
    tint.recursive = true;
    tint.executeValue = {1, 0, 0, 0};
    tint.mode = ActionModuleSpriteTint::Mode::AlphaOnly;
    tint.Execute(&target, 0.2f);
    world.Run(0.3f);
    EXPECT_EQ(first.GetColor(), Color(0.5f, 0.5f, 0.5f, 0));
    EXPECT_EQ(notes.Take(), "start Start end End ");

    tint.loopOptions = ActionModuleSpriteTint::LoopOptions::Yoyo;
    tint.Execute(&target, 0.2f);
    world.Run(2.1f);
    const std::string runs = notes.Take();
    EXPECT_NEAR(std::count(runs.begin(), runs.end(), ' '), 4 * 10, 8) << runs;
    tint.Halt(false);
    world.Run(1);
    EXPECT_EQ(notes.Take(), "halt Halt ");
}

TEST_F(ActionModulesTest, ParticlesEndBeforeTheyBegin) {
    auto& steam = target.GetGameObject().AddComponent<ParticleSystem>();
    steam.StopAndClear();
    ActionModuleParticleSystemControl control;
    Listen(control);
    ActionBasicProperty times(0.5f, 1);
    control.Execute(&target, times);
    world.Run(0.7f);
    EXPECT_EQ(notes.Take(), "start Start end End ");
    EXPECT_FALSE(steam.IsEmitting());
    world.Run(0.5f);
    EXPECT_TRUE(steam.IsEmitting());
    // The first delay no longer counts.
    control.Revert(&target, times);
    control.Execute(&target, 0);
    control.Revert(&target, 0);
    world.Run(1.5f);
    EXPECT_FALSE(steam.IsEmitting());
}

TEST_F(ActionModulesTest, PunchesComeToRest) {
    ActionModulePunch punch;
    Listen(punch);
    punch.Execute(&target, 0.3f);
    world.Run(0.5f);
    EXPECT_FLOAT_EQ(X(), 0);
    punch.origin = {2, 0, 0};
    punch.revertSpeed = 4;
    punch.Revert(&target, 0);
    world.Run(0.4f);
    EXPECT_GT(X(), 1);
    world.Run(0.3f);
    EXPECT_EQ(notes.Take(), "start Start end End back Back home Home ");
    punch.revertSpeed = 0;
    punch.Revert(&target, 0);
    EXPECT_TRUE(world.TakeLog("ActionModulePunch revert speed can not be 0! Please set an appropiate value."));
    punch.loop = true;
    punch.Execute(&target, 0.1f);
    world.Run(1);
    punch.Halt();
    EXPECT_EQ(notes.Take(), "back Back start Start halt Halt ");
}

TEST_F(ActionModulesTest, SwapsWhatIsSeen) {
    GameObject& whole = world.Spawn("whole");
    GameObject& broken = world.Spawn("broken");
    broken.SetActive(false);
    ActionModuleGameObjectSwap swap;
    swap.Execute();
    EXPECT_TRUE(world.TakeLog("ActionModuleGameObjectSwap target or swap GO are null."));
    swap.targetGameObject = &whole;
    swap.swapTargetGameObject = &broken;
    for (int i = 0; i < 2; ++i) {
        swap.Toggle();
        EXPECT_EQ(whole.IsActiveSelf(), i == 1);
        EXPECT_EQ(broken.IsActiveSelf(), i == 0);
    }
}

}  // namespace Framework::Actions
