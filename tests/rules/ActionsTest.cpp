#include "engine/graphics/SpriteRenderer.h"
#include "rules/RulesParts.h"
#include "rules/actions/ActionConditions.h"
#include "rules/actions/ActionGameObjectActivator.h"
#include "rules/actions/ActionMath.h"
#include "rules/actions/ActionParticleSystemControl.h"
#include "rules/actions/ActionPhysics2D.h"
#include "rules/actions/ActionReaction.h"
#include "rules/actions/ActionSpriteSwap.h"
#include "rules/actions/ActionSpriteTint.h"
#include "rules/actions/ActionTransform.h"
#include "rules/conditions/ConditionModule.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Actions {

struct ActionsTest : testing::Test {
    TestWorld world;
    Notes& notes = world.Spawn<Notes>("notes");
};

TEST_F(ActionsTest, AreSwitchedOnAndOff) {
    auto& move = world.Spawn<ActionTransform>("drawer");
    move.m_transform.doPosition = true;
    move.SetExecutePositionValue({1, 0});
    EXPECT_EQ(move.target, &move.GetTransform());
    move.ExecuteRevert();
    EXPECT_TRUE(move.IsOn());
    world.StepFrames(3);
    EXPECT_FLOAT_EQ(move.GetTransform().GetPosition().x, 1);
    move.ExecuteRevert();
    EXPECT_FALSE(move.IsOn());
    move.SetExecuteScaleValue(2.f);
    EXPECT_EQ(move.m_transform.scale.scale, Vector3(2, 2, 0));
    move.SetTarget(nullptr);
    move.SetEnabled(false);
    move.Execute();
    EXPECT_FALSE(move.IsOn());
}

TEST_F(ActionsTest, ParticlesThatComeOnceLeaveThemOff) {
    auto& object = world.Spawn("splash");
    auto& particles = object.AddComponent<ParticleSystem>();
    particles.loop = false;
    particles.duration = 0.5f;
    auto& splash = object.AddComponent<ActionParticleSystemControl>();
    splash.control.RevertStarted.listeners = {notes.Note("off")};
    world.StepFrames();
    EXPECT_EQ(notes.Take(), "");
    particles.Play();
    splash.Execute();
    EXPECT_FALSE(splash.IsOn());
    world.Run(0.8f);
    EXPECT_EQ(notes.Take(), "off ");
    particles.loop = true;
    splash.Execute();
    EXPECT_TRUE(splash.IsOn());
}

TEST_F(ActionsTest, ConditionsLeadToDifferentReactions) {
    auto& action = world.Spawn<ActionConditions>("plate");
    auto& tint = world.Spawn<ActionSpriteTint>("tint");
    const auto add = [&](const char* condition, const char* word, ActionConditions::ModuleType type) {
        auto& module = action.modules.emplace_back();
        module.block = RawConditions::Block(std::vector<std::string>{condition});
        module.executeEvents.Add(notes.Note(word));
        module.revertEvents.Add(notes.Note(word));
        module.type = type;
        module.component = &tint;
    };
    using Type = ActionConditions::ModuleType;
    add("target name is apple", "apple", Type::ExecuteAndRevert);
    add("target has_child is_not x", "small", Type::Execute);
    add("source name is plate", "plate", Type::Execute);
    Transform& apple = world.Spawn("apple").GetTransform();
    action.Execute(&apple);
    EXPECT_EQ(notes.Take(), "apple small ");
    EXPECT_EQ(tint.target, &apple);
    action.modules[2].sourceType = ActionConditions::SourceType::Self;
    action.Execute(&notes);
    EXPECT_EQ(notes.Take(), "small plate ");
    action.Revert(&apple);
    EXPECT_EQ(notes.Take(), "apple ");
    FrameworkEventListener(&action, "SetNullComponentTarget", {Value(&tint)}).Invoke();
    EXPECT_FALSE(tint.target);
    action.ModuleExclusiveActive(5);
    action.ModuleToggleActive(0, true);
    action.Revert();
    EXPECT_EQ(notes.Take(), "");
    action.ModuleSetActiveAll(false);
    action.modules[0].component = &notes;
    action.Revert();
    EXPECT_TRUE(world.TakeLog("Notes has no field with the name target on <b>plate</b>"));
}

TEST_F(ActionsTest, ChosenConditionsAskOnlyWhatIsSwitchedOn) {
    ConditionModule module;
    EXPECT_FALSE(module.Check(nullptr));
    EXPECT_TRUE(module.Check(&notes));
    module.checkTags = true;
    module.socketTags = {Sockets::Kind("SHELF")};
    EXPECT_FALSE(module.Check(&notes));
    EXPECT_TRUE(module.Check(&Sockets::Awake(Sockets::MakeSocket<>())));
    module.checkTags = false;
    module.character.emplace();
    EXPECT_FALSE(module.Check(&notes));
}

TEST_F(ActionsTest, SwitchWhatIsSeen) {
    auto& hide = world.Spawn<ActionGameObjectActivator>();
    hide.target = &notes.GetTransform();
    hide.ExecuteStart.Add(&notes, [&] { notes.Add("start"); });
    hide.OnExecuteStart.listeners = {notes.Note("Start")};
    hide.Execute();
    EXPECT_FALSE(notes.GetGameObject().IsActiveSelf());
    EXPECT_EQ(notes.Take(), "start Start ");
    hide.Toggle();
    EXPECT_TRUE(notes.GetGameObject().IsActiveSelf());
    EXPECT_TRUE(hide.IsOn());

    auto& object = world.Spawn("lamp");
    auto& renderer = object.AddComponent<SpriteRenderer>();
    auto& swap = object.AddComponent<ActionSpriteSwap>();
    swap.original = Object::Create<Sprite>();
    swap.swap = Object::Create<Sprite>();
    world.StepFrames();
    EXPECT_EQ(renderer.GetSprite(), swap.original);
    swap.Toggle();
    EXPECT_EQ(renderer.GetSprite(), swap.swap);
    swap.updateColliders = true;
    swap.Revert();
    EXPECT_TRUE(world.TakeLog("ActionSpriteSwap no draggable found to update colliders on: lamp"));
}

TEST_F(ActionsTest, Calculate) {
    auto& math = world.Spawn<ActionMath>();
    using Operation = ActionMath::MathOperation;
    using Rounding = ActionMath::ResultRounding;
    const struct {
        float a, b;
        Operation operation;
        Rounding rounding;
        float result;
    } cases[] = {
        {7, -3, Operation::Mod, Rounding::None, 1},      {-7, 3, Operation::Mod, Rounding::None, -1},
        {7, 2, Operation::Divide, Rounding::Floor, 3},   {7, 2, Operation::Divide, Rounding::Ceil, 4},
        {7, 2, Operation::Substract, Rounding::None, 5},
    };
    for (const auto& c : cases) {
        math.operation = c.operation;
        math.rounding = c.rounding;
        math.SetFirstValue(c.a);
        math.SetSecondValue(c.b);
        math.Execute();
        EXPECT_FLOAT_EQ(math.GetLastResult(), c.result);
    }
    math.operation = Operation::Mod;
    math.SetSecondValue(0);
    math.Execute();
    EXPECT_TRUE(world.TakeLog("Mod by zero, result will be zero!"));
    math.checkWhenGeneratingRandom = true;
    int sum = 0;
    for (int i = 0; i < 6; ++i) sum += math.GetRandom(1, 3);
    EXPECT_EQ(sum, 12);
}

TEST_F(ActionsTest, PushAndAnswer) {
    auto& push = world.Spawn<ActionPhysics2D>("ball");
    push.Execute();
    EXPECT_TRUE(world.TakeLog("No Rigidbody2D found on ball on on its children."));
    auto& body = push.GetGameObject().AddComponent<Rigidbody2D>();
    push.SetEnabled(true);
    auto& module = push.modules.emplace_back();
    module.type = ActionPhysics2D::Type::SetVelocity;
    module.value1 = module.value2 = {2, 0};
    module.randomXDirection = true;
    push.Execute();
    EXPECT_FLOAT_EQ(std::abs(body.GetVelocity().x), 2);
    push.Revert();
    EXPECT_TRUE(world.TakeLog("Revert doesn't do anything in ActionPhysics2D"));

    auto& finger = world.Spawn<ActionReaction>("finger");
    auto& doll = world.Spawn<ActionReaction>("doll");
    finger.senders.emplace_back().key = "Tick";
    finger.senders[0].events.Add({&notes, "AddObject", {Value(&notes)}});
    finger.senders[0].events.listeners[0].SetRemap(0, 0);
    doll.receivers.emplace_back().key = "tickle";
    doll.receivers[0].delay = 0.5f;
    doll.receivers[0].events.Add(notes.Note("giggle"));
    finger.SendReaction(&doll.GetTransform(), "Tick", true, 0);
    finger.SendReaction(&doll.GetTransform(), "tick", false, 0);
    world.Run(0.7f);
    EXPECT_EQ(notes.Take(), "giggle ");
    finger.SendReaction(&doll.GetGameObject(), "Tick", false, 0);
    EXPECT_EQ(notes.Take(), "doll ");
    world.Run(0.7f);
    EXPECT_EQ(notes.Take(), "giggle ");
}

}  // namespace Framework::Actions
