#include "TestDisplay.h"
#include "TestFolder.h"
#include "characters/OutfitBase.h"
#include "characters/drawer/MenuCharacter.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "menus/MenuManager.h"
#include "online/RecordingServices.h"
#include "online/play/InGameAnalyticsManager.h"

using namespace Framework::Core;
using namespace Framework::Custom;

TEST(InGameAnalytics, TellsWhatIsPlayedWith) {
    TestDisplay();
    const TestFolder folder;
    DesktopDevice device(folder.path);
    device.time = DateTime(2026, 12, 24, 18, 30, 0, 3600);
    RecordingServices services;
    TestWorld world;
    OpenTown(world, "Kitchen");
    ASSERT_FALSE(services.events.empty());
    EXPECT_EQ(services.events.front(), "outfit name=star-shirt") << "what people wear in the room";
    EXPECT_EQ(services.events.back(), "screen_view room_name=Kitchen");
    services.events.clear();

    MenuMain& menu = *FindManager<MenuManager>()->GetMenuMain();
    menu.Open();
    world.StepFrames(60);
    menu.GetButton(MenuMain::Item::DayNight)->Tap();
    auto& drawer = *Cast<MenuCharacter>(FindManager<MenuManager>()->GetMenuCharacter());
    auto& finn = *world.scenes.FindObject("finn")->GetComponent<CharacterController>();
    drawer.OnCharacterRemoved(&finn);
    OutfitBase::OnReported("red_dress");

    auto& game = world.Spawn<MiniGameBase>("game");
    game.GameName = "Ping Pong";
    auto* rooms = FindManager<RoomManager>();
    rooms->OnRoomLoaded(rooms->GetCurrentRoom());
    rooms->OnRoomLoaded(rooms->GetCurrentRoom());
    game.StartGame();
    game.StopGame(3, 7);
    game.StopGame(4, 7);
    EXPECT_TRUE(world.TakeLog("RunningMiniGames"));
    EXPECT_EQ(services.events,
              (std::vector<std::string>{"Menu_Open", "Menu_night", "CharacterRemovedFromMenu character=finn",
                                        "outfit name=red_dress", "screen_view room_name=Kitchen",
                                        "screen_view room_name=Kitchen",
                                        "MiniGameStart name=Ping Pong time=12/24/2026 17:30:00 +00:00",
                                        "MiniGameStop name=Ping Pong score=3 high_score=7 time=12/24/2026"}));
    EXPECT_EQ(Services::InGameAnalyticsManager::GetCharacterName("CH_Big Dog"), "Big_Dog");
}
