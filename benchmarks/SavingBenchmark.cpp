#include <benchmark/benchmark.h>

#include <cereal/archives/binary.hpp>
#include <cereal/types/string.hpp>
#include <cereal/types/vector.hpp>
#include <filesystem>
#include <sstream>

#include "Allocations.h"
#include "TestWorld.h"
#include "engine/device/MemoryStream.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "serializer/SaveParts.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/files/SimpleFileInterface.h"
#include "serializer/streams/RuntimePrefab.h"

using namespace FastSerializer;
using Tests::Cake;

namespace {

constexpr int kObjects = 1000;

/// A room of 1,000 objects with 4 components each.
struct Room {
    TestWorld world;
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "playroom-benchmark";
    Framework::Core::SimpleFileInterface files{folder.string()};
    std::unique_ptr<RuntimeAssetDatabase> database;
    std::vector<GameObject*> roots;
    SerializationWriter writer;
    MemoryStream stream;

    Room() {
        SerializationMappings::Initialize();
        std::filesystem::create_directories(folder);
        Framework::Core::AppFileInterface::SetFileInterface(&files);
        database =
            std::make_unique<RuntimeAssetDatabase>((folder / "DiskAssets.asset").string(), (folder / "lock").string());
        database->TryLockDatabaseFile();
        database->LoadChanges();
        for (int i = 0; i < kObjects; ++i) {
            GameObject& object = world.Spawn("thing " + std::to_string(i), {static_cast<float>(i), 0, 0});
            object.AddComponent<Rigidbody2D>();
            object.AddComponent<BoxCollider2D>();
            Cake& cake = object.AddComponent<Cake>();
            cake.wish = "a wish";
            cake.guests = {"Mia", "Tom"};
            cake.twin = &cake;
            roots.push_back(&object);
        }
    }
    ~Room() {
        database = nullptr;
        Framework::Core::AppFileInterface::SetFileInterface(nullptr);
        std::filesystem::remove_all(folder);
    }
    void Save() {
        stream.bytes.clear();
        stream.Seek(0);
        RuntimePrefab::SerializeGameObjects(stream, writer, *database, roots);
    }
    void Load() {
        for (GameObject* root : roots) Object::DestroyNow(root);
        world.StepFrames();
        database->CleanInstancesCache();
        SerializationReader reader(stream.bytes.data(), static_cast<int32_t>(stream.bytes.size()));
        DeserializationTree tree(reader, *database);
        roots = RuntimePrefab::DeserializeGameObjects(tree);
    }
};

/// The same values as plain structs.
struct PlainLayer {
    std::string filling;
    float height = 0.5f;
    int decoration = 0;
    std::vector<PlainLayer> inner;
    template <class Archive>
    void serialize(Archive& a) {
        a(filling, height, decoration, inner);
    }
};
struct PlainThing {
    std::string name, tag;
    int id = 1, layer = 0, transform = 2, children = 0;
    float place[10] = {};
    int body[4] = {}, boxOwner = 0;
    float bodyNumbers[4] = {}, box[4] = {};
    bool isCut = false;
    uint8_t candles = 0;
    int64_t price = 0;
    std::string wish = "a wish";
    float at[3] = {}, icing[4] = {};
    int shape = 0, twin = 1, flavour = 0, secret = 0;
    PlainLayer bottom;
    std::vector<PlainLayer> layers;
    std::vector<std::string> guests{"Mia", "Tom"};
    std::vector<int> cutters, plates;
    std::vector<float> rise;
    template <class Archive>
    void serialize(Archive& a) {
        a(name, tag, id, layer, transform, children, place, body, boxOwner, bodyNumbers, box, isCut, candles, price,
          wish, at, icing, shape, twin, flavour, secret, bottom, layers, guests, cutters, plates, rise);
    }
};

}  // namespace

static void SaveRoom(benchmark::State& state) {
    Room room;
    room.Save();
    const int64_t before = CountAllocations();
    for (auto _ : state) room.Save();
    state.counters["allocations/object"] =
        static_cast<double>(CountAllocations() - before) / static_cast<double>(state.iterations()) / kObjects;
    state.counters["bytes"] = static_cast<double>(room.stream.bytes.size());
}
BENCHMARK(SaveRoom)->Unit(benchmark::kMicrosecond);

static void SaveRoomValuesWithCereal(benchmark::State& state) {
    std::vector<PlainThing> things(kObjects);
    for (int i = 0; i < kObjects; ++i) things[i].name = "thing " + std::to_string(i);
    for (auto _ : state) {
        std::ostringstream stream;
        cereal::BinaryOutputArchive archive(stream);
        archive(things);
        benchmark::DoNotOptimize(stream.view().size());
    }
}
BENCHMARK(SaveRoomValuesWithCereal)->Unit(benchmark::kMicrosecond);

/// With everything that a loaded room needs: objects made, components added, hooks run.
static void LoadRoom(benchmark::State& state) {
    Room room;
    room.Save();
    for (auto _ : state) room.Load();
}
BENCHMARK(LoadRoom)->Unit(benchmark::kMicrosecond);

static void LoadRoomValuesWithCereal(benchmark::State& state) {
    std::ostringstream out;
    std::vector<PlainThing> things(kObjects);
    for (int i = 0; i < kObjects; ++i) things[i].name = "thing " + std::to_string(i);
    cereal::BinaryOutputArchive archive(out);
    archive(things);
    for (auto _ : state) {
        std::istringstream stream(out.str());
        cereal::BinaryInputArchive in(stream);
        std::vector<PlainThing> loaded;
        in(loaded);
        benchmark::DoNotOptimize(loaded.size());
    }
}
BENCHMARK(LoadRoomValuesWithCereal)->Unit(benchmark::kMicrosecond);
