#include <fstream>
#include <random>

#include "SaveFixture.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Texture2D.h"
#include "serializer/SaveParts.h"

using namespace FastSerializer;
using namespace Tests;

class DamageTest : public SaveFixture {
protected:
    ~DamageTest() override {
        while (world.TakeLog("")) {
        }
    }
};

/// Room files lie in a folder that other apps write too. Whatever is in them: an error and a log line at most.
TEST_F(DamageTest, NoFileCanBreakTheGame) {
    GameObject& table = world.Spawn("table");
    Cake& cake = world.Spawn<Cake>("cake", {}, &table.GetTransform());
    cake.guests = {"Mia", "Tom"};
    cake.layers = {{"cream", 1, &table, {{"nuts", 2, nullptr, {}}}}};
    cake.plates = {&table, nullptr};
    cake.cutters = {Cake::Shape::Round};
    cake.rise = AnimationCurve::EaseInOut();
    const std::vector<uint8_t> sound = Save({&table});
    Leave({&table});

    std::mt19937 random(7);
    auto upTo = [&](size_t end) { return std::uniform_int_distribution<size_t>(0, end - 1)(random); };
    const uint8_t harmful[] = {0x00, 0x01, 0x7F, 0x80, 0xFF, 0xFE, 0x10};
    int refused = 0;
    for (int round = 0; round < 3000; ++round) {
        std::vector<uint8_t> bytes = sound;
        if (round % 3 == 0) bytes.resize(upTo(bytes.size()));
        for (size_t i = 0, changes = round % 3 ? 1 + upTo(6) : 0; i < changes && !bytes.empty(); ++i)
            bytes[upTo(bytes.size())] = harmful[upTo(std::size(harmful))];
        std::vector<GameObject*> unlinked;
        try {
            Load(bytes, &unlinked);
        } catch (const std::exception&) {
            ++refused;
        }
        for (Scene scene : world.scenes.GetLoaded())
            for (GameObject* root : std::vector(scene.GetRoots())) Object::DestroyNow(root);
        database->CleanInstancesCache();
        if (round % 50 == 0) world.StepFrames();
    }
    EXPECT_GT(refused, 100);
    EXPECT_EQ(Load(sound).size(), 1u) << "and the sound file still loads";
}

TEST_F(DamageTest, NoAssetFileCanBreakTheGame) {
    auto& container = DataAsset::Make<ResourcesContainer>("container");
    Texture2D& texture = *Texture2D::Create({4, 4});
    AudioClip& clip = AudioClip::Create("ding", 1, 8000, std::vector<float>(50, 0.5f));
    container.Entries = {{&texture, 11}, {&clip, 12}};
    database->LoadContainerDatas(container);
    database = nullptr;
    std::ifstream file(folder / "DiskAssets.asset", std::ios::binary);
    const std::vector<char> sound((std::istreambuf_iterator<char>(file)), {});

    std::mt19937 random(3);
    for (int round = 0; round < 500; ++round) {
        std::vector<char> bytes = sound;
        if (round % 4 == 0)
            bytes.resize(random() % bytes.size());
        else
            for (int i = 0; i < 3; ++i)
                bytes[random() % std::min<size_t>(bytes.size(), 80)] = static_cast<char>(random());
        std::ofstream(folder / "DiskAssets.asset", std::ios::binary)
            .write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        database = OpenDatabase();
        ASSERT_TRUE(database->TryLockDatabaseFile());
        try {
            database->LoadChanges();
            for (int32_t identifier : {-1, -2, -3}) database->ReadDiskAsset(identifier);
        } catch (const std::exception&) {
        }
        database = nullptr;
        if (round % 50 == 0) world.StepFrames();
    }
}
