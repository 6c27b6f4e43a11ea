/*
 * Moves things about with a simulated finger, or hands them straight to sockets, and checks how
 * they react to zones, sockets and one another. Each test builds its own small scene, lets frames
 * or seconds go by, and then reads flags, places and event records. Objects with several linked
 * parts are often put together while switched off and woken once their fields are filled. Sockets
 * and the things meant for them share the fixture's one socket tag.
 */
#include "gadgets/common/DraggableContextualObject.h"
#include "gadgets/common/DraggableInteractionsCustomizer.h"
#include "gadgets/common/DraggableInteractionsCustomizerDisabler.h"
#include "gadgets/common/DraggableSocketExclusive.h"
#include "gadgets/common/FoldingBed.h"
#include "gadgets/common/KeyTagSwap.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class InteractionsTest : public TouchFixture {
protected:
    // The object is off while the socket is put together, so that nothing wakes with its zone,
    // tags or snap place still unset. The default capacity of -1 serves the tests where no limit
    // matters.
    Socket& SpawnSocket(const std::string& name, Vector2 place, int capacity = -1) {
        Zone& zone = SpawnZone(name, place, {1.5f, 1.5f});
        zone.GetGameObject().SetActive(false);
        auto& socket = zone.GetGameObject().AddComponent<Socket>();
        socket.zone = &zone;
        socket.tags = {&tag};
        socket.maxAcceptedItems = capacity;
        socket.receiveData.snapTransform = &socket.GetTransform();
        zone.GetGameObject().SetActive(true);
        return socket;
    }
    SocketTag& tag = DataAsset::Make<SocketTag>("tray");
};

TEST_F(InteractionsTest, AToolWorksOnWhatSuitsIt) {
    Draggable& sponge = SpawnThing("sponge", {-3, 1});
    Transform& picture = *sponge.GetTransform().GetChild(0);
    auto& tool = sponge.GetGameObject().AddComponent<DraggableInteractionsCustomizer>();
    tool.layerMask = LayerMask::Of(Layers::Zone);
    // The condition reads the target's name, so of the two plates that are spawned below it can
    // pick out just the dirty one.
    tool.rawConditions = Framework::Actions::RawConditions::Block({"target name contains dirty"});
    tool.rotation = 40;
    // Makes the tool respect the disabler on the dirty plate. As long as that component is enabled
    // the tool must not begin there, although layer and name both suit.
    tool.searchForDisabler = true;
    SpawnZone("clean plate", {0, 3}, {1, 1});
    Zone& plate = SpawnZone("dirty plate", {3, 3}, {1, 1});
    auto& disabler = plate.GetGameObject().AddComponent<DraggableInteractionsCustomizerDisabler>();
    // One string records the order and the number of events: a plus and the target's name for a
    // beginning, a minus for an end. A doubled or lost event would show.
    std::string told;
    tool.OnBegin.Add(&tool, [&](Transform* target) { told += "+" + target->GetName(); });
    tool.OnEnd.Add(&tool, [&](Transform*) { told += "-"; });
    world.StepFrames();

    // The clean plate comes first and the dirty one second. Neither may start the tool yet: one
    // has the wrong name, the other has its disabler on.
    Carry(sponge, {0, 3});
    Move({3, 3.5f});
    world.StepFrames(5);
    EXPECT_EQ(told, "") << "the plate is not to be washed";
    disabler.SetEnabled(false);
    world.Run(1);
    EXPECT_EQ(told, "+dirty plate");
    // It is the child picture that goes to the plate and turns by the 40 degrees set above. Both
    // are undone below when the work is interrupted.
    EXPECT_NEAR(picture.GetPosition().x, 3, 0.01f);
    EXPECT_NEAR(picture.GetLocalEulerAngles().z, 40, 0.1f);

    // The child looks away: the picture is back at once.
    BringEverythingToRest();
    EXPECT_EQ(told, "+dirty plate-");
    EXPECT_EQ(picture.GetLocalPosition(), Vector3());
    EXPECT_EQ(picture.GetLocalEulerAngles(), Vector3());
    Lift({3, 3.5f});
    world.Run(1);

    // Let go, it stops too, and with a limit it stops by itself, once.
    told.clear();
    // The limit of half a second runs out well within the two seconds that follow, while the
    // finger still holds the sponge over the plate. A single plus and minus shows that staying
    // there does not start the tool again.
    tool.executeDurationLimit = 0.5f;
    Carry(sponge, {3, 3});
    world.Run(2);
    EXPECT_EQ(told, "+dirty plate-");
    tool.executeDurationLimit = -1;
    // After the limit has ended the work, the sponge has to leave the plate and come back to begin
    // anew. With the limit off again, it is the lifted finger that brings the second minus.
    Move({0, 6});
    Move({3, 3.5f});
    world.StepFrames(3);
    Lift({3, 3.5f});
    EXPECT_EQ(told, "+dirty plate-+dirty plate-");
}

TEST_F(InteractionsTest, ASocketHoldsOneOfAKind) {
    Socket& tray = SpawnSocket("tray", {0, 3}, 2);
    auto &cupKind = DataAsset::Make<KeyTag>("cup"), &bowlKind = DataAsset::Make<KeyTag>("bowl");
    // Every thing made here fits the tray by its socket tag, so the key tag alone decides whether
    // two of them exclude each other.
    const auto spawn = [&](const char* name, KeyTag& kind) -> DraggableSocketExclusive& {
        auto& thing = SpawnThing(name, {-3, 1}, nullptr, &tag).GetGameObject().AddComponent<DraggableSocketExclusive>();
        thing.socketTags = {&tag};
        thing.keyTags = {&kind};
        return thing;
    };
    auto &cup = spawn("cup", cupKind), &other = spawn("other cup", cupKind), &bowl = spawn("bowl", bowlKind);
    EXPECT_TRUE(tray.TryToReceive(&cup.GetGameObject()));
    // One of the two places is still free, so the refusal comes from the cup that is already
    // inside and not from the capacity.
    EXPECT_FALSE(tray.TryToReceive(&other.GetGameObject()));
    EXPECT_TRUE(tray.TryToReceive(&bowl.GetGameObject()));
    world.Run(0.5f);

    // The tray is full; a wet cloth still touches it, and is out again.
    auto& cloth = spawn("cloth", DataAsset::Make<KeyTag>("cloth"));
    // With this set, the full tray accepts the cloth and reports it through onReceived, yet the
    // cloth does not stay in the count.
    cloth.outOfSocket = true;
    int touched = 0;
    cloth.onReceived.Add(&cloth, [&](auto*, Socket*) { ++touched; });
    EXPECT_TRUE(tray.TryToReceive(&cloth.GetGameObject()));
    world.Run(0.5f);
    EXPECT_EQ(touched, 1);
    EXPECT_EQ(tray.GetCount(), 2);
    // Taking in a third thing must not leave the limit of 2 raised behind it.
    EXPECT_EQ(tray.maxAcceptedItems, 2);
    // The same cloth is now refused because its tag entry is for hovering alone. The limit is read
    // once more, since a refusal must leave it as untouched as a success does.
    cloth.GetComponent<SocketHandlerBase>()->tagData[0].hoverOnly = true;
    EXPECT_FALSE(tray.TryToReceive(&cloth.GetGameObject()));
    EXPECT_EQ(tray.maxAcceptedItems, 2);
}

TEST_F(InteractionsTest, AThingLooksAsItsPlaceWants) {
    Draggable& coat = SpawnThing("coat", {-3, 1}, nullptr, &tag);
    Transform &folded = world.Spawn("folded", {}, &coat.GetTransform()).GetTransform(),
              &open = world.Spawn("open", {}, &coat.GetTransform()).GetTransform();
    // Switched off so that the four modules are complete before the component wakes and picks a
    // look.
    coat.GetGameObject().SetActive(false);
    auto& context = coat.GetGameObject().AddComponent<DraggableContextualObject>();
    using Type = DraggableContextualObject::Module::Type;
    context.modules.resize(4);
    context.modules[0].type = Type::Default;
    context.modules[0].target = {&folded};
    context.modules[1].type = Type::InHand;
    context.modules[1].target = {&open};
    context.modules[2].type = Type::InSocket;
    context.modules[2].target = {&open};
    context.modules[3].type = Type::InSocket;  // both suit
    // Two modules answer to the same state with different targets. Both targets must be on in the
    // socket, so one match may not hide the other.
    context.modules[3].target = {&folded};
    coat.GetGameObject().SetActive(true);
    Socket& hook = SpawnSocket("hook", {2, 3});
    world.StepFrames();
    const auto see = [&] {
        // Folded comes first and open second. Each object's own switch is read, not that of its
        // parents.
        return std::pair(folded.GetGameObject().IsActiveSelf(), open.GetGameObject().IsActiveSelf());
    };
    Carry(coat, {0, 5});
    EXPECT_EQ(see(), std::pair(false, true));
    Move({2, 3});
    Lift({2, 3});
    world.Run(0.5f);
    ASSERT_EQ(hook.GetCount(), 1);
    EXPECT_EQ(see(), std::pair(true, true));
    CarryAndDrop(coat, {-2, 2});
    world.Run(1);
    // Out of the hand and out of the socket, the default module counts again: folded is on and
    // open is off.
    EXPECT_EQ(see(), std::pair(true, false));
    EXPECT_TRUE(
        Framework::Actions::RawConditions::Check(nullptr, &coat.GetGameObject(), "target is_contextual is yes"));
}

TEST_F(InteractionsTest, TagsAreFoundAndChanged) {
    auto &a = DataAsset::Make<KeyTag>("A"), &d = DataAsset::Make<KeyTag>("D"), &s = DataAsset::Make<KeyTag>("S");
    Draggable& thing = SpawnThing("thing", {-3, 1});
    auto& holder = thing.GetGameObject().AddComponent<Framework::Actions::DataHolderKeyTag>();
    holder.values = {&a, &d, &d};
    auto& swap = world.Spawn<KeyTagSwap>("swap");
    swap.defaultKeyTag = &d;
    swap.swapKeyTag = &s;
    swap.SwapKeyTagByDefaultKeyTag(&thing.GetTransform());
    // A, D, D becomes A, S, D: just the first default tag is swapped, and the second one stays for
    // a later call.
    EXPECT_TRUE(holder.values[0] == &a && holder.values[1] == &s && holder.values[2] == &d);
}

TEST_F(InteractionsTest, ABedFoldsIntoAShelfAndNobodyIsHidden) {
    Socket& place = SpawnSocket("place", {0, 3});
    GameObject& object = world.Spawn("bed");
    object.SetActive(false);
    auto& bed = object.AddComponent<FoldingBed>();
    // The socket is what the bed switches on and off as it changes; the shelves are moved up and
    // down instead.
    bed.sleepSockets = {&place};
    bed.shelfSockets = &world.Spawn("shelves", {0, 2});
    bed.doors = &world.Spawn("doors");
    object.SetActive(true);
    Draggable& sleeper = SpawnThing("sleeper", {-3, 1}, nullptr, &tag);
    ASSERT_TRUE(place.TryToReceive(&sleeper.GetGameObject()));
    world.Run(0.5f);
    // The shelves were spawned at a height of 2 but wait at 10 while the bed is open. The height
    // of 2 returns when they come into use.
    EXPECT_EQ(bed.shelfSockets->GetTransform().GetLocalPosition().y, 10);
    bed.Change();
    world.StepFrames();
    // The change is one frame old when everything is put to rest, so it has to jump to its final
    // state and not stop halfway.
    BringEverythingToRest();
    // Mind the sense of this flag: it is true while the shelves are down and the sleeping place is
    // off, and false once the bed is open again.
    EXPECT_TRUE(bed.changeToBed);
    EXPECT_EQ(bed.shelfSockets->GetTransform().GetLocalPosition().y, 2);
    EXPECT_FALSE(place.GetGameObject().IsActiveSelf());
    // The sleeper lay in the socket that has just been switched off, and must have been let out of
    // it to remain visible.
    EXPECT_TRUE(sleeper.GetGameObject().IsActiveInHierarchy());
    bed.Change();
    // The second call comes while the first change is under way and must not count. Two full
    // changes would lead back to the shelf and leave the flag true.
    bed.Change();
    world.Run(1);
    EXPECT_FALSE(bed.changeToBed);
    EXPECT_TRUE(place.GetGameObject().IsActiveSelf());
}
