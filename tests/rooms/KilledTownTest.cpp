#include <cstdlib>
#include <iostream>
#include <thread>

#include "ChildProcess.h"
#include "Deaths.h"
#include "rooms/TestTown.h"
#include "rooms/navigation/RoomItemSender.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

// Two apps share the rooms. One is killed in the middle of the play, at any moment, while the other one waits for its
// turn. Each time the town must open with every thing in it exactly once. When it does not, the files of the last two
// deaths are kept. A few deaths belong to the tests; for a long night:
//
//     KILLS=500 ./test KilledTown

using namespace Framework::Core;

namespace {

constexpr int kThings = 4;  // in each room at first
constexpr const char* kFolderVariable = "KILLED_TOWN_FOLDER";
constexpr const char* kAppVariable = "KILLED_TOWN_APP";

void SendThroughChute(TestTown& town, const Ref<GameObject>& thing, TestTown::Room& target) {
    static SocketTag& tag = DataAsset::Make<SocketTag>("chute");
    auto& socket = town.world.Spawn<Sockets::Socket>("chute");
    socket.tags = {&tag};
    auto& sender = socket.GetGameObject().AddComponent<Rooms::RoomItemSender>();
    sender.socket = &socket;
    sender.goToRoomName = target.GetName();
    town.world.StepFrames();
    // When the other app has had the rooms, they are read anew in this frame.
    if (thing) {
        thing->AddComponent<Sockets::DraggableSocketHandler>().tagData.push_back({&tag});
        socket.HoldMe(thing.Get());
    }
    Object::DestroyNow(&socket.GetGameObject());
}

void PlayOn(TestTown& town, Random& random) {
    TestTown::Room* const all[] = {town.kitchen, town.pond, town.street};
    TestTown::Room& other = *all[random.Integer(0, 3)];
    // The other app has reset the rooms, and this town has no main menu where the child would be now.
    if (!town.rooms->GetCurrentRoom()) return town.Enter(other);
    const std::vector<std::string> things = town.GetThings();
    GameObject* thing = things.empty() ? nullptr : town.Find(random.Pick(things));
    GameObject* second = things.empty() ? nullptr : town.Find(random.Pick(things));
    // Now and then everything goes back to where it was at first.
    if (random.Integer(0, 8) == 0) {
        town.rooms->ResetAllRooms();
        return town.Enter(other);
    }
    switch (random.Integer(0, 8)) {
        case 0:
            return town.Enter(other);
        case 1:
        case 2:
            if (thing && &other != town.rooms->GetCurrentRoom()) town.Carry(*thing, other);
            return;
        case 3:
            if (thing) thing->GetTransform().SetParent(&second->GetTransform());
            return;
        case 4:
            if (thing) thing->GetTransform().SetParent(nullptr);
            return;
        case 5:
            town.PutAside();
            return town.ComeBack();
        case 6:
            if (thing && &other != town.rooms->GetCurrentRoom()) SendThroughChute(town, thing, other);
            return;
        default: {
            // Somebody is called from another room.
            const std::string name = std::string(random.Pick(std::vector{"Kitchen", "Pond", "Street"})) + " " +
                                     std::to_string(2 * random.Integer(1, kThings / 2 + 1));
            TestTown::Room& here = *town.rooms->GetCurrentRoom();
            GameObject* called = here.GetRoomSaver().LoadShareable(town.GetTag(name));
            if (called) town.world.scenes.MoveToScene(*called, here.GetSaveScene());
        }
    }
}

/// An app of the group in a process of its own.
class PlayingApp : public ChildProcess {
public:
    PlayingApp(const std::string& folder, const std::string& name)
        : ChildProcess("KilledTown.DISABLED_PlaysUntilItIsKilled", {{kFolderVariable, folder}, {kAppVariable, name}}) {}
};

}  // namespace

TEST(KilledTown, HasEverythingExactlyOnce) {
    const TestFolder folder;
    const char* wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 8;
    Random random = Random::Unpredictable();
    Deaths deaths(folder / "files");
    auto playing = std::make_unique<PlayingApp>(folder.path, "town.first");
    for (int i = 0; i < kills; ++i) {
        const std::string wrong = playing->WaitForPlay();
        ASSERT_EQ(wrong, "") << "after " << i << " kills; " << deaths.Keep();
        auto next = std::make_unique<PlayingApp>(folder.path, i % 2 ? "town.first" : "town.second");
        std::this_thread::sleep_for(std::chrono::duration<double>(random.Between(0, 0.3f)));
        next->Halt();
        playing->Kill();
        deaths.Note();
        next->GoOn();
        playing = std::move(next);
    }
    const std::string wrong = playing->WaitForPlay();
    EXPECT_EQ(wrong, "") << deaths.Keep();
}

TEST(KilledTown, DISABLED_PlaysUntilItIsKilled) {
    const char* folder = std::getenv(kFolderVariable);
    if (!folder) GTEST_SKIP() << "only the test above plays";
    TestTown town(folder, {.bundle = std::getenv(kAppVariable), .things = kThings, .shares = true});
    const std::string wrong = town.Inspect();
    std::cout << (wrong.empty() ? "playing" : wrong) << std::endl;
    ASSERT_EQ(wrong, "");
    Random random = Random::Unpredictable();
    while (true) PlayOn(town, random);
}
