#include "rules/RulesParts.h"
#include "rules/draggable/DraggableAction.h"
#include "rules/draggable/DraggableActionTransformRotation.h"
#include "touch/TouchFixture.h"

namespace Framework::Actions {

class DraggableActionsTest : public TouchFixture {
protected:
    using Trigger = DraggableActionBase::TriggerType;

    /// An action on the thing that writes down what it does.
    DraggableAction& Make(Trigger trigger) {
        auto& action = thing.GetGameObject().AddComponent<DraggableAction>();
        action.triggerType = trigger;
        action.Executed.listeners = {notes.Note("on")};
        action.Reverted.listeners = {notes.Note("off")};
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
