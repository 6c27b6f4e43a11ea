#include "characters/CharacterContextualObject.h"

#include "characters/PeopleFixture.h"
#include "gadgets/common/DraggableCharacterEffects.h"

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

TEST_F(PeopleFixture, BothArmsRiseForATrophy) {
    auto& zoe = Spawn("zoe", {0, 1});
    auto& trophy = Spawn<Draggable>("cup-sun", {4, 1});
    trophy.GetGameObject().SetActive(false);
    auto& effects = trophy.GetGameObject().AddComponent<DraggableCharacterEffects>();
    using Effects = DraggableCharacterEffects;
    effects.triggerType = Effects::TriggerType::OnReceived;
    effects.triggeringTags = zoe.socketData.handRight->tags;
    effects.effectModules = {{Effects::EffectType::RaiseLeftHand}, {Effects::EffectType::DisableLeftHand}};
    trophy.GetGameObject().SetActive(true);
    for (const bool isHeld : {true, false}) {
        if (isHeld)
            ASSERT_TRUE(Put(trophy, *zoe.socketData.handRight));
        else
            zoe.DiscardElementsFromHands(false, true);
        EXPECT_EQ(zoe.handLeftFull, isHeld);
        EXPECT_EQ(zoe.socketData.handLeft->IsEnabled(), !isHeld);
    }
}
