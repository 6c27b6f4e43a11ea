#include <gtest/gtest.h>

#include "parts/GameObjectEnableRefCounter.h"
#include "parts/HideObjectBehaviour.h"
#include "parts/HidingGroupMember.h"
#include "parts/RefCounterHideBehaviourScriptable.h"
#include "rooms/Room.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

TEST(HideHandles, AnObjectIsHiddenWhileAnyoneWantsIt) {
    TestWorld world;
    auto& hat = world.Spawn<RefCountedHideBehaviour>("hat");
    const auto isShown = [&] { return hat.GetGameObject().IsActiveSelf(); };
    std::optional<Framework::Utility::RefCounter::Handle> vote, other;
    hat.SetActive(vote, false);
    hat.SetActive(vote, false);
    hat.SetActive(other, false);
    hat.SetActive(other, true);
    EXPECT_FALSE(isShown());
    hat.SetActive(vote, true);
    EXPECT_TRUE(isShown());

    // In the main menu, or everywhere else.
    auto& hide = hat.GetGameObject().AddComponent<HideObjectBehaviour>();
    world.StepFrames();
    auto &menu = DataAsset::Make<Room>("menu"), &street = DataAsset::Make<Room>("street");
    menu.RoomType = Room::RoomTypes::MainMenu;
    using Moment = HideObjectBehaviour::HideMoment;
    for (const auto& [moment, inMenu, inStreet] :
         {std::tuple(Moment::None, true, true), {Moment::HideInMain, false, true}, {Moment::HideInGame, true, false}}) {
        hide.HideIn = moment;
        hide.UpdateState(&menu);
        EXPECT_EQ(isShown(), inMenu);
        hide.UpdateState(&street);
        EXPECT_EQ(isShown(), inStreet);
    }
}

TEST(HideHandles, AnEnabledObjectHidesOthersThroughASharedCounter) {
    TestWorld world;
    auto& counter = DataAsset::Make<Services::ScriptableHandle>("menu is open");
    auto& menu = world.Spawn<GameObjectEnableRefCounter>("menu");
    menu.SetRefCounter(&counter);
    menu.SetEnabled(false);
    menu.SetEnabled(true);
    menu.SetEnabled(false);
    world.StepFrames();
    EXPECT_EQ(counter.GetCounter().GetRefCount(), 0u) << "off within the frame";
    menu.SetEnabled(true);
    world.StepFrames();
    EXPECT_EQ(counter.GetCounter().GetRefCount(), 1u);
    auto& arrow = world.Spawn<RefCountedHideBehaviour>("arrow").GetGameObject();
    auto& hider = arrow.AddComponent<RefCounterHideBehaviourScriptable>();
    *static_cast<std::vector<Ref<Services::ScriptableHandle>>*>(
        TypeOf<RefCounterHideBehaviourScriptable>().FindField("_handles")->At(&hider)) = {&counter};
    world.StepFrames();
    EXPECT_FALSE(arrow.IsActiveSelf());
    menu.GetGameObject().SetActive(false);
    EXPECT_EQ(counter.GetCounter().GetRefCount(), 0u);
    EXPECT_TRUE(arrow.IsActiveSelf());
}

TEST(HidingGroup, ShowsItsTargetsWhenTheLastMemberLeaves) {
    TestWorld world;
    GameObject &hair = world.Spawn("hair"), &hat = world.Spawn("hat"), &helmet = world.Spawn("helmet");
    HidingGroup& group = HidingGroup::AddTransformToHidingGroup(hair, &hat.GetTransform());
    EXPECT_EQ(&HidingGroup::AddTransformToHidingGroup(hair, &helmet.GetTransform()), &group);
    group.Remove(&hat.GetTransform());
    EXPECT_FALSE(hair.IsActiveSelf());
    group.Remove(&helmet.GetTransform());
    EXPECT_TRUE(hair.IsActiveSelf());
    // Emptied and filled again in one frame.
    HidingGroup& next = HidingGroup::AddTransformToHidingGroup(hair, &hat.GetTransform());
    world.StepFrames(2);
    EXPECT_FALSE(hair.IsActiveSelf());
    next.RemoveAll();
    EXPECT_FALSE(hair.IsActiveSelf());
}

class HidingGroupMemberTest : public TouchFixture {};

TEST_F(HidingGroupMemberTest, AHatHidesTheHairAroundItsSocket) {
    auto& tag = DataAsset::Make<SocketTag>("hat");
    GameObject& head = world.Spawn("head");
    const auto add = [&](const char* name) -> GameObject& { return GameObject::Create(name, &head.GetTransform()); };
    GameObject &front = add("Hair front"), &back = add("hair back"), &nose = add("nose");
    auto& socket = add("socket").AddComponent<Socket>();
    socket.tags = {&tag};
    Draggable& hat = SpawnThing("hat", {3, 1}, nullptr, &tag);
    HidingGroupMember::Apply(hat.GetGameObject(), HidingGroupMember::SelectParent::CurrentParent, {}, {"HAIR"});
    world.StepFrames();
    ASSERT_TRUE(socket.TryToReceive(&hat.GetGameObject()));
    world.Run(1);
    EXPECT_FALSE(front.IsActiveSelf() || back.IsActiveSelf());
    EXPECT_TRUE(nose.IsActiveSelf());
    socket.TryToRemove(&hat, true, false);
    EXPECT_TRUE(front.IsActiveSelf() && back.IsActiveSelf());
}
