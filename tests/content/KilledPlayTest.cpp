#include <cstdlib>
#include <iostream>
#include <thread>

#include "ChildProcess.h"
#include "Deaths.h"
#include "content/RandomPlayer.h"

// Children play all over the real town, and the tablet dies at any moment, often while it saves. Each time the town must
// open with everything in it exactly once. When it does not, the files of the last two deaths are kept, with what was
// done in "notes". A few deaths belong to the tests; for a long night:
//
//     KILLS=500 ./test KilledPlay

namespace {

constexpr const char* kTabletVariable = "KILLED_PLAY_TABLET";

void Sleep(float seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); }

/// A town that opens, is looked through and then played in, in a process of its own.
class PlayingTown : public ChildProcess {
public:
    explicit PlayingTown(const TestFolder& tablet)
        : ChildProcess("KilledPlay.DISABLED_PlaysUntilItIsKilled", {{kTabletVariable, tablet.path}}) {}
};

/// Plays on in one town, that many times, up to the first fault.
void PlayAndKill(int kills, Random& random) {
    const TestFolder tablet;
    Deaths deaths(tablet.path);
    for (int i = 0;; ++i) {
        if (i && random.Integer(0, 4) == 0) {
            const PlayingTown opening(tablet);
            Sleep(random.Between(0, 0.4f));
        }
        PlayingTown playing(tablet);
        const std::string wrong = playing.WaitForPlay();
        ASSERT_EQ(wrong, "") << "after " << i << " kills; " << deaths.Keep();
        if (i == kills) return;
        // The end comes at any moment, or with one of the next saves.
        const int saves = random.Integer(0, 10);
        for (int heard = 0; heard < saves;) {
            const std::optional<std::string> line = playing.ReadLine();
            if (!line) deaths.Note();
            ASSERT_TRUE(line) << "It has ended by itself; " << deaths.Keep();
            heard += *line == "saving";
        }
        Sleep(random.Between(0, saves ? 0.01f : 0.3f));
        playing.Kill();
        deaths.Note();
    }
}

}  // namespace

TEST(KilledPlay, LosesNothing) {
    constexpr int kKillsOfATown = 20;  // afterwards much is eaten or broken
    const char* wanted = std::getenv("KILLS");
    Random random = Random::Unpredictable();
    for (int kills = wanted ? std::atoi(wanted) : 3; kills > 0; kills -= kKillsOfATown)
        PlayAndKill(std::min(kills, kKillsOfATown), random);
}

TEST(KilledPlay, DISABLED_PlaysUntilItIsKilled) {
    const char* tablet = std::getenv(kTabletVariable);
    if (!tablet) GTEST_SKIP() << "only the test above plays";
    RandomPlayer player("MainMenu", Random::Unpredictable().Integer(0, 1000000), tablet);
    if (!player.FindEverything()) return;
    std::cout << "playing" << std::endl;
    player.PlayUntilKilled();
}
