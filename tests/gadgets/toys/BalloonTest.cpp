#include "gadgets/toys/Balloon.h"

#include "characters/CharacterFace.h"
#include "content/OpenTown.h"
#include "gadgets/food/KitchenFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class BalloonTest : public KitchenFixture {
protected:
    static float SizeOf(const Balloon& balloon) {
        const SpriteRenderer& full = *balloon.inflatedSpriteRenderer;
        return full.GetGameObject().IsActiveInHierarchy() ? full.GetTransform().GetLocalScale().x : 0;
    }
    void HoldToMouth(const Balloon& balloon, bool isThere = true) {
        auto* handler = balloon.GetComponent<DraggableSocketHandler>();
        (isThere ? handler->onOverSocketEnter : handler->onOverSocketExit)(mia.socketData.mouth.Get(), nullptr,
                                                                           nullptr);
    }

    CharacterController& mia = Spawn("mia", {0, 1});
    Balloon& balloon = Spawn<Balloon>("party-balloon", {2, 1});
};

TEST_F(BalloonTest, GrowsWithEachBreathUntilOneIsTooMany) {
    EXPECT_EQ(SizeOf(balloon), 0);
    HoldToMouth(balloon);
    world.Run(0.25f);
    EXPECT_EQ(SizeOf(balloon), 0);
    world.Run(0.1f);
    EXPECT_NEAR(SizeOf(balloon), 0.4f, 0.1f);
    HoldToMouth(balloon, false);
    world.Run(1);
    EXPECT_NEAR(SizeOf(balloon), 0.7f, 0.001f);
    EXPECT_FALSE(balloon.IsInflated());
    balloon.GetComponent<Draggable>()->onPointerTap({});
    EXPECT_FALSE(balloon.shouldBeDestroyed);

    HoldToMouth(balloon);
    world.Run(2);
    EXPECT_NEAR(SizeOf(balloon), 1, 0.001f);
    EXPECT_TRUE(balloon.inflatedWithBreath);
    HoldToMouth(balloon, false);
    HoldToMouth(balloon);
    world.Run(0.6f);
    EXPECT_GT(SizeOf(balloon), 1.1f);
    world.Run(0.4f);
    EXPECT_EQ(SizeOf(balloon), 0);
    EXPECT_TRUE(balloon.shouldBeDestroyed);
    world.Run(0.6f);
    EXPECT_FALSE(balloon.GetGameObject().IsActiveSelf());
    EXPECT_TRUE(balloon.GetComponent<Draggable>()->kinematicWhenDown) << "it comes back flat";
}

TEST_F(BalloonTest, HeliumMakesAHighVoice) {
    balloon.BlowByMachine();
    balloon.BlowByMachine();  // a second press changes nothing
    world.Run(1);
    EXPECT_TRUE(balloon.inflatedWithHelium);
    EXPECT_TRUE(balloon.stringSpriteRenderer->GetGameObject().IsActiveInHierarchy());
    const auto& thing = *balloon.GetComponent<Draggable>();
    EXPECT_TRUE(thing.ignoreGravity && thing.draggableCollider->IsEnabled());

    HoldToMouth(balloon);
    world.Run(1.5f);
    EXPECT_FALSE(balloon.IsInflated());
    EXPECT_EQ(SizeOf(balloon), 0);
    EXPECT_TRUE(balloon.mainSpriteRenderer->GetGameObject().IsActiveInHierarchy());
    EXPECT_FALSE(balloon.stringSpriteRenderer->GetGameObject().IsActiveInHierarchy());
    EXPECT_FALSE(thing.ignoreGravity);
    EXPECT_EQ(balloon.currentCharacterBlowsNeeded, 2);
    mia.GetFace()->ChangeEmotion(CharacterEmotionType::Laugh, false);
    EXPECT_TRUE(std::ranges::any_of(world.scenes.FindAll<AudioController>(), [](const AudioController* voice) {
        return voice->IsPlaying() && voice->GetPitch() == 1.5f;
    }));
}

TEST_F(BalloonTest, IsFoundFullWhereItWasLeftHalfWay) {
    balloon.BlowByMachine();
    world.Run(0.1f);
    Framework::Core::BringEverythingToRest();
    EXPECT_EQ(SizeOf(balloon), 1);
    Balloon& again = Copy(balloon);
    world.StepFrames(2);
    EXPECT_EQ(SizeOf(again), 1);
    EXPECT_TRUE(again.GetComponent<Draggable>()->draggableCollider->IsEnabled());
}

TEST(BalloonInTownTest, RisesToTheCeilingOrIntoTheSky) {
    for (const char* place : {"Party", "Garden"}) {
        const TestFolder folder;
        DesktopDevice device(folder.path);
        TestWorld world;
        OpenTown(world, place);
        const Rooms::Room& room = *FindManager<Managers::RoomManager>()->GetCurrentRoom();
        const GameObject* floor = world.scenes.FindObject("floor");
        const auto& asset = *Resources::Get().Load<GameObject>("party-balloon");
        auto& balloon = *Copy(asset, {-12, 1, 0}, {}, &floor->GetTransform()).GetComponent<Balloon>();
        world.StepFrames(2);
        balloon.BlowByMachine();
        world.Run(13);
        const bool isThere = balloon.GetGameObject().IsActiveSelf();
        EXPECT_EQ(isThere, room.environmentType == EnvironmentType::Indoors);
        const Bounds area = balloon.GetComponent<Draggable>()->draggableCollider->GetBounds();
        if (isThere) {
            EXPECT_NEAR(area.Max().y, room.UpperLimit - 1, 0.01f);
        }
    }
}
