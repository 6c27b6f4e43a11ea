#include "testtools/ManualTest.h"

#include "app/GameInformations.h"
#include "app/texts/Localization.h"
#include "characters/Outfit.h"
#include "content/TownFixture.h"
#include "engine/ui/Text.h"
#include "parts/CarriedThings.h"
#include "rooms/RoomSaver.h"
#include "testtools/AppSimulationsTest.h"
#include "testtools/TeoriticalManualTest.h"

using namespace Framework::Core;
using namespace Framework::FrameworkTests;
using Framework::Custom::CharacterBase;
using Framework::Custom::CharacterController;
using Framework::Custom::Outfit;
using Framework::UI::Localization;

class ManualTestTest : public TownFixture {
protected:
    ManualTestTest() : TownFixture("Laundry") {
        world->scenes.LoadAdditive("test panel");
        world->StepFrames(2);
        panel = world->scenes.FindFirst<ManualTest>();
    }

    void Click(const std::string& name) { Find(name)->GetComponent<Button>()->Click(); }
    void OpenPanel() {
        panel->toggleButton->Click();
        panel->toggleButton->Click();
    }
    bool IsOpen() const { return panel->mainPanel->IsActiveSelf(); }
    /// What the panel's log says, line by line.
    std::vector<std::string> GetLines() const {
        std::vector<std::string> lines;
        for (const auto* text :
             panel->logContentParent->GetGameObject().GetComponentsInChildren<Text>(Include::Inactive))
            lines.push_back(text->text);
        return lines;
    }
    /// By the button with the room's name on that page.
    void Carry(const std::string& room) {
        Click("carry");
        world->StepFrames();
        for (Transform* parent = &Find("places")->GetTransform(); Transform * button : GetChildren(*parent))
            if (button->GetName() == room) return Arrive([&] { button->GetComponent<Button>()->Click(); });
        ADD_FAILURE() << "No way to " << room;
    }
    static std::vector<Transform*> GetChildren(const Transform& parent) {
        std::vector<Transform*> children;
        for (int i = 0; i < parent.GetChildCount(); ++i) children.push_back(parent.GetChild(i));
        return children;
    }

    ManualTest* panel;
};

TEST_F(ManualTestTest, TwoQuickTapsOpenThePanelAndOneClosesIt) {
    panel->toggleButton->Click();
    world->Run(0.6f);
    panel->toggleButton->Click();
    EXPECT_FALSE(IsOpen());
    world->Run(0.3f);
    panel->toggleButton->Click();
    EXPECT_TRUE(IsOpen());
    panel->toggleButton->Click();
    EXPECT_FALSE(IsOpen());
    // Two fingers do the same.
    for (const int finger : {0, 1, 0, 1}) panel->HandlePointerDown(finger);
    panel->HandlePointerUp(1);
    EXPECT_TRUE(IsOpen());
}

TEST_F(ManualTestTest, LitterIsCarriedAwayDestroyedAndComesHomeUnlessSomebodyHoldsIt) {
    std::vector<Ref<Draggable>> litter = TestModuleBase::GetEveryLegitDraggableFromScene();
    std::erase_if(litter, [](const auto& item) { return !TestModuleBase::IsDisposable(*item); });
    ASSERT_GE(litter.size(), 3u);
    const std::string held = litter[0]->GetName();
    auto* person = world->scenes.FindFirst<CharacterController>();
    ASSERT_TRUE(person->socketData.handRight->TryToReceive(&litter[0]->GetGameObject()));
    // What lies on another piece goes along with that one.
    litter[2]->GetTransform().SetParent(&litter[1]->GetTransform());
    world->Run(1);

    OpenPanel();
    Carry("Bedroom");
    const std::string count = std::to_string(litter.size() - 2);
    EXPECT_EQ(GetLines(), (std::vector{count + " Draggables transferred", std::string("0 Came back to respawn")}));
    Click("destroy");
    Click("destroy carried");
    EXPECT_EQ(GetLines().back(), count + " Draggables destroyed");
    EXPECT_FALSE(panel->destroyTransferedButton->interactable);
    GoTo("Laundry");
    EXPECT_EQ(GetLines(), std::vector{count + " Came back to respawn"});
    EXPECT_NE(Find(held), nullptr);
}

TEST_F(ManualTestTest, ThePanelHearsOfRoomsAlsoAfterTheGameHasStartedAnew) {
    ManagerRunner::FindManagerRunner()->ReloadGame();
    world->StepFrames(5);
    WaitForRoom(*world);
    panel->ClearLogContent();
    world->StepFrames();
    GoTo("Kitchen");
    EXPECT_EQ(GetLines(), std::vector<std::string>{"0 Came back to respawn"});
    OpenPanel();
    EXPECT_EQ(panel->roomButtonsParent->GetChildCount(), FindManager<RoomManager>()->Rooms.size());
}

TEST_F(ManualTestTest, PretendedAppsAreNotedOnceForEachChange) {
    OpenPanel();
    Click("apps");
    world->StepFrames();
    Click("show apps");
    const auto* page = world->scenes.FindFirst<AppSimulationsTest>();
    auto* row = world->scenes.FindFirst<AppSimulationElement>();
    int changes = 0;
    const Subscription change = row->OnSimulatedValueChanged.Add([&](int, AppSimulationElement&) { ++changes; });
    const bool wasInstalled = row->GetSimulatedIsInstalled();
    row->simulatedInstalledToggle->SetOn(!wasInstalled);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(page->GetSimulatedAppDatas()[0].simulatedIsInstalled, !wasInstalled);
    EXPECT_EQ(row->realInstalledToggle->IsOn(), wasInstalled);
}

TEST_F(ManualTestTest, TheTownSpeaksEachOfItsLanguages) {
    App::GameInformations::GetInstance()->DateOfBuild = DateTime(2026, 12, 24).ticks;
    OpenPanel();
    Click("build");
    world->StepFrames();
    const std::string& facts = Find("build facts")->GetComponent<Text>()->text;
    EXPECT_TRUE(facts.starts_with("Version 1.0 of 2026-12-24, saves ")) << facts;
    for (const auto& [language, greeting] : {std::pair("Turkish", "Selam!"), {"English", "Hello!"}}) {
        Click(language);
        EXPECT_EQ(Localization::Get("greeting_hello"), greeting);
    }
}

TEST_F(ManualTestTest, PeopleTryOnCopiesAndTheRoomIsSavedWithoutThem) {
    GoTo("MainMenu");
    GoTo("Party");
    const auto getClothes = [] {
        const Scene room = FindManager<RoomManager>()->GetCurrentRoom()->GetSaveScene();
        return SceneManager::FindAllIn<Outfit>(room, Include::Inactive);
    };
    const auto countWornPictures = [&] {
        size_t count = 0;
        for (const Outfit* outfit : getClothes()) count += outfit->GetClonedRenderers(true, true, true, true).size();
        return count;
    };
    const size_t clothes = getClothes().size(), pictures = countWornPictures();
    OpenPanel();
    Click("people");
    Click("next person");
    Socket& tried = *Find("lotte(Clone)")->GetComponent<CharacterController>()->socketData.outfit;
    EXPECT_EQ(tried.GetCount(), 0);
    for (size_t i = 0; i < clothes; ++i) {
        Find("Clothes")->GetComponentsInChildren<Button>()[1]->Click();
        world->StepFrames(2);
    }
    EXPECT_EQ(tried.GetCount(), 1);
    // Those who wear the originals still do.
    EXPECT_EQ(countWornPictures(), pictures);

    // A child gives the copy to somebody in the room.
    auto* copy = tried.ElementAt(0);
    ASSERT_TRUE(copy->DiscardFromCurrentSocket(false));
    CharacterBase& wearer = *getClothes()[0]->character;
    wearer.RemoveOutfitAll();
    ASSERT_TRUE(wearer.socketData.outfit->TryToReceive(&copy->GetGameObject()));
    EXPECT_EQ(getClothes().size(), clothes + 1);
    GoTo("Kitchen");
    GoTo("Party");
    EXPECT_EQ(getClothes().size(), clothes);
}
