/*
 * Tests the helpers that change what a socket does with its things: handing them out, queueing,
 * filtering, hiding, destroying them, or passing events on. Most helpers are added while the
 * socket is still off and get their settings before Awake. Things then arrive through TryToReceive
 * or through pointer steps on their Draggable, and the world runs in between wherever a move, a
 * start or a delay has to pass. Tray adds a second level, a socket that is itself carried into
 * another.
 */
#include "engine/graphics/Camera.h"
#include "framework/input/InputManager.h"
#include "framework/managers/ManagerParts.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/sockets/SocketCustomDisplay.h"
#include "touch/sockets/SocketDestroyOnReceive.h"
#include "touch/sockets/SocketElementsHandler.h"
#include "touch/sockets/SocketEventTransmiter.h"
#include "touch/sockets/SocketLimiter.h"
#include "touch/sockets/SocketOnHoverParentDraggable.h"
#include "touch/sockets/SocketParts.h"
#include "touch/sockets/SocketQueueDisplay.h"

namespace Framework::Core::Sockets {
namespace {

/// Adds a helper to a socket that is still switched off.
template <class T>
T& AddHelper(Socket& socket) {
    return socket.GetGameObject().AddComponent<T>();
}

// Dispensers ------------------------------------------------------------------------------------------------------

class SocketCustomDisplayTest : public testing::Test {
protected:
    TestWorld world;
    InputManager& input = DataAsset::Make<InputManager>();
    // Members are built in the order they are declared, so the socket has to stand before the
    // button and the stack, which are added to it.
    Socket& socket = MakeSocket("stack");
    Clickable& button = AddHelper<Clickable>(socket);
    SocketCustomDisplay& stack = AddHelper<SocketCustomDisplay>(socket);
    int timesEmpty = 0, timesFull = 0;

    SocketCustomDisplayTest() {
        world.Spawn<Camera>("camera").GetGameObject().SetTag("MainCamera");
        GameObject& runner = world.Spawn("runner");
        runner.SetActive(false);
        runner.AddComponent<ManagerRunner>().uniqueManagers = {&input};
        runner.SetActive(true);

        stack.socket = &socket;
        stack.OnSocketEmpty.Add(&stack, [this] { ++timesEmpty; });
        stack.OnSocketFull.Add(&stack, [this] { ++timesFull; });
        // The things are children of the socket before it wakes, and it takes them in then, in
        // this order: element 2 is "c".
        for (const char* name : {"a", "b", "c"}) MakeThing(name, {}, &socket.GetTransform());
        Awake(socket);
        world.StepFrames(2);
    }
    /// Touches the stack and answers what the finger holds afterwards.
    std::string Tap(int finger) {
        input.AddExplicitInput(&button, {}, finger, 0);
        std::string held;
        for (IInput* target : input.GetInputs())
            if (auto* thing = dynamic_cast<Draggable*>(target)) held = thing->GetName();
        // Has to come after the loop, which reads what the finger holds. It also frees the input
        // for the next tap.
        input.DropAllInputs();
        world.StepFrames(10);
        return held;
    }
};

TEST_F(SocketCustomDisplayTest, HandsOutOneThingATapUntilAllAreBack) {
    for (const auto& element : socket.GetElements()) EXPECT_FALSE(element->GetGameObject().IsActiveSelf());
    // Fetched before the first tap, because that tap takes it off the stack. The last thing in is
    // the first one out.
    auto* last = socket.ElementAt(2);
    EXPECT_EQ(Tap(1), "c");
    EXPECT_TRUE(last->GetGameObject().IsActiveSelf());
    EXPECT_EQ(Tap(2), "b");
    EXPECT_EQ(timesEmpty, 0);
    EXPECT_EQ(Tap(3), "a");
    EXPECT_EQ(timesEmpty, 1);
    // A tap on the empty stack yields nothing but reports empty once more, so the count goes from
    // 1 to 2.
    EXPECT_EQ(Tap(4), "");
    EXPECT_EQ(timesEmpty, 2);
}

TEST_F(SocketCustomDisplayTest, KeepsWhatItsSocketDoesNotLetGo) {
    bool isLocked = true;
    socket.shouldRemoveSocketHandler.Add(&socket, [&](SocketHandlerBase*) { return !isLocked; });
    // Five tries are more than the three things on the stack, so a refused one must not use
    // anything up.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(stack.Spawn(), nullptr);
    isLocked = false;
    EXPECT_NE(stack.Spawn(), nullptr);
}

TEST_F(SocketCustomDisplayTest, TakesBackWhatComesInTheRightWay) {
    SocketHandlerBase* thing = stack.Spawn();
    // The socket accepts the thing, but without event data it does not count as dropped and is let
    // go again. The second attempt passes such data, so the thing stays and is switched off.
    EXPECT_TRUE(socket.TryToReceive(&thing->GetGameObject()));
    world.Run(0.3f);
    EXPECT_FALSE(socket.HasElement(thing)) << "nobody dropped it";

    const DraggableEventData dropped = DraggableEventData::CreateDraggableEventData(thing->GetComponent<Draggable>());
    EXPECT_TRUE(socket.TryToReceive(thing, nullptr, &dropped, nullptr));
    world.Run(0.3f);
    EXPECT_TRUE(socket.HasElement(thing));
    EXPECT_FALSE(thing->GetGameObject().IsActiveSelf());
}

TEST(SocketQueueDisplayTest, ShowsOneThingAfterTheOther) {
    TestWorld world;
    auto& queue = Awake(MakeSocket<SocketQueueDisplay>("queue"));
    DraggableSocketHandler &a = MakeThing("a"), &b = MakeThing("b");
    queue.TryToReceive(&a.GetGameObject());
    queue.TryToReceive(&b.GetGameObject());
    world.Run(0.3f);
    // The queue hides a thing by shrinking it to nothing, so the scale tells, not the active
    // state.
    const auto isShown = [](auto& thing) { return thing.GetTransform().GetLocalScale().x > 0; };
    EXPECT_FALSE(isShown(a));
    EXPECT_TRUE(isShown(b));

    bool isEmpty = false;
    queue.onQueueEmpty.Add(&queue, [&] { isEmpty = true; });
    queue.TryToRemove(&b, false, false);
    // Brackets the wait before the next thing appears: it is still hidden after 9.5 seconds and
    // shown after 10.5.
    world.Run(9.5f);
    EXPECT_FALSE(isShown(a));
    world.Run(1);
    EXPECT_TRUE(isShown(a));
    EXPECT_EQ(queue.GetLastEnabledItem(), a.draggable.Get());
    // The queue still holds a, so b leaving did not empty it. Removing a does, and that is
    // reported without any time passing.
    EXPECT_FALSE(isEmpty);
    queue.TryToRemove(&a, false, false);
    EXPECT_TRUE(isEmpty);
}

// Filters and effects -----------------------------------------------------------------------------------------------

TEST(SocketLimiterTest, LetsOnlyCertainThingsIn) {
    TestWorld world;
    Socket& socket = MakeSocket();
    auto& limiter = AddHelper<SocketLimiter>(socket);
    Awake(socket);
    DraggableSocketHandler &plain = MakeThing("Red Cup"), &rich = MakeThing("ball");
    rich.GetGameObject().AddComponent<Someone>();
    rich.GetGameObject().AddComponent<Number>();
    using Limit = SocketLimiter::LimitingType;
    using Mode = SocketLimiter::FilteringType;

    // The rows below fill these fields by position. In the first, "cup" is found in "Red Cup"
    // whatever the case, but not in "ball". The strict row wants the whole name, so neither fits.
    // An empty list lets nothing in with Include and everything with Exclude.
    struct Case {
        Limit limit;
        Mode mode;
        std::vector<std::string> names;
        bool isStrict;
        std::vector<int32_t> numbers;
        std::vector<CharacterAge> ages;
        bool takesPlain, takesRich;
    };
    for (const Case& c : {Case{Limit::ByName, Mode::Include, {"cup"}, false, {}, {}, true, false},
                          {Limit::ByName, Mode::Include, {"cup"}, true, {}, {}, false, false},
                          {Limit::ByName, Mode::Exclude, {"cup"}, false, {}, {}, false, true},
                          {Limit::ByName, Mode::Include, {}, false, {}, {}, false, false},
                          {Limit::ByName, Mode::Exclude, {}, false, {}, {}, true, true},
                          {Limit::ByCharacterAge, Mode::Include, {}, false, {}, {CharacterAge::Baby}, false, true},
                          {Limit::ByCharacterAge, Mode::Exclude, {}, false, {}, {CharacterAge::Baby}, true, false},
                          {Limit::ByDataHolder, Mode::Include, {}, false, {3, 7}, {}, false, true},
                          {Limit::ByDataHolder, Mode::Exclude, {}, false, {3, 7}, {}, true, false},
                          {Limit::ByDataHolder, Mode::Disabled, {}, false, {3}, {}, true, true}}) {
        limiter.limitingType = c.limit;
        // Data holders have a filtering mode of their own, so both are set and limitingType
        // decides which one counts.
        limiter.filteringType = limiter.dhFiltering = c.mode;
        limiter.dataHolderType = SocketLimiter::DataHolderType::Int;
        limiter.nameList = c.names;
        limiter.nameStrict = {c.isStrict};
        // Number answers yes to 7 alone, so with 3 and 7 in the list one match has to be enough.
        limiter.intList = c.numbers;
        limiter.ageList = c.ages;
        EXPECT_EQ(socket.CanReceive(&plain, nullptr, nullptr, nullptr), c.takesPlain) << &c;
        EXPECT_EQ(socket.CanReceive(&rich, nullptr, nullptr, nullptr), c.takesRich) << &c;
    }
}

/// A tray that fits onto a shelf, with a cup on it that only takes notice of shelves.
struct Tray {
    DraggableSocketHandler& handler = MakeThing("tray");
    Socket& plate = MakeSocket("plate", {}, &handler.GetTransform());
    DraggableSocketHandler& cup = MakeThing("cup", {}, &plate.GetTransform());
    Tray() {
        // Tags and tag data are replaced while the plate is still off. When it wakes it takes in
        // the cup, which is already its child, and the two must match by then.
        plate.tags = {Kind("PLATE")};
        cup.tagData = {{Kind("PLATE")}, {Kind("SHELF"), {}, true}};
        Awake(plate);
    }
};

TEST(SocketElementsHandlerTest, HidesWhatATrayHoldsWhileItHovers) {
    TestWorld world;
    Socket& shelf = MakeSocket();
    auto& rules = AddHelper<SocketElementsHandler>(shelf);
    rules.activatingTags = {Kind("SHELF")};
    // Both modules match the plate, but hovering may only hide: the cup must still be in the
    // plate's list at the end. No frame passes between the pointer calls below, so hiding and
    // showing happen within them.
    rules.modules = {{{Kind("PLATE")}, SocketElementsHandlerModule::EffectType::Hide, true},
                     {{Kind("PLATE")}, SocketElementsHandlerModule::EffectType::Discard, true}};
    Awake(shelf);
    Tray tray;
    world.StepFrames();
    Draggable& draggable = *tray.handler.draggable;
    draggable.PointerDown({5, 0}, 0, 0);
    draggable.PointerHold({1, 0}, 0, 0);
    draggable.PointerHold({0.9f, 0}, 0, 0);
    EXPECT_FALSE(tray.cup.GetGameObject().IsActiveSelf());
    EXPECT_FALSE(tray.plate.IsEnabled());
    draggable.PointerHold({5, 0}, 0, 0);
    draggable.PointerHold({5.1f, 0}, 0, 0);
    EXPECT_TRUE(tray.cup.GetGameObject().IsActiveSelf());
    EXPECT_TRUE(tray.plate.IsEnabled());
    EXPECT_TRUE(tray.plate.HasElement(&tray.cup));
}

TEST(SocketElementsHandlerTest, SavesTheTrayAsItWas) {
    TestWorld world;
    auto& rooms = DataAsset::Make<::TestRooms>();
    SpawnRunner({&rooms});
    Socket& shelf = MakeSocket();
    auto& rules = AddHelper<SocketElementsHandler>(shelf);
    rules.context = SocketElementsHandler::ContextType::OnReceived;
    rules.activatingTags = {Kind("SHELF")};
    rules.modules = {{{Kind("PLATE")}, SocketElementsHandlerModule::EffectType::Hide, false}};
    Awake(shelf);
    Tray tray;
    world.StepFrames();
    shelf.TryToReceive(&tray.handler.GetGameObject());
    world.Run(0.3f);
    const GameObject& cup = tray.cup.GetGameObject();
    EXPECT_FALSE(cup.IsActiveSelf());
    // A save must find the cup visible, as it was before the shelf hid it. The tray is still on
    // the shelf, so the cup is hidden again afterwards, and only removing the tray brings it back
    // for good.
    rooms.OnBeforeSave();
    EXPECT_TRUE(cup.IsActiveSelf());
    rooms.OnSimpleUnfocusFocus();
    EXPECT_FALSE(cup.IsActiveSelf());
    shelf.TryToRemove(&tray.handler, false, false);
    EXPECT_TRUE(cup.IsActiveSelf());
}

TEST(SocketDestroyOnReceiveTest, TakesOneThingAfterTheOther) {
    TestWorld world;
    Socket& mouth = MakeSocket();
    auto& eater = AddHelper<SocketDestroyOnReceive>(mouth);
    eater.destroyInstant = false;
    eater.destroyForever = true;
    std::string eaten;
    eater.OnItemBeforeDestroyed.Add(&eater, [&](Draggable* thing) { eaten += thing->GetName() + " "; });
    Awake(mouth);
    Tray tray;
    world.StepFrames(2);
    mouth.TryToReceive(&tray.handler.GetGameObject());
    world.Run(0.3f);
    EXPECT_EQ(eaten, "");
    // The tray has arrived by now but is not eaten yet. The apple comes while it waits, and half a
    // second later the tray alone may be gone.
    mouth.TryToReceive(&MakeThing("apple").GetGameObject());
    world.Run(0.5f);
    EXPECT_EQ(eaten, "tray ");
    world.Run(2);
    // Asks only that the tray is first and that the apple follows somewhere, so another name, such
    // as that of the cup on the tray, may be heard as well.
    EXPECT_EQ(eaten.substr(0, 5), "tray ");
    EXPECT_NE(eaten.find("apple "), std::string::npos);
    EXPECT_EQ(mouth.GetCount(), 0);
}

// Relays --------------------------------------------------------------------------------------------------------------

TEST(SocketEventTransmiterTest, ThingsOnATrayHearOfTheSocketBelow) {
    TestWorld world;
    Socket& shelf = Awake(MakeSocket());
    Tray tray;
    tray.plate.GetGameObject().AddComponent<SocketEventTransmiter>();
    world.StepFrames(2);
    std::string heard;
    tray.cup.onOverSocketEnter.Add(&tray.cup, [&](auto...) { heard += "enter "; });
    tray.cup.onOverSocketExit.Add(&tray.cup, [&](auto...) { heard += "exit "; });
    Draggable& draggable = *tray.handler.draggable;
    draggable.PointerDown({5, 0}, 0, 0);
    // The first two steps lie over the shelf's zone, the last two clear of it. The cup must hear
    // one enter and one exit, not one for each step, although the finger moves only the tray.
    for (float x : {1.f, 0.9f, 5.f, 5.1f}) draggable.PointerHold({x, 0}, 0, 0);
    EXPECT_EQ(heard, "enter exit ");
    EXPECT_EQ(shelf.GetCount(), 0);
}

TEST(SocketOnHoverParentDraggableTest, TakesThingsAlong) {
    TestWorld world;
    Socket& belt = MakeSocket("belt");
    auto& taker = AddHelper<SocketOnHoverParentDraggable>(belt);
    auto& food = DataAsset::Make<KeyTag>("FOOD");
    taker.keyTags = {&food};
    Awake(belt);
    DraggableSocketHandler &cake = MakeThing("cake"), &cup = MakeThing("cup");
    cake.draggable->keyTag = &food;
    world.StepFrames();
    for (DraggableSocketHandler* thing : {&cake, &cup}) {
        Draggable& draggable = *thing->draggable;
        draggable.PointerDown({5, 0}, 0, 0);
        for (float x : {1.f, 0.9f}) draggable.PointerHold({x, 0}, 0, 0);
        // The belt becomes the parent while the finger still holds the thing, and only for the
        // cake, whose key tag is listed. Once the finger has left the zone, the cake must have no
        // parent again.
        EXPECT_EQ(draggable.GetTransform().GetParent(), thing == &cake ? &belt.GetTransform() : nullptr);
        for (float x : {5.f, 5.1f}) draggable.PointerHold({x, 0}, 0, 0);
        EXPECT_EQ(draggable.GetTransform().GetParent(), nullptr);
    }
}

}  // namespace
}  // namespace Framework::Core::Sockets
