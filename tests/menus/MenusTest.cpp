#include "TestDisplay.h"
#include "TestFolder.h"
#include "ambience/MenuBackgroundController.h"
#include "app/ads/TestAds.h"
#include "app/gate/ParentalGate.h"
#include "app/ui/SafeAreaOffsetSize.h"
#include "app/ui/UIObject.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Screen.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "menus/MenuManager.h"
#include "menus/SimpleMenuUIController.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The real town, with its menus.
class MenusTest : public testing::Test {
protected:
    MenusTest() {
        TestDisplay();
        device = std::make_unique<DesktopDevice>(folder.path);
        OpenTown(world, "Kitchen");
        menus = FindManager<MenuManager>();
    }
    /// Until the room is shown, with its menus.
    void Arrive() {
        bool isThere = false;
        auto* rooms = FindManager<RoomManager>();
        rooms->OnRoomLoaded.Add(rooms, [&](Room*) { isThere = true; });
        for (int i = 0; i < 300 && !isThere; ++i) world.StepFrames();
        rooms->OnRoomLoaded.RemoveLastOf(rooms);
    }
    void GoTo(Room::RoomTypes type) {
        auto* rooms = FindManager<RoomManager>();
        rooms->SaveUnloadAndGoToRoom(rooms->FindRoom(type), -1);
        Arrive();
    }
    static bool IsShown(const BaseMenuItem* menu) { return menu->GetGameObject().IsActiveInHierarchy(); }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    TestWorld world;
    MenuManager* menus = nullptr;
};

TEST_F(MenusTest, EachRoomHasTheMenusThatItAsksFor) {
    const auto look = [this] { return std::pair(IsShown(menus->GetMenuMain()), IsShown(menus->GetMenuReset())); };
    EXPECT_EQ(look(), std::pair(true, false));
    GoTo(Room::RoomTypes::MainMenu);
    EXPECT_EQ(look(), std::pair(false, true));
    menus->ChangeMenuToPreset(MenuPreset::Disabled);
    EXPECT_EQ(look(), std::pair(false, false));
    menus->ChangeMenuToPreset(static_cast<MenuPreset>(7));
    EXPECT_TRUE(world.TakeLog("MenuManager 7 not defined!"));
    EXPECT_EQ(look(), std::pair(false, false));
}

TEST_F(MenusTest, TheTownIsResetOnlyByAFingerThatStays) {
    GoTo(Room::RoomTypes::MainMenu);
    MenuReset& reset = *menus->GetMenuReset();
    std::string heard;
    reset.OnResetBegin.Add(&reset, [&] { heard += "begin "; });
    reset.OnResetEnd.Add(&reset, [&] { heard += "end "; });
    reset.OnResetInterrupted.Add(&reset, [&] { heard += "interrupted "; });
    const int frames = static_cast<int>(reset.GetHoldLength() * 30);
    const auto press = [&] { reset.OnPointerDown({}); };

    press();
    world.StepFrames(frames - 3);
    reset.OnPointerUp({});
    EXPECT_EQ(heard, "begin interrupted ");

    // A finger that nobody sees lifting does not count on.
    heard = "";
    press();
    reset.Hide();
    reset.Show();
    world.StepFrames(2 * frames);
    EXPECT_EQ(heard, "begin interrupted ");

    heard = "";
    press();
    world.StepFrames(frames + 3);
    EXPECT_EQ(heard, "begin end interrupted ");

    reset.SetHoldLength(0);
    EXPECT_TRUE(world.TakeLog("holdLength of 0"));
    EXPECT_GT(reset.GetHoldLength(), 0);
}

TEST_F(MenusTest, TheFanLeadsBackAndChangesTheSky) {
    MenuMain& fan = *menus->GetMenuMain();
    auto* environment = FindManager<EnvironmentManager>();
    fan.Open();
    world.StepFrames(60);
    fan.GetButton(MenuMain::Item::DayNight)->Tap();
    EXPECT_FALSE(environment->IsDaytime());
    fan.GetButton(MenuMain::Item::Entrance)->Tap();
    Arrive();
    EXPECT_EQ(FindManager<RoomManager>()->GetCurrentRoom()->RoomType, Room::RoomTypes::Entrance);
    EXPECT_FALSE(fan.GetButton(MenuMain::Item::Phone)->GetGameObject().IsActiveSelf()) << "nobody looks after a phone";
}

TEST_F(MenusTest, WidgetsStepAsideForTheFanAndInTheMainMenu) {
    auto& group = world.Spawn<SimpleMenuUIController>("group");
    auto& widget = world.Spawn<RectTransform>("widget", {}, &group.GetTransform());
    auto& background = world.Spawn<Paralax>("background");
    world.Spawn<MenuBackgroundController>().menuParalax = &background;
    const auto isShown = [&] {
        world.Run(1.5f);
        return widget.GetLocalScale().x > 0.5f;
    };
    world.StepFrames();
    menus->GetMenuMain()->Open();
    EXPECT_FALSE(isShown());
    menus->GetMenuMain()->Close(0, true, true);
    EXPECT_TRUE(isShown());
    GoTo(Room::RoomTypes::MainMenu);
    EXPECT_FALSE(isShown());
    EXPECT_TRUE(background.GetGameObject().IsActiveSelf());
    GoTo(Room::RoomTypes::Entrance);
    EXPECT_TRUE(isShown());
    EXPECT_FALSE(background.GetGameObject().IsActiveSelf());
}

TEST_F(MenusTest, SomeElementsAreSeenOnlyInTheMainMenu) {
    GoTo(Room::RoomTypes::MainMenu);
    auto& element = world.Spawn<Framework::UI::UIObject>();
    element.HideWhenFocusLost = element.ShowWhenFocusGained = element.HideWhenNotInMainMenu = true;
    world.StepFrames(2);
    for (const bool isInMenu : {true, false}) {
        device->SendFocus(false);
        EXPECT_TRUE(element.IsHidden());
        device->SendFocus(true);
        EXPECT_EQ(element.IsHidden(), !isInMenu);
        if (isInMenu) GoTo(Room::RoomTypes::Entrance);
        EXPECT_TRUE(element.IsHidden());
    }
}

TEST_F(MenusTest, LongScreensKeepWidgetsFurtherFromTheEdges) {
    const Screen before = Screen::Get();
    for (const auto& [width, isLong] : {std::pair(1900, false), {2000, true}}) {
        Screen::Get().SetSize({width, 900});
        auto& sizes = world.Spawn<Framework::UI::SafeAreaOffsetSize>();
        auto& column = world.Spawn<ColumnLayout>("column");
        auto& row = world.Spawn<RowLayout>("row");
        auto& arrow = world.Spawn<RectTransform>("arrow");
        sizes._uiVerticalSafeAreaHolder = {&column};
        sizes._uiHorizontalSafeAreaHolder = {&row};
        sizes._fuelArrow = &arrow;
        world.StepFrames();
        EXPECT_EQ(column.padding.left > 0, isLong);
        EXPECT_EQ(row.padding.right, column.padding.left);
        GoTo(isLong ? Room::RoomTypes::MainMenu : Room::RoomTypes::Entrance);
        world.Run(0.5f);
        EXPECT_EQ(arrow.GetAnchoredPosition().x, isLong ? 0 : 40);
    }
    Screen::Get() = before;
}

TEST_F(MenusTest, ThePrivacyPolicyIsForGrownUps) {
    GoTo(Room::RoomTypes::MainMenu);
    auto* button = world.scenes.FindObject("privacy")->GetComponent<Button>();
    const auto answer = [&](int mistake) {
        button->Click();
        world.StepFrames(5);
        for (auto* gate : Engine::Object::FindEverywhere<ParentalGate>()) {
            if (!gate->IsActiveAndEnabled()) continue;
            const int sum = std::stoi(gate->_numberTexts[0]->text) + std::stoi(gate->_numberTexts[1]->text);
            gate->allowedMistakes = 0;
            gate->_buttons[static_cast<size_t>((sum - 1 + mistake) % 9)]->Click();
        }
        world.StepFrames(60);
        return device->openedLinks.size();
    };
    EXPECT_EQ(answer(1), 0u);
    EXPECT_EQ(answer(0), 1u);

    // It does not stay in front of another room.
    button->Click();
    world.StepFrames(5);
    EXPECT_TRUE(world.scenes.FindObject("gate close"));
    GoTo(Room::RoomTypes::Entrance);
    EXPECT_FALSE(world.scenes.FindObject("gate close"));
    EXPECT_FALSE(button->GetGameObject().IsActiveInHierarchy());
}

TEST_F(MenusTest, ABannerHidesNoMenu) {
    const auto getTop = [&] { return menus->GetMenuMain()->GetComponent<RectTransform>()->GetAnchoredPosition().y; };
    const float top = getTop();
    Framework::StartTestNetwork(world, {std::make_shared<Framework::TestBanner>()});
    Framework::FreemiumAds::ShowBannerAd();
    EXPECT_EQ(getTop(), top - 95);
    Framework::FreemiumAds::HideBannerAd();
    EXPECT_EQ(getTop(), top);
}
