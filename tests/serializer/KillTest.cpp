#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <map>
#include <random>
#include <set>

#include "SaveFixture.h"
#include "engine/graphics/Texture2D.h"

using namespace FastSerializer;

/// The system ends an app whenever it needs the memory. `--gtest_repeat=25` kills five hundred of them.
class KillTest : public SaveFixture {
protected:
    /// Makes things, adds assets with hashes from this one on, and saves rooms, until the process ends.
    [[noreturn]] void Live(int32_t hash) {
        database = OpenDatabase();
        if (!database->TryLockDatabaseFile()) _exit(1);
        database->LoadChanges();
        for (;; ++hash) {
            Texture2D& picture = *Texture2D::Create({32, 32});
            picture.SetName(std::to_string(hash));
            auto& container = DataAsset::Make<ResourcesContainer>("container");
            container.Entries = {{&picture, hash}};
            database->LoadContainerDatas(container);
            const std::string line =
                std::to_string(hash) + " " + std::to_string(database->GetIdentifier(picture.GetInstanceId())) + "\n";
            if (write(_journal, line.data(), line.size()) < 0) _exit(2);

            GameObject& room = world.Spawn("room");
            world.Spawn("cup", {}, &room.GetTransform());
            const std::vector<uint8_t> bytes = Save({&room});
            std::ofstream(folder / "staged", std::ios::binary)
                .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
            std::filesystem::rename(folder / "staged", folder / (std::to_string(hash) + ".room"));
            Leave({&room});
        }
    }
    void OpenJournal() { _journal = open((folder / "journal").c_str(), O_CREAT | O_APPEND | O_WRONLY, 0600); }
    ~KillTest() override { close(_journal); }

private:
    int _journal = -1;
};

TEST_F(KillTest, NothingThatWasSavedIsLostOrNamedTwice) {
    database = nullptr;
    OpenJournal();
    std::random_device random;
    // On a busy machine the first ones may be killed before they have saved anything.
    for (int round = 0; round < 20 || std::filesystem::is_empty(folder / "journal"); ++round) {
        const pid_t app = fork();
        if (app == 0) Live(1 + round * 1000000);
        usleep(random() % 30000);
        kill(app, SIGKILL);
        int status = 0;
        waitpid(app, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status)) << "It ended by itself with " << WEXITSTATUS(status);
    }

    database = OpenDatabase();
    ASSERT_TRUE(database->TryLockDatabaseFile());
    database->LoadChanges();
    while (world.TakeLog("has been repaired")) {
    }
    std::ifstream journal(folder / "journal");
    std::set<int32_t> numbers;
    for (int32_t hash = 0, identifier = 0; journal >> hash >> identifier;) {
        EXPECT_TRUE(numbers.insert(identifier).second) << identifier << " stands for two assets";
        auto* picture = Cast<Texture2D>(database->ReadDiskAsset(identifier));
        ASSERT_TRUE(picture) << identifier;
        EXPECT_EQ(picture->GetName(), std::to_string(hash));
        Object::DestroyNow(picture);
    }
    EXPECT_GT(numbers.size(), 0u);
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".room") continue;
        std::ifstream file(entry.path(), std::ios::binary);
        const std::vector<char> text((std::istreambuf_iterator<char>(file)), {});
        const std::vector<uint8_t> bytes(text.begin(), text.end());
        SerializationReader reader(bytes.data(), static_cast<int32_t>(bytes.size()));
        reader.ReadIntList();
        DeserializationTree tree(reader, *database);
        tree.ReadHeaders();
        EXPECT_EQ(tree.GetLoadedObjects().GetCount(), 4) << "two objects and their transforms";
        for (const ObjectDeserializeData& record : tree.GetLoadedObjects())
            EXPECT_TRUE(numbers.insert(record.GetRuntimeIdentifier()).second)
                << record.GetRuntimeIdentifier() << " stands for two objects";
    }
    EXPECT_GT(database->GetIdentifier(world.Spawn("next").GetInstanceId()), *numbers.rbegin());
}
