#include "content/RandomPlayer.h"
#include "engine/content/ContentFiles.h"

// Plays in every room of the town by chance. A few plays belong to the tests; for a long night, or one play again:
//
//     PLAYS=5000 ./test RandomPlay
//     PLAYS=1234-1234 ./test RandomPlay

class RandomPlayTest : public testing::TestWithParam<std::string> {
public:
    /// All rooms that there are, without a world to ask.
    static std::vector<std::string> FindRooms() {
        std::vector<std::string> names;
        for (const char* file : {"assets/rooms/Room.json", "assets/rooms/StreetRoom.json"}) {
            const std::unique_ptr<JsonDocument> rooms = ContentFiles().Parse(file);
            for (const JsonNode& room : rooms->GetRoot()) {
                const JsonNode* type = room.Find("RoomType");
                if (!type || type->text != "MainMenu") names.emplace_back(room.key);
            }
        }
        return names;
    }
};

TEST_P(RandomPlayTest, LosesNothing) {
    int first = 1, last = 2;
    if (const char* wanted = std::getenv("PLAYS"))
        if (std::sscanf(wanted, "%d-%d", &first, &last) == 1) last = std::exchange(first, 1);
    for (int seed = first; seed <= last; ++seed) RandomPlayer(GetParam(), seed).Play();
}

INSTANTIATE_TEST_SUITE_P(Town, RandomPlayTest, testing::ValuesIn(RandomPlayTest::FindRooms()),
                         [](const auto& play) { return play.param; });
