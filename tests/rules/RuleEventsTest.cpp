#include "engine/physics/BoxCollider2D.h"
#include "rules/ActionBase.h"
#include "rules/RulesParts.h"
#include "rules/events/DynamicGetComponent.h"
#include "rules/events/DynamicGetObject.h"
#include "rules/events/EventDelayer.h"
#include "rules/events/EventSequencer.h"
#include "rules/events/LifecycleEvents.h"
#include "rules/events/SocketActionTransmiter.h"
#include "rules/events/TriggerEvents.h"
#include "rules/events/ZoneActionTransmiter.h"
#include "rules/holders/DataHolderTransform.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Actions {

struct RuleEventsTest : testing::Test {
    FrameworkEventListener NoteObject() {
        FrameworkEventListener listener(&notes, "AddThing", {Value(&notes)});
        listener.SetRemap(0, 0);
        return listener;
    }
    /// Two modules: only the second one takes cups, and says so when they come. The first says when they leave.
    void Furnish(TriggerEvents& events) {
        events.modules.resize(2);
        events.modules[0].conditions = RawConditions::Block(std::vector<std::string>{"target name is plate"});
        events.modules[0].exitEvents.Add(notes.Note("bye"));
        events.modules[1].conditions = RawConditions::Block(std::vector<std::string>{"target name has cup"});
        events.modules[1].enterEvents.Add(NoteObject());
        events.modules[1].exitEvents.Add(notes.Note("gone"));
    }
    GameObject& SpawnBox(const std::string& name, Vector2 place, bool isTrigger) {
        GameObject& object = world.Spawn(name, place);
        object.AddComponent<BoxCollider2D>().SetTrigger(isTrigger);
        return object;
    }

    TestWorld world;
    Notes& notes = world.Spawn<Notes>("notes");
};

TEST_F(RuleEventsTest, NoticeWhatTouchesThem) {
    auto& events = SpawnBox("mat", {0, 0}, true).AddComponent<TriggerEvents>();
    Furnish(events);
    GameObject& cup = SpawnBox("cup", {5, 0}, false);
    cup.AddComponent<Rigidbody2D>().SetBodyType(BodyType::Kinematic);
    world.Run(0.2f);
    cup.GetTransform().SetPosition({0, 0, 0});
    world.Run(0.2f);
    EXPECT_EQ(notes.Take(), "cup ");
    cup.GetTransform().SetPosition({5, 0, 0});
    world.Run(0.2f);
    EXPECT_EQ(notes.Take(), "gone ");
    events.ToggleModule(1);
    cup.GetTransform().SetPosition({0, 0, 0});
    world.Run(0.2f);
    EXPECT_EQ(notes.Take(), "");
}

TEST_F(RuleEventsTest, LookAroundThem) {
    GameObject& object = world.Spawn("eye");
    object.SetActive(false);
    auto& events = object.AddComponent<TriggerEvents>();
    events.triggerType = TriggerEvents::TriggerType::Raycast2D;
    events.raycastMask = LayerMask::Usual();
    Furnish(events);
    object.SetActive(true);
    GameObject& one = SpawnBox("cup 1", {0.5f, 0}, false);
    GameObject& two = SpawnBox("cup 2", {-0.5f, 0}, false);
    world.Run(0.3f);
    const std::string entered = notes.Take();
    EXPECT_TRUE(entered == "cup 1 cup 2 " || entered == "cup 2 cup 1 ") << entered;
    // Both leave at once. The first module tells, whoever has let them in.
    one.GetTransform().SetPosition({5, 0, 0});
    two.GetTransform().SetPosition({5, 0, 0});
    world.Run(0.3f);
    EXPECT_EQ(notes.Take(), "bye bye ");
    one.GetTransform().SetPosition({0, 0, 0});
    world.Run(0.3f);
    events.Clear();
    world.Run(0.3f);
    EXPECT_EQ(notes.Take(), "cup 1 cup 1 ");
    // Cleared by what it tells.
    events.modules[1].enterEvents.Add({&events, "Clear"});
    events.Clear();
    world.Run(0.5f);
    EXPECT_EQ(notes.Take(), "cup 1 ");
}

TEST_F(RuleEventsTest, CallsFindTheirTargets) {
    auto& getter = world.Spawn<DynamicGetComponent>("getter", {}, &notes.GetTransform());
    getter.serializableType = &TypeOf<Notes>();
    world.StepFrames();
    EXPECT_EQ(getter.GetObject(), nullptr);
    getter.getComponentIn = DynamicGetComponent::GetComponentInType::Parent;
    EXPECT_EQ(getter.GetObject(), &notes);
    getter.getComponentIn = DynamicGetComponent::GetComponentInType::Self;
    getter.hierarchyExplorers.emplace_back();
    EXPECT_EQ(getter.GetObject(), &notes);
    getter.hierarchyExplorers.emplace_back();
    EXPECT_EQ(getter.GetObject(), nullptr);
    EXPECT_EQ(getter.GetCurrentTarget(), nullptr);

    auto& asker = world.Spawn<DynamicGetObject>();
    EXPECT_EQ(asker.GetObject(), nullptr);
    auto& places = world.Spawn<DataHolderTransform>();
    places.values = {&notes.GetTransform()};
    asker.objectProvider = {&places, "GetValue", {Value(0)}};
    EXPECT_EQ(asker.GetObject(), &notes.GetTransform());
}

TEST_F(RuleEventsTest, PointTheFirstActionAtTheItem) {
    auto& socket = Sockets::Awake(Sockets::MakeSocket<>());
    auto& transmiter = socket.GetGameObject().AddComponent<SocketActionTransmiter>();
    auto& first = world.Spawn<ActionBase>("first");
    auto& second = world.Spawn<ActionBase>("second");
    world.StepFrames();
    auto& cup = Sockets::MakeThing("cup");
    transmiter.OnSocketReceived.listeners = {notes.Note("came")};
    socket.onReceivedHandlerBase(&socket, &cup);
    EXPECT_EQ(notes.Take(), "");  // no action, no word
    transmiter.OnSocketReceived.listeners.push_back({&first, "Execute"});
    transmiter.OnSocketReceived.listeners.push_back({&second, "Execute"});
    socket.onReceivedHandlerBase(&socket, &cup);
    EXPECT_EQ(notes.Take(), "came ");
    EXPECT_EQ(first.target, &cup.GetTransform());
    EXPECT_EQ(second.target, &second.GetTransform());
    EXPECT_TRUE(second.IsOn());
    transmiter.tags = {Sockets::Kind("PLATE")};
    socket.onReceivedHandlerBase(&socket, &cup);
    EXPECT_EQ(notes.Take(), "");
    world.Spawn<ZoneActionTransmiter>("lost");
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("ZoneActionTransmiter required zone missing from lost"));
}

TEST_F(RuleEventsTest, TellOfTheirObjectsLife) {
    GameObject& object = GameObject::Create("lamp");
    object.SetActive(false);
    auto& life = object.AddComponent<LifecycleEvents>();
    life.onEnable.listeners = {notes.Note("here")};
    life.onDisable.listeners = {notes.Note("away")};
    life.onDestroy.listeners = {notes.Note("gone")};
    object.SetActive(true);
    EXPECT_EQ(notes.Take(), "");
    world.StepFrames(2);
    EXPECT_EQ(notes.Take(), "here ");
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(notes.Take(), "away here ");
    Object::DestroyNow(&object);
    EXPECT_EQ(notes.Take(), "away gone ");
}

TEST_F(RuleEventsTest, WaitAWhile) {
    auto& delayer = world.Spawn<EventDelayer>();
    auto& module = delayer.modules.emplace_back(&world.Spawn("copy").GetTransform());
    module.minimumDelay = 1;
    module.events.listeners = {notes.Note("ring")};
    delayer.StartDelay(0);
    delayer.StartDelay(7);
    world.Run(0.7f);
    delayer.StartDelay(0);
    delayer.SetEnabled(false);
    delayer.SetEnabled(true);
    world.Run(0.7f);
    EXPECT_EQ(notes.Take(), "");
    world.Run(0.6f);
    EXPECT_EQ(notes.Take(), "ring ");
    EXPECT_EQ(world.scenes.FindObject("copy"), nullptr);
    delayer.StartDelayExtra(0, 2, 2);
    delayer.StopDelay(0);
    world.Run(3);
    EXPECT_EQ(notes.Take(), "");
}

TEST_F(RuleEventsTest, PlayStepByStep) {
    auto& play = world.Spawn<EventSequencer>();
    play.modules.resize(3);
    for (int i = 0; i < 3; ++i) play.modules[i].events.listeners = {notes.Note(std::to_string(i))};
    play.Play(false);
    EXPECT_EQ(notes.Take(), "0 ");
    world.StepFrames();
    EXPECT_EQ(notes.Take(), "1 ");
    world.StepFrames(5);
    EXPECT_EQ(notes.Take(), "2 ");
    EXPECT_EQ(play.current, 2);
    EXPECT_FALSE(play.isPlaying);

    play.modules[1].startDelay = 1;
    play.Play(true);
    world.Run(0.5f);
    play.Stop(false);
    world.Run(1);
    EXPECT_EQ(notes.Take(), "0 ");
    play.Play(false);
    play.Play(false);  // begins the same step anew
    world.Run(1.2f);
    EXPECT_EQ(notes.Take(), "1 2 ");

    // The last step that was played says what comes behind it, not the one that its event has chosen.
    play.modules[1].endBehaviour = EventSequencer::Module::EndBehaviour::Stop;
    play.modules[1].startDelay = 0;
    play.modules[1].onEvents.Add(&play, [&] { play.GoTo(0); });
    play.RewindAndPlay();
    world.StepFrames(5);
    EXPECT_EQ(notes.Take(), "0 1 ");
    EXPECT_EQ(play.current, 1);
    EXPECT_FALSE(play.isPlaying);

    play.modules[1].endBehaviour = EventSequencer::Module::EndBehaviour::Next;

    // Steps that are all switched off never hold the game up.
    for (auto& module : play.modules) module.enabled = false;
    play.endBehaviour = EventSequencer::EndBehaviour::RewindAndPlay;
    play.Play(true);
    world.StepFrames(10);
    EXPECT_TRUE(play.isPlaying);
}

}  // namespace Framework::Actions
