#include <fstream>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "characters/drawer/MenuCharacter.h"
#include "characters/tails/CoralynManager.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/physics/Rigidbody2D.h"
#include "menus/MenuManager.h"
#include "rooms/saving/SaveManager.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// People of the real town, under water.
class TailTest : public testing::Test {
protected:
    TailTest() {
        TestDisplay();
        device = std::make_unique<DesktopDevice>(folder.path);
        Open("Underwater");
    }
    void Open(const std::string& room) {
        world = nullptr;
        world = std::make_unique<TestWorld>();
        OpenTown(*world, room);
        world->StepFrames(10);
        manager = FindManager<CoralynManager>();
    }
    CharacterController& Find(const std::string& name) const {
        return *world->scenes.FindObject(name)->GetComponent<CharacterController>();
    }
    static std::vector<CharacterFishTail*> TailsOf(const CharacterController& character) {
        return character.GetGameObject().GetComponentsInChildren<CharacterFishTail>(Include::Inactive);
    }
    static bool HasLegs(const CharacterController& character) {
        return character.LegLeft()->GetGameObject().IsActiveSelf() &&
               character.LegRight()->GetGameObject().IsActiveSelf();
    }
    static Socket& FindPlace(TestWorld& world, const std::string& path) {
        return *world.scenes.FindObject("shell-bed")->GetTransform().FindChild(path)->GetComponent<Socket>();
    }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    std::unique_ptr<TestWorld> world;
    CoralynManager* manager = nullptr;
};

TEST_F(TailTest, EverybodyUnderWaterSwimsAndNobodyElseDoes) {
    for (const char* name : {"kaya", "nia", "pepe"}) {
        ASSERT_EQ(TailsOf(Find(name)).size(), 1) << name;
        EXPECT_FALSE(HasLegs(Find(name))) << name;
    }
    for (const Transform* part : TailsOf(Find("nia"))[0]->GetTransform().GetHierarchy())
        EXPECT_FALSE(part->GetGameObject().IsSaved()) << part->GetName();
    EXPECT_TRUE(TailsOf(Find("pepe"))[0]->GetName().starts_with("baby-"));
    const std::string tail = TailsOf(Find("kaya"))[0]->GetName();
    Open("Kitchen");
    EXPECT_TRUE(world->scenes.FindAll<CharacterFishTail>(Include::Inactive).empty());
    Cast<MenuCharacter>(FindManager<MenuManager>()->GetMenuCharacter())->Show(1, false);
    world->StepFrames(30);
    EXPECT_TRUE(world->scenes.FindAll<CharacterFishTail>(Include::Inactive).empty()) << "in the drawer";
    Open("Underwater");
    EXPECT_EQ(TailsOf(Find("kaya"))[0]->GetName(), tail) << "the child knows her with it";
}

TEST_F(TailTest, SwimmersStayWhereTheyAreWhenTheDrawerOpens) {
    CharacterController& kaya = Find("kaya");
    world->StepFrames(60);
    Cast<MenuCharacter>(FindManager<MenuManager>()->GetMenuCharacter())->Show(kaya.GetShareableCategory(), false);
    world->StepFrames();
    EXPECT_GT(kaya.GetTransform().GetChild(0)->GetLocalPosition().y, 0.4f);
    EXPECT_EQ(TailsOf(kaya).size(), 1);
}

TEST_F(TailTest, WhoeverIsSavedHasLegsAndFallsAsEverywhere) {
    CharacterController& kaya = Find("kaya");
    const auto* body = kaya.GetComponent<Rigidbody2D>();
    const Transform& look = *kaya.GetTransform().GetChild(0);
    world->StepFrames(60);
    EXPECT_GT(look.GetLocalPosition().y, 0.4f) << "floats";
    EXPECT_EQ(body->GetDrag(), 2);
    kaya.ComeToRest();
    TailsOf(kaya)[0]->ComeToRest();
    EXPECT_TRUE(HasLegs(kaya));
    EXPECT_EQ(body->GetDrag(), 0);
    EXPECT_EQ(body->GetGravityScale(), kaya.GetComponent<Draggable>()->gravityScale);
    EXPECT_EQ(look.GetLocalPosition(), Vector3());
    world->StepFrames();
    EXPECT_FALSE(HasLegs(kaya)) << "the play goes on";
    EXPECT_GT(look.GetLocalPosition().y, 0.4f) << "and nobody sinks to the ground";
    EXPECT_EQ(body->GetDrag(), 2);
}

TEST_F(TailTest, NobodySinksWhenTheTabletIsUsedAgain) {
    world->StepFrames(60);
    device->SendFocus(false);
    device->SendPause(true);
    world->StepFrames();
    device->SendPause(false);
    device->SendFocus(true);
    world->StepFrames(2);
    EXPECT_GT(Find("kaya").GetTransform().GetChild(0)->GetLocalPosition().y, 0.4f);
}

TEST_F(TailTest, SleepersHideTheirOnlyTail) {
    CharacterController& kaya = Find("kaya");
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    ASSERT_TRUE(
        FindPlace(*world, "place").TryToReceive(kaya.GetComponent<SocketHandlerBase>(), nullptr, nullptr, &atOnce));
    device->SendPause(true);
    Open("Underwater");
    CharacterController& sleeper = Find("kaya");
    ASSERT_TRUE(sleeper.IsSleeping());
    ASSERT_EQ(TailsOf(sleeper).size(), 1);
    EXPECT_FALSE(TailsOf(sleeper)[0]->GetGameObject().IsActiveSelf());
    FindPlace(*world, "place").TryToRemoveAll(true, false);
    world->StepFrames();
    EXPECT_TRUE(TailsOf(sleeper)[0]->GetGameObject().IsActiveSelf());
}

TEST_F(TailTest, ABabyInSomebodysArmsKeepsItsOwn) {
    CharacterController &kaya = Find("kaya"), &pepe = Find("pepe");
    FindPlace(*world, "edge").TryToRemoveAll(true, false);
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    ASSERT_TRUE(
        kaya.socketData.handLeft->TryToReceive(pepe.GetComponent<SocketHandlerBase>(), nullptr, nullptr, &atOnce));
    const Ref<CharacterFishTail> own = TailsOf(pepe)[0];
    manager->EquipTail(kaya, 1);
    EXPECT_TRUE(own);
    EXPECT_EQ(TailsOf(kaya).size(), 2);
    world->StepFrames(60);
    EXPECT_NEAR(pepe.GetTransform().GetChild(0)->GetLocalPosition().y, 0, 0.01f) << "it lies in the arm";
    ContextMenu* menu = pepe.GetGameObject().GetComponentInChildren<ContextMenu>(Include::Inactive);
    EXPECT_FALSE(menu->modules[CharacterFishTail::CHARACTER_OUTFIT_HIDE].enabled);
}

TEST_F(TailTest, ADamagedListOfTailsCountsAsFarAsItGoes) {
    auto* saves = FindManager<SaveManager>();
    struct {
        const char* text;
        size_t count;
    } const cases[] = {{R"({"m_keys":["kaya","nia"],"m_values":["tail-sky"]})", 1}, {R"({"m_keys":["kaya"],"m_va)", 1}};
    for (const auto& [text, count] : cases) {
        std::ofstream(saves->GetGamePath() + "UsedTails.json") << text;
        manager->Load();
        EXPECT_EQ(manager->usedFishTails.GetCount(), count) << text;
        EXPECT_EQ(*manager->usedFishTails.Find("kaya"), "tail-sky") << text;
    }
}
