#include "gadgets/creatures/PipeRepairZone.h"

#include "engine/core/Copy.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/SoundManager.h"
#include "rooms/TestTown.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "rules/actions/ActionParticleSystemControl.h"
#include "touch/Zone.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class PipeRepairZoneTest : public testing::Test {
protected:
    PipeRepairZoneTest() {
        GameObject& object = town.world.Spawn("pipe");
        object.SetActive(false);
        pipe = &object.AddComponent<PipeRepairZone>();
        zone = &object.AddComponent<Zone>();
        pipe->swapTextures = &object.AddComponent<Framework::Actions::ActionGameObjectSwap>();
        pipe->swapTextures->actionModule.targetGameObject = &town.world.Spawn("whole", {}, &object.GetTransform());
        pipe->swapTextures->actionModule.swapTargetGameObject = &town.world.Spawn("broken", {}, &object.GetTransform());
        pipe->psControl = &object.AddComponent<Framework::Actions::ActionParticleSystemControl>();
        object.AddComponent<ParticleSystem>();
        pipe->pipeBreakAc = &object.AddComponent<Framework::Actions::ActionAudioControl>();
        object.SetActive(true);
        town.world.StepFrames();
    }
    void EnterRoom() { town.rooms->OnRoomLoaded(town.pond); }
    /// Steps until it is broken.
    void WaitForBreak() {
        for (int seconds = 0; seconds < 600 && !pipe->breaked; ++seconds) town.world.Run(0.5f);
    }

    static TestTown::Options WithSounds() {
        TestTown::Options options;
        options.makeManager = []() -> ManagerBase& { return DataAsset::Make<SoundManager>(); };
        return options;
    }

    TestFolder folder;
    TestTown town{folder.path, WithSounds()};
    PipeRepairZone* pipe;
    Zone* zone;
};

TEST_F(PipeRepairZoneTest, BreaksThenSpraysAndIsMended) {
    EnterRoom();
    town.world.Run(11.5f);
    EXPECT_FALSE(pipe->breaked);  // 2 seconds to the first draw, and 10 to the break
    WaitForBreak();
    ASSERT_TRUE(pipe->breaked);
    EXPECT_TRUE(pipe->swapTextures->IsOn());
    EXPECT_FALSE(pipe->psControl->IsOn());
    town.world.Run(1);
    EXPECT_TRUE(pipe->psControl->IsOn());
    pipe->RepairPipeZone();
    EXPECT_FALSE(pipe->swapTextures->IsOn());
    town.world.Run(600);
    EXPECT_FALSE(pipe->breaked);  // not twice in one visit
}

TEST_F(PipeRepairZoneTest, SpraysWhenItWasLeftRightAfterTheBreak) {
    EnterRoom();
    WaitForBreak();
    ASSERT_FALSE(pipe->psControl->IsOn());
    BringEverythingToRest();
    PipeRepairZone& again = Copy(*pipe);
    Object::DestroyNow(&pipe->GetGameObject());
    pipe = &again;
    EnterRoom();
    town.world.StepFrames();
    EXPECT_TRUE(pipe->breaked);
    EXPECT_TRUE(pipe->psControl->IsOn());
}

TEST_F(PipeRepairZoneTest, WhatLeavesItKeepsItWholeForThisVisit) {
    EnterRoom();
    ZoneEventData over;
    DraggableEventData thing;
    zone->onDraggableExit(over, thing);
    town.world.Run(600);
    EXPECT_FALSE(pipe->breaked);
    EnterRoom();
    WaitForBreak();
    EXPECT_TRUE(pipe->breaked);
}
