#include <gtest/gtest.h>
#include <poll.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <thread>

#include "ChildProcess.h"
#include "app/hub/CoreAppConnectionHandler.h"
#include "engine/core/Guard.h"
#include "engine/device/Files.h"
#include "rooms/TestTown.h"
#include "rooms/saving/SaveManager.h"

// Apps of one tablet, each in a process of its own. The hub app keeps the rooms for all while it can be reached; without
// it each app has its own town. One is played with at a time. In the second test they are killed at any moment, also
// the hub behind somebody's back; for a long night:
//
//     KILLS=500 ./test SharedTown

using namespace Framework::Core;

namespace {

constexpr int kThingsInRoom = 3;
constexpr const char* kTabletVariable = "SHARED_TOWN_TABLET";
constexpr const char* kBundleVariable = "SHARED_TOWN_APP";

// The child's side ---------------------------------------------------------------------------------------------------

class SharedApp {
public:
    SharedApp(std::string tablet, std::string bundle)
        : _tablet(std::move(tablet)), _bundle(std::move(bundle)), _services(Files::Join({_tablet, "services"})) {
        // Others can use its files also while nobody plays with it.
        const std::string files = Files::Join({_tablet, "apps", _bundle, "files"});
        Files::CreateFolder(files);
        _services.Start(_bundle, files);
    }

    std::string Do(const std::string& order) {
        const size_t space = order.find(' ');
        const std::string what = order.substr(0, space),
                          about = space == std::string::npos ? "" : order.substr(space + 1);
        if (what == "front") {
            if (_town)
                _town->ComeBack();
            else
                _town = std::make_unique<TestTown>(
                    _tablet,
                    TestTown::Options{.bundle = _bundle, .things = kThingsInRoom, .shares = true, .boots = true});
            return dynamic_cast<SimpleFileInterface*>(AppFileInterface::GetFileInterface()) ? "alone" : "linked";
        }
        if (what == "aside") _town->PutAside();
        if (what == "glance") {
            // Back and away again within one frame.
            _town->device.SendPause(false);
            _town->device.SendPause(true);
        }
        if (what == "inspect") return _town->Inspect();
        if (what == "enter") _town->Enter(GetRoom(about));
        if (what == "carry") _town->Carry(*_town->Find(about), *_town->pond);
        if (what == "ask") _town->saves->SetGoToRoomInfo(about, 0.5f);
        if (what == "reset") _town->rooms->ResetAllRooms();
        if (what == "play") PlayUntilSpokenTo();
        const Rooms::Room* room = _town->rooms ? _town->rooms->GetCurrentRoom() : nullptr;
        std::string answer = room ? room->GetName() + ":" : "nowhere";
        if (room)
            for (const std::string& thing : _town->GetThings()) answer += " " + thing;
        return answer;
    }

private:
    Rooms::Room& GetRoom(const std::string& name) {
        return name == "Kitchen" ? *_town->kitchen : name == "Pond" ? *_town->pond : *_town->street;
    }
    void PlayUntilSpokenTo() {
        Random random = Random::Unpredictable();
        pollfd input{STDIN_FILENO, POLLIN, 0};
        while (poll(&input, 1, 0) == 0) {
            Rooms::Room& other = *random.Pick(std::vector{_town->kitchen, _town->pond, _town->street});
            const bool isSomewhere = _town->rooms && _town->rooms->GetCurrentRoom();
            const std::vector<std::string> things = isSomewhere ? _town->GetThings() : std::vector<std::string>();
            const int choice = random.Integer(0, 12);
            // The hub may just have ended. In the game, too, an error costs no more than what the child wanted.
            if (choice == 0 && isSomewhere) Guarded(nullptr, "No reset", [&] { _town->rooms->ResetAllRooms(); });
            if (choice == 1) {
                _town->PutAside();
                _town->ComeBack();
            } else if (choice > 5 && !things.empty() && &other != _town->rooms->GetCurrentRoom()) {
                _town->Carry(*_town->Find(random.Pick(things)), other);
            } else if (_town->rooms) {
                _town->Enter(other);
            }
        }
    }

    std::string _tablet, _bundle;
    DesktopFileServices _services;
    std::unique_ptr<TestTown> _town;
};

/// Letter by letter, so that what comes behind it is still seen by those who wait for it.
bool ReadOrder(std::string& order) {
    order.clear();
    for (char letter = 0; read(STDIN_FILENO, &letter, 1) == 1; order += letter)
        if (letter == '\n') return true;
    return false;
}

// The test's side ----------------------------------------------------------------------------------------------------

/// Returns in the middle of a save: when so many things have happened in the folder of the rooms, or the time is over.
void WaitForSave(const std::string& store, int changes, std::chrono::milliseconds longest) {
    const int watch = inotify_init1(IN_CLOEXEC);
    inotify_add_watch(watch, (store + "/Karrow-0.0.1/Rooms").c_str(), IN_CREATE | IN_DELETE | IN_MOVED_TO | IN_MODIFY);
    const auto end = std::chrono::steady_clock::now() + longest;
    pollfd news{watch, POLLIN, 0};
    while (changes > 0) {
        const auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - std::chrono::steady_clock::now());
        alignas(inotify_event) char events[4096];
        if (left.count() <= 0 || poll(&news, 1, static_cast<int>(left.count())) != 1) break;
        const ssize_t size = read(watch, events, sizeof(events));
        for (ssize_t at = 0; at < size; --changes)
            at += static_cast<ssize_t>(sizeof(inotify_event)) + reinterpret_cast<inotify_event*>(events + at)->len;
    }
    close(watch);
}

class AppOfTablet : public ChildProcess {
public:
    AppOfTablet(const std::string& tablet, const std::string& bundle)
        : ChildProcess("SharedTown.DISABLED_PlaysBesideOthers",
                       {{kTabletVariable, tablet}, {kBundleVariable, bundle}}) {
        EXPECT_EQ(Hear(), "ready");
    }
    std::string Do(const std::string& order) {
        WriteLine(order);
        return Hear();
    }
    std::string Hear() {
        std::string others;
        while (const std::optional<std::string> line = ReadLine()) {
            if (line->starts_with("> ")) return line->substr(2);
            others += *line + "\n";
        }
        return "It has ended: " + others;
    }
};

}  // namespace

TEST(SharedTown, IsOneForAllAppsWhileTheHubIsThere) {
    const TestFolder tablet;
    AppOfTablet farm(tablet.path, "town.farm");
    EXPECT_EQ(farm.Do("front"), "alone");
    EXPECT_EQ(farm.Do("carry Street 1"), "Pond: Pond 1 Pond 2 Pond 3 Street 1");
    farm.Do("aside");

    // The hub app begins with the town that is there, and the farm moves in.
    auto hub = std::make_unique<AppOfTablet>(tablet.path, "town.hub");
    hub->Do("front");
    EXPECT_EQ(hub->Do("enter Pond"), "Pond: Pond 1 Pond 2 Pond 3 Street 1");
    hub->Do("enter Kitchen");
    hub->Do("carry Kitchen 3");
    hub->Do("aside");
    EXPECT_EQ(farm.Do("front"), "linked");
    EXPECT_EQ(farm.Do("enter Pond"), "Pond: Kitchen 3 Pond 1 Pond 2 Pond 3 Street 1");

    // What one saves, the others see; one sends the child to a room of another.
    farm.Do("enter Street");
    farm.Do("aside");
    AppOfTablet beach(tablet.path, "town.beach");
    EXPECT_EQ(beach.Do("front"), "linked");
    EXPECT_EQ(beach.Do("carry Street 2"), "Pond: Kitchen 3 Pond 1 Pond 2 Pond 3 Street 1 Street 2");
    beach.Do("ask Kitchen");
    beach.Do("aside");
    farm.Do("front");
    EXPECT_EQ(farm.Do("look"), "Kitchen: Kitchen 1 Kitchen 2");
    EXPECT_EQ(farm.Do("inspect"), "");

    // A reset reaches everybody.
    farm.Do("reset");
    farm.Do("enter Kitchen");
    farm.Do("aside");
    for (AppOfTablet* app : {hub.get(), &beach}) {
        app->Do("front");
        EXPECT_EQ(app->Do("enter Pond"), "Pond: Pond 1 Pond 2 Pond 3");
        app->Do("aside");
    }

    // The hub is gone in the middle of the play: the next door leads into the farm's own town from before, and later the
    // common one is back. Calls that fail on the way reset neither.
    farm.Do("front");
    farm.Do("carry Kitchen 1");
    farm.Do("enter Street");
    hub->Kill();
    farm.Do("carry Street 3");
    EXPECT_EQ(farm.Do("enter Pond"), "Pond: Pond 1 Pond 2 Pond 3 Street 1");
    farm.Do("aside");
    EXPECT_EQ(farm.Do("front"), "alone");
    EXPECT_EQ(farm.Do("inspect"), "");
    farm.Do("aside");
    hub = std::make_unique<AppOfTablet>(tablet.path, "town.hub");
    farm.Do("glance");
    EXPECT_EQ(farm.Do("front"), "linked");
    EXPECT_EQ(farm.Do("enter Pond"), "Pond: Kitchen 1 Pond 1 Pond 2 Pond 3");
    EXPECT_EQ(farm.Do("inspect"), "");
    farm.Do("aside");

    // A save that nobody can bring to its end keeps no child from playing.
    const std::string journal = tablet / "apps/town.hub/files/SaveInProgress/";
    Files::ReplaceText(journal + "0", "");
    Files::ReplaceText(journal + "changes.json", R"({"entries":[{"path":"Karrow-0.0.1/Rooms","content":"0"}]})");
    EXPECT_EQ(farm.Do("front"), "alone");
    EXPECT_EQ(farm.Do("inspect"), "");
    farm.Do("aside");
    Files::Delete(journal + "changes.json");
    EXPECT_EQ(farm.Do("front"), "linked");
    EXPECT_EQ(farm.Do("inspect"), "");
}

TEST(SharedTown, OpensAtWhateverMomentTheHubEnds) {
    // Each line that is noted while the farm opens is such a moment, until it has opened before the hub ends.
    for (int moment = 1, noted = moment; noted >= moment; ++moment) {
        const TestFolder tablet;
        DesktopFileServices services(tablet / "services");
        Files::CreateFolder(tablet / "apps/town.hub/files");
        services.Start("town.hub", tablet / "apps/town.hub/files");
        noted = 0;
        const int listener = Log::Listen([&](const LogEntry&) {
            if (++noted == moment) services.End("town.hub");
        });
        const auto furnish = [](GameObject&, const std::string& room) { Log::Info(room + " is new"); };
        TestTown town(tablet.path, {.bundle = "town.farm", .furnish = furnish, .boots = true});
        Log::StopListening(listener);
        const auto isOpen = [&] { return town.rooms && town.rooms->GetCurrentRoom() && !town.rooms->IsLoadingRoom(); };
        for (int i = 0; i < 1000 && !isOpen(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            town.Wait();
        }
        EXPECT_EQ(isOpen() ? town.Inspect() : "It does not open", "") << "The hub ended at line " << moment;
        while (town.world.TakeLog("")) {
        }
    }
}

TEST(SharedTown, HasEverythingOnceInEachStoreWhoeverIsKilled) {
    const TestFolder tablet;
    const char* wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 6;
    Random random = Random::Unpredictable();
    const auto wait = [&](float longest) {
        std::this_thread::sleep_for(std::chrono::duration<double>(random.Between(0, longest)));
    };
    const std::vector<std::string> names{"town.hub", "town.farm", "town.beach"};
    std::map<std::string, std::unique_ptr<AppOfTablet>> apps;
    for (int killed = 0; killed < kills;) {
        for (const std::string& name : names)
            if (!apps[name] && random.Integer(0, 4) > 0) apps[name] = std::make_unique<AppOfTablet>(tablet.path, name);
        const std::string& name = random.Pick(names);
        std::unique_ptr<AppOfTablet>& front = apps[name];
        if (!front) continue;
        // Now and then the hub's data were cleared, and the town is taken over from somebody.
        if (!apps["town.hub"] && random.Integer(0, 6) == 0) Files::DeleteFolder(tablet / "apps/town.hub/files");
        front->WriteLine("front");
        if (random.Integer(0, 5) == 0) {
            wait(0.3f);
            front = nullptr;
            ++killed;
            continue;
        }
        const std::string found = front->Hear();
        ASSERT_EQ(front->Do("inspect"), "") << name << ", " << found << ", after " << killed << " kills";
        front->WriteLine("play");
        const std::string store = found == "linked" ? "town.hub" : name;
        WaitForSave(tablet / ("apps/" + store + "/files"), random.Integer(1, 30), std::chrono::milliseconds(500));
        const int choice = random.Integer(0, 4);
        if (choice == 0) {
            // The hub goes, and the child plays on.
            killed += apps["town.hub"] != nullptr;
            apps["town.hub"] = nullptr;
            wait(0.1f);
        } else if (choice < 3) {
            front = nullptr;
            ++killed;
        }
        if (!front) continue;
        front->WriteLine("aside");
        const std::string answer = front->Hear() + front->Hear();
        ASSERT_EQ(answer.find("It has ended"), std::string::npos) << answer << name << " after " << killed << " kills";
    }
}

TEST(SharedTown, DISABLED_PlaysBesideOthers) {
    const char* tablet = std::getenv(kTabletVariable);
    if (!tablet) GTEST_SKIP() << "only the tests above play";
    SharedApp app(tablet, std::getenv(kBundleVariable));
    std::cout << "> ready" << std::endl;
    for (std::string order; ReadOrder(order);) std::cout << "> " + app.Do(order) << std::endl;
    _exit(0);
}
