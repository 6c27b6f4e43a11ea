#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "framework/sound/SoundManager.h"
#include "rules/RulesParts.h"
#include "rules/draggable/DraggableAction.h"
#include "rules/draggable/DraggableActionAudioControl.h"
#include "rules/draggable/DraggableActionParticleSystemControl.h"
#include "rules/draggable/DraggableActionSpriteTint.h"
#include "rules/draggable/DraggableActionTransform.h"
#include "rules/draggable/DraggableActionTransformCurves.h"
#include "rules/draggable/DraggableActionTransformPosition.h"
#include "rules/draggable/DraggableActionTransformRotation.h"
#include "rules/draggable/DraggableActionTransformScale.h"
#include "touch/TouchFixture.h"

namespace Framework::Actions {

class DraggableActionsTest : public TouchFixture {
protected:
    using Trigger = DraggableActionBase::TriggerType;

    DraggableActionsTest() { AddManager<SoundManager>(); }

    /// An action on the thing that writes down what it does.
    DraggableAction& Make(Trigger trigger) {
        auto& action = thing.GetGameObject().AddComponent<DraggableAction>();
        action.triggerType = trigger;
        action.Executed.listeners = {notes.Note("on")};
        action.Reverted.listeners = {notes.Note("off")};
        return action;
    }
    /// One that taps switch, with a part of the thing to itself.
    template <class Kind>
    Kind& MakeSwitch() {
        auto& action = thing.GetGameObject().AddComponent<Kind>();
        action.triggerType = Trigger::TapToggle;
        action.target = &GameObject::Create("part", &thing.GetTransform()).GetTransform();
        return action;
    }
    void Tap() {
        Down(PlaceOf(thing) + Vector2(0, 0.5f));
        Lift(PlaceOf(thing) + Vector2(0, 0.5f));
        world.Run(0.5f);
    }

    SocketTag& shelf = DataAsset::Make<SocketTag>("SHELF");
    Draggable& thing = SpawnThing("toy", {0, 1}, nullptr, &shelf);
    Notes& notes = world.Spawn<Notes>();
};

TEST_F(DraggableActionsTest, AnswerFingers) {
    auto& simple = Make(Trigger::SimpleTap);
    for (int i = 0; i < 3; ++i) {
        Tap();
        EXPECT_FALSE(simple.isOn);
    }
    EXPECT_EQ(notes.Take(), "on on on ");
    simple.SetEnabled(false);
    Tap();
    EXPECT_EQ(notes.Take(), "");

    auto& toggle = Make(Trigger::TapToggle);
    Tap();
    EXPECT_TRUE(toggle.isOn);
    Tap();
    Tap();
    EXPECT_EQ(notes.Take(), "on off on ");
    toggle.SetEnabled(false);

    Make(Trigger::PointerDownUp);
    Carry(thing, {2, 2});
    EXPECT_EQ(notes.Take(), "on ");
    Lift({2, 2});
    EXPECT_EQ(notes.Take(), "off ");
}

TEST_F(DraggableActionsTest, AnswerZonesWhereTheConditionsHold) {
    auto& action = Make(Trigger::ZoneEnterExit);
    action.rawConditions = RawConditions::Block(std::vector<std::string>{"target name is sink", "source name is toy"});
    action.SendDynamicTarget.Add({&notes, "AddObject", {Value(&notes)}});
    action.SendDynamicTarget.listeners[0].SetRemap(0, 0);
    SpawnZone("bin", {-4, 3}, {2, 2});
    Zone& sink = SpawnZone("sink", {4, 3}, {2, 2});
    Carry(thing, {-4, 2.5f});
    EXPECT_EQ(notes.Take(), "");
    Move({0, 5});
    Move({4, 3});
    world.StepFrames(3);
    EXPECT_EQ(notes.Take(), "sink on ");
    EXPECT_TRUE(action.isActivated);
    // It no longer holds when the thing leaves: the action stays on.
    sink.SetName("tub");
    Move({0, 5});
    world.StepFrames(3);
    EXPECT_EQ(notes.Take(), "");
    EXPECT_TRUE(action.isOn);
    EXPECT_FALSE(action.isActivated);
}

TEST_F(DraggableActionsTest, WorkOnThePicturesOfTheirThing) {
    auto& lid = thing.GetGameObject().AddComponent<DraggableActionTransformRotation>();
    lid.triggerType = Trigger::TapToggle;
    Tap();
    EXPECT_EQ(lid.GetTarget(), thing.GetTransform().GetChild(0));
    EXPECT_NEAR(lid.GetTarget()->GetLocalEulerAngles().z, 270, 0.01f);
    auto& below = thing.GetTransform().GetChild(0)->GetGameObject().AddComponent<DraggableAction>();
    EXPECT_EQ(below.GetTarget(), &below.GetTransform());
}

TEST_F(DraggableActionsTest, ChangeAThingInEveryWay) {
    auto& tint = MakeSwitch<DraggableActionSpriteTint>();
    auto& picture = tint.target->GetGameObject().AddComponent<SpriteRenderer>();
    tint.SetExecuteColor(Color::black);
    auto& position = MakeSwitch<DraggableActionTransformPosition>();
    position.SetExecuteValue({2, 0});
    auto& scale = MakeSwitch<DraggableActionTransformScale>();
    scale.SetExecuteValue(2.f);
    auto& all = MakeSwitch<DraggableActionTransform>();
    all.m_transform.doRotation = true;
    all.SetExecuteRotationValue(90);
    auto& curves = MakeSwitch<DraggableActionTransformCurves>();
    curves.curves.modules.emplace_back().type =
        ActionModules::ActionModuleTransformCurves::AnimationType::LocalPosition;
    curves.curves.modules[0].value = {3, 0};
    auto& smoke = MakeSwitch<DraggableActionParticleSystemControl>();
    auto& particles = smoke.target->GetGameObject().AddComponent<ParticleSystem>();
    auto& squeak = MakeSwitch<DraggableActionAudioControl>();
    squeak.control.loop = true;
    squeak.SetAudioClip(&AudioClip::Create("squeak", 1, 1000, std::vector<float>(1000)));
    for (const bool isOn : {true, false}) {
        Tap();
        EXPECT_EQ(picture.GetColor(), isOn ? Color::black : Color::white);
        EXPECT_EQ(position.target->GetLocalPosition().x, isOn ? 2 : 0);
        EXPECT_EQ(scale.target->GetLocalScale().x, isOn ? 2 : 1);
        EXPECT_NEAR(all.target->GetLocalRotation().z, isOn ? -std::sqrt(0.5f) : 0, 1e-3f);
        EXPECT_EQ(curves.target->GetLocalPosition().x, isOn ? 3 : 0);
        EXPECT_EQ(particles.IsEmitting(), isOn);
        EXPECT_EQ(squeak.control.GetAudioController()->IsPlaying(), isOn);
    }
}

TEST_F(DraggableActionsTest, AnswerSocketsOfTheirKind) {
    auto& action = Make(Trigger::SocketReceiveRemove);
    action.triggeringSocketTags = {&shelf};
    for (const char* name : {"TABLE", "SHELF"}) {
        Zone& zone = SpawnZone(name, {4, 3}, {2, 2});
        auto& socket = zone.GetGameObject().AddComponent<Socket>();
        socket.zone = &zone;
        socket.tags = {&DataAsset::Make<SocketTag>(name)};
        auto* handler = thing.GetComponent<DraggableSocketHandler>();
        handler->onReceivedBySocket(&socket);
        EXPECT_EQ(notes.Take(), std::string(name) == "SHELF" ? "on " : "");
        handler->onRemovedFromSocket(&socket);
        EXPECT_EQ(notes.Take(), std::string(name) == "SHELF" ? "off " : "");
    }
}

}  // namespace Framework::Actions
