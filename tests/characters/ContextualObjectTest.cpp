#include "characters/CharacterContextualObject.h"

#include "characters/PeopleFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

TEST_F(PeopleFixture, AThingReactsToWhoeverHoldsIt) {
    auto &zoe = Spawn("zoe", {0, 1}), &finn = Spawn("finn", {2, 1});
    auto& whistle = Spawn<Draggable>("cup-sun", {4, 1});
    auto& reaction = whistle.GetGameObject().AddComponent<CharacterContextualObject>();
    reaction.modules.resize(2);
    reaction.modules[0].useAge = true;
    reaction.modules[0].age = CharacterAge::Baby;
    std::string told;
    reaction.modules[0].OnReceived.Add(&reaction, [&](Socket*) { told += "baby "; });
    reaction.modules[1].OnReceived.Add(&reaction, [&](Socket*) { told += "anyone "; });
    reaction.OnBodyStateSitting.Add(&reaction, [&] { told += "sits "; });
    reaction.OnHandAnyRise.Add(&reaction, [&] { told += "hand "; });
    world.StepFrames();

    ASSERT_TRUE(Put(zoe, SpawnPlace({"AREA_CHARACTER_SITTING"})));
    ASSERT_TRUE(Put(whistle, *zoe.socketData.handRight));
    zoe.ChangeLeftHandState(true);
    ASSERT_TRUE(zoe.socketData.handRight->TryToRemove(whistle.GetComponent<SocketHandlerBase>(), true, false));
    zoe.ChangeLeftHandState(false);
    zoe.ChangeLeftHandState(true);
    ASSERT_TRUE(Put(whistle, *finn.socketData.handRight));
    // The hand that takes it rises after that, and counts too.
    EXPECT_EQ(told, "sits anyone hand hand baby hand ");
}
