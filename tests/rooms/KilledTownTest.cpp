#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <iostream>
#include <thread>

#include "rooms/TestTown.h"
#include "rooms/navigation/RoomItemTransfer.h"
#include "touch/sockets/DraggableSocketHandler.h"

// Two apps share the rooms. One is killed in the middle of the play, at any moment, while the other one waits for its
// turn. Each time the town must open with every thing in it exactly once. A few deaths belong to the tests; for a long
// night:
//
//     KILLS=500 ./test KilledTown

using namespace Framework::Core;

namespace {

constexpr int kThings = 4;  // in each room at first
constexpr const char* kFolderVariable = "KILLED_TOWN_FOLDER";
constexpr const char* kAppVariable = "KILLED_TOWN_APP";

/// What is wrong with the town; empty when everything is there once.
std::string Inspect(TestTown& town) {
    std::map<std::string, std::string> places;
    std::string wrong;
    for (TestTown::Room* room : {town.kitchen, town.pond, town.street}) {
        town.Enter(*room);
        if (town.rooms->GetCurrentRoom() != room || !room->IsLoaded()) return room->GetName() + " does not open";
        for (const std::string& thing : town.GetThings())
            if (std::string& place = places[thing]; place.empty())
                place = room->GetName();
            else
                wrong += thing + " is in " + place + " and in " + room->GetName() + ". ";
    }
    for (const char* room : {"Kitchen", "Pond", "Street"})
        for (int i = 1; i <= kThings; ++i)
            if (const std::string name = room + (" " + std::to_string(i)); !places.contains(name))
                wrong += name + " is gone. ";
    return wrong;
}

void SendThroughChute(TestTown& town, GameObject& thing, TestTown::Room& target) {
    static SocketTag& tag = DataAsset::Make<SocketTag>("chute");
    auto& socket = town.world.Spawn<Sockets::Socket>("chute");
    socket.tags = {&tag};
    auto& sender = socket.GetGameObject().AddComponent<Rooms::RoomItemSender>();
    sender.socket = &socket;
    sender.goToRoomName = target.GetName();
    town.world.StepFrames();
    thing.AddComponent<Sockets::DraggableSocketHandler>().tagData.push_back({&tag});
    socket.HoldMe(&thing);
    Object::DestroyNow(&socket.GetGameObject());
}

void PlayOn(TestTown& town, Random& random) {
    TestTown::Room* const all[] = {town.kitchen, town.pond, town.street};
    TestTown::Room& other = *all[random.Integer(0, 3)];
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
            if (thing && &other != town.rooms->GetCurrentRoom()) SendThroughChute(town, *thing, other);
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
class PlayingApp {
public:
    PlayingApp(const std::string& folder, const std::string& name) {
        int ends[2];
        if (pipe(ends) != 0) return;
        fcntl(ends[0], F_SETFD, FD_CLOEXEC);
        setenv(kFolderVariable, folder.c_str(), 1);
        setenv(kAppVariable, name.c_str(), 1);
        unsetenv("GTEST_TOTAL_SHARDS");
        unsetenv("GTEST_SHARD_INDEX");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
        posix_spawn_file_actions_addclose(&actions, ends[1]);
        std::string program = std::filesystem::read_symlink("/proc/self/exe").string();
        std::string filter = "--gtest_filter=KilledTown.DISABLED_PlaysUntilItIsKilled";
        std::string all = "--gtest_also_run_disabled_tests";
        char* arguments[] = {program.data(), filter.data(), all.data(), nullptr};
        posix_spawn(&_process, program.c_str(), &actions, nullptr, arguments, environ);
        posix_spawn_file_actions_destroy(&actions);
        close(ends[1]);
        _output = ends[0];
    }
    ~PlayingApp() { Kill(); }

    /// What it says about the town; empty once it has found everything in place and plays.
    std::string WaitForPlay() const {
        std::string said;
        char letter = 0;
        while (!said.ends_with("playing\n"))
            if (read(_output, &letter, 1) == 1)
                said += letter;
            else
                return said.empty() ? "nothing" : said;
        return {};
    }
    void Kill() {
        if (_process <= 0) return;
        kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
        close(_output);
        _process = -1;
    }

private:
    pid_t _process = -1;
    int _output = -1;
};

}  // namespace

TEST(KilledTown, HasEverythingExactlyOnce) {
    const TestFolder folder;
    const char* wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 8;
    Random random = Random::Unpredictable();
    auto playing = std::make_unique<PlayingApp>(folder.path, "town.first");
    for (int i = 0; i < kills; ++i) {
        ASSERT_EQ(playing->WaitForPlay(), "") << "after " << i << " kills";
        auto next = std::make_unique<PlayingApp>(folder.path, i % 2 ? "town.first" : "town.second");
        std::this_thread::sleep_for(std::chrono::duration<double>(random.Between(0, 0.3f)));
        playing->Kill();
        playing = std::move(next);
    }
    EXPECT_EQ(playing->WaitForPlay(), "");
}

TEST(KilledTown, DISABLED_PlaysUntilItIsKilled) {
    const char* folder = std::getenv(kFolderVariable);
    if (!folder) GTEST_SKIP() << "only the test above plays";
    TestTown town(folder, {.bundle = std::getenv(kAppVariable), .things = kThings, .shares = true});
    const std::string wrong = Inspect(town);
    std::cout << (wrong.empty() ? "playing" : wrong) << std::endl;
    ASSERT_EQ(wrong, "");
    Random random = Random::Unpredictable();
    while (true) PlayOn(town, random);
}
