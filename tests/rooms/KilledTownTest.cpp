#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <iostream>
#include <thread>

#include "rooms/TestTown.h"

// The battery dies in the middle of the play, again and again, at any moment. Each time the town must open with every
// thing in it exactly once. A few deaths belong to the tests; for a long night:
//
//     KILLS=500 ./test KilledTown

using namespace Framework::Core;

namespace {

constexpr int kThings = 4;  // in each room at first
constexpr const char* kFolderVariable = "KILLED_TOWN_FOLDER";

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

void PlayOn(TestTown& town, Random& random) {
    TestTown::Room* const all[] = {town.kitchen, town.pond, town.street};
    TestTown::Room& other = *all[random.Integer(0, 3)];
    const std::vector<std::string> things = town.GetThings();
    GameObject* thing = things.empty() ? nullptr : town.Find(random.Pick(things));
    GameObject* second = things.empty() ? nullptr : town.Find(random.Pick(things));
    switch (random.Integer(0, 7)) {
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

pid_t StartPlay(const std::string& folder, int& output) {
    int ends[2];
    if (pipe(ends) != 0) return -1;
    setenv(kFolderVariable, folder.c_str(), 1);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_addclose(&actions, ends[0]);
    std::string program = std::filesystem::read_symlink("/proc/self/exe").string();
    std::string filter = "--gtest_filter=KilledTown.DISABLED_PlaysUntilItIsKilled",
                all = "--gtest_also_run_disabled_tests";
    char* arguments[] = {program.data(), filter.data(), all.data(), nullptr};
    unsetenv("GTEST_TOTAL_SHARDS");
    pid_t child = -1;
    posix_spawn(&child, program.c_str(), &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    output = ends[0];
    return child;
}

}  // namespace

TEST(KilledTown, HasEverythingExactlyOnce) {
    const TestFolder folder;
    const char* wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 8;
    Random random = Random::Unpredictable();
    for (int i = 0; i < kills; ++i) {
        int output = -1;
        const pid_t child = StartPlay(folder.path, output);
        ASSERT_GT(child, 0);
        // It looks around first, then says that it plays.
        std::string said;
        char letter = 0;
        while (said.find("playing\n") == said.npos && read(output, &letter, 1) == 1) said += letter;
        const bool isPlaying = said.find("playing\n") != said.npos;
        std::this_thread::sleep_for(std::chrono::duration<double>(random.Between(0, 0.3f)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(output);
        ASSERT_TRUE(isPlaying) << "after " << i << " kills: " << said;
    }
}

TEST(KilledTown, DISABLED_PlaysUntilItIsKilled) {
    const char* folder = std::getenv(kFolderVariable);
    if (!folder) GTEST_SKIP() << "only the test above plays";
    TestTown town(folder, {.things = kThings, .shares = true});
    const std::string wrong = Inspect(town);
    std::cout << (wrong.empty() ? "playing" : wrong) << std::endl;
    ASSERT_EQ(wrong, "");
    Random random = Random::Unpredictable();
    while (true) PlayOn(town, random);
}
