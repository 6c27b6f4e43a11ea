#include "app/hub/CoreAppConnectionHandler.h"
#include "engine/ui/Canvas.h"
#include "phone/PhoneFixture.h"
#include "serializer/files/SimpleFileInterface.h"
#include "touch/Draggable.h"
#include "travel/MetroAdvertisment.h"
#include "travel/MetroHandler.h"

using namespace Framework::Custom;
using namespace Framework::Core;
using Framework::Actions::ActionTransform;

static constexpr const char* kFarm = "karrow.farm";
static constexpr const char* kStation = "Kr1MetroRoom";

/// The real station, on a tablet that has the farm, too.
class MetroTest : public PhoneFixture {
protected:
    MetroTest() {
        Install();
        GoTo(kStation);
    }
    void Install() {
        device->platform = Platform::Android;
        device->installedPackages.insert(kFarm);
    }
    /// The tablet is put aside, and used again with this app.
    void Restart(const std::string& app = "karrow.playroom") {
        device->SendPause(true);
        world = nullptr;
        device = nullptr;
        device = std::make_unique<DesktopDevice>(folder.path);
        device->package.identifier = app;
        Install();
        world = std::make_unique<TestWorld>();
        OpenTown(*world, "MainMenu");
        GoTo(kStation);
        world->StepFrames();
    }

    MetroHandler& Metro() { return *Find<MetroHandler>(); }
    MetroStationStatic& Station() { return *Find<MetroStationStatic>(); }
    std::string Board() { return Station().timerTextMesh->GetText(); }
    float TrainX() { return Find("metro-train")->GetTransform().GetLocalPosition().x; }
    bool IsOpen() { return Metro().door->clickableCollider->IsEnabled(); }
    Socket& Seat() { return *Find("seat 1")->GetComponent<Socket>(); }
    std::string WhereIs(const std::string& name) {
        const GameObject* thing = Find(name);
        return thing && thing->GetTransform().GetParent() ? thing->GetTransform().GetParent()->GetName() : "";
    }
    void Tap(Clickable& what) { what.onPointerTap({{}, 0, true, false, &what}); }
    /// The train stands at the platform with open doors, and Viktor sits in it.
    void BoardTheTrain() {
        Metro().OnDestinationChecked(2002, kStation);
        world->Run(13);
        ASSERT_TRUE(IsOpen());
        ASSERT_TRUE(Seat().TryToReceive(Find("viktor")));
        world->Run(0.5f);
    }
    std::string GetDestination() { return FindManager<SaveManager>()->GetMetroDestinationBundleId(); }
};

TEST_F(MetroTest, TheMapShowsWhereOneCanGo) {
    MetroCanvas& map = *Station().metroCanvas;
    const auto line = [&](const std::string& name) { return Find(name + " line")->GetComponent<Button>(); };
    EXPECT_FALSE(Station().metroBoard->IsActiveSelf());
    Tap(*Metro().ticketMachineClickable);
    EXPECT_TRUE(Station().metroBoard->IsActiveSelf());
    EXPECT_EQ(Station().currentStationIndicator->GetText(), "12");
    EXPECT_EQ(Station().gameIconSpriteRenderer->GetSprite()->GetName(), "town-playroom");
    map.EnableCanvas();
    EXPECT_TRUE(map.GetComponent<Canvas>()->IsEnabled());

    const MetroGameMarker& here = *map.currentMarker;
    EXPECT_EQ(here.GetName(), "playroom on sun");
    EXPECT_EQ(here.frameImage->color.r, 1);
    EXPECT_FALSE(here.checkDestinationButton->IsEnabled());
    EXPECT_TRUE(here.GetGameObject().IsActiveInHierarchy()) << "with no line chosen";
    EXPECT_FALSE(Find("farm on sun"));
    EXPECT_FALSE(line("coral")->IsEnabled()) << "nobody has the town that it leads to";
    EXPECT_TRUE(line("blue")->IsEnabled());
    EXPECT_LT(line("coral")->GetComponent<Image>()->color.a, line("blue")->GetComponent<Image>()->color.a);

    line("sun")->Click();
    EXPECT_EQ(here.GetTransform().GetParent()->GetName(), "sun stations");
    EXPECT_FALSE(Find("hearthstead on sun"));
    Find("farm on sun")->GetComponent<Button>()->Click();
    EXPECT_TRUE(Metro().goToApp);
    EXPECT_FALSE(line("sun")->GetComponent<Image>()->takesTouches);
    world->Run(1.1f);
    EXPECT_FALSE(map.GetComponent<Canvas>()->IsEnabled());
    map.EnableCanvas();
    EXPECT_TRUE(line("sun")->GetComponent<Image>()->takesTouches);
}

TEST_F(MetroTest, TakesPeopleToTheOtherTown) {
    Metro().OnDestinationChecked(2002, kStation);
    world->StepFrames();
    EXPECT_EQ(Board(), "35");
    world->Run(7.5f);
    EXPECT_EQ(Board(), "0");
    EXPECT_EQ(TrainX(), Metro().metroDefaultXPosition);
    world->Run(5.5f);
    EXPECT_NEAR(TrainX(), 4.81f, 1e-3f);
    ASSERT_TRUE(IsOpen());
    ASSERT_TRUE(Seat().TryToReceive(Find("viktor")));
    world->Run(5);
    Tap(*Metro().door);
    world->Run(1.1f);
    EXPECT_EQ(Board(), "");
    world->Run(5);
    EXPECT_EQ(device->launches, std::vector<std::string>{kFarm});

    Restart(kFarm);
    EXPECT_EQ(WhereIs("viktor"), "seat 1");
    EXPECT_EQ(Board(), "10");
    EXPECT_EQ(GetDestination(), "") << "the next visit doesn't bring it again";
    world->Run(8);
    EXPECT_TRUE(IsOpen());
    world->Run(37);
    EXPECT_EQ(TrainX(), Metro().metroDefaultXPosition);
    EXPECT_EQ(WhereIs("viktor"), "floor") << "the train goes nowhere from there";
    EXPECT_TRUE(device->launches.empty());
}

TEST_F(MetroTest, NobodyIsLostWhereverTheTrainIs) {
    for (const float seconds : {0.f, 0.5f, 1.5f, 3.f, 4.5f}) {
        BoardTheTrain();
        if (seconds > 0) Tap(*Metro().door);
        world->Run(seconds);
        Restart();
        EXPECT_EQ(WhereIs("viktor"), "floor") << seconds;
        const auto& viktor = *Find("viktor")->GetComponent<Draggable>();
        EXPECT_TRUE(viktor.draggableCollider->IsEnabled()) << seconds;
        EXPECT_FALSE(Metro().goToApp) << "the chosen town is forgotten";
        world->Run(6);
        EXPECT_EQ(TrainX(), Metro().metroDefaultXPosition) << seconds;
        EXPECT_NEAR(viktor.GetTransform().GetPosition().y, 0.35f, 0.1f) << seconds;
        EXPECT_EQ(Find("left leaf")->GetTransform().GetLocalScale().x, 1) << seconds;
        EXPECT_TRUE(Metro().clickable->IsEnabled()) << seconds;
    }
}

TEST_F(MetroTest, WhereTheAppDoesNotOpenEverybodyGetsOut) {
    BoardTheTrain();
    device->installedPackages.clear();
    Tap(*Metro().door);
    world->Run(7);
    EXPECT_EQ(TrainX(), Metro().metroDefaultXPosition);
    EXPECT_EQ(GetDestination() + FindManager<SaveManager>()->GetGoToRoomNameJSON(), "");
    EXPECT_EQ(WhereIs("viktor"), "floor");
}

TEST_F(MetroTest, WhereTheOtherTownCannotBeToldEverybodyGetsOut) {
    /// As those of a hub app that has ended.
    struct LostFiles : SimpleFileInterface {
        using SimpleFileInterface::SimpleFileInterface;
        bool DirectoryExists(const std::string&) const override { throw std::ios_base::failure("Nobody answers"); }
    };
    BoardTheTrain();
    Tap(*Metro().door);
    IFileInterface& usual = App::CoreAppConnectionHandler::GetLocalFiles();
    LostFiles lost(usual.RootPath());
    AppFileInterface::SetFileInterface(&lost);
    world->Run(7);
    AppFileInterface::SetFileInterface(&usual);
    while (world->TakeLog("Nobody answers")) {
    }
    EXPECT_TRUE(device->launches.empty());
    EXPECT_EQ(WhereIs("viktor"), "floor");
}

TEST_F(MetroTest, ATownThatNeverOpenedGetsNoTrain) {
    BoardTheTrain();
    Tap(*Metro().door);
    world->Run(7);
    EXPECT_EQ(GetDestination(), kFarm);
    LoseFocus();
    EXPECT_EQ(GetDestination() + FindManager<SaveManager>()->GetGoToRoomNameJSON(), "");
    EXPECT_EQ(WhereIs("viktor"), "floor");
}

TEST(MetroStationTest, KnowsTheEndOfATownsNumber) {
    EXPECT_EQ(MetroStationStatic::GetStationNumber(2001), "01");
    EXPECT_EQ(MetroStationStatic::GetStationNumber(7), "7");
}

TEST(MetroAdvertismentTest, PostersFollowOneAnother) {
    TestWorld world;
    auto& frame = world.Spawn<MetroAdvertisment>();
    Transform& first = world.Spawn("first").GetTransform();
    Transform& second = world.Spawn("second").GetTransform();
    frame.advertisment = {&first, &second};
    frame.startPosY = -2;
    const auto seen = [&] {
        return std::to_string(std::lround(first.GetLocalPosition().y)) + " " +
               std::to_string(std::lround(second.GetLocalPosition().y));
    };
    world.Run(2);
    EXPECT_EQ(seen(), "6 0");
    world.Run(3.5f);
    EXPECT_EQ(seen(), "0 6");
    world.Run(4);
    EXPECT_EQ(seen(), "6 0");
}
