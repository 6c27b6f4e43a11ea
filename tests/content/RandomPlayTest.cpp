#include "content/OpenTown.h"
#include "content/RandomPlayer.h"

// Plays in every room of the town by chance. A few plays belong to the tests; for a long night, or one play again:
//
//     PLAYS=5000 ./test RandomPlay
//     PLAYS=1234-1234 ./test RandomPlay

class RandomPlayTest : public testing::TestWithParam<std::string> {};

TEST_P(RandomPlayTest, LosesNothing) {
    int first = 1, last = 2;
    if (const char* wanted = std::getenv("PLAYS"))
        if (std::sscanf(wanted, "%d-%d", &first, &last) == 1) last = std::exchange(first, 1);
    for (int seed = first; seed <= last; ++seed) RandomPlayer(GetParam(), seed).Play();
}

INSTANTIATE_TEST_SUITE_P(Town, RandomPlayTest, testing::ValuesIn(FindRoomNames()),
                         [](const auto& play) { return play.param; });
