// Reads whatever bytes libFuzzer thinks of as the files of a save folder. The first byte says which file they are.
#include <filesystem>
#include <fstream>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/device/MemoryStream.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "serializer/SaveParts.h"
#include "serializer/database/AudioClipEncoder.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/database/TextureEncoder.h"
#include "serializer/files/SimpleFileInterface.h"
#include "serializer/streams/RuntimePrefab.h"

using namespace FastSerializer;
using namespace Tests;

namespace {

enum class File : uint8_t { Room, Database, Texture, Sound, Count };

/// A save folder that holds one file, in memory.
class MemoryFiles : public Framework::Core::SimpleFileInterface {
public:
    std::vector<uint8_t> content;

    MemoryFiles() : SimpleFileInterface("/") {}
    bool FileExists(const std::string&) const override { return true; }
    std::unique_ptr<Stream> OpenFile(const std::string&) override { return std::make_unique<View>(content); }
    std::unique_ptr<Framework::Core::ILockFile> CreateLockFile(const std::string&) override {
        return std::make_unique<NoLock>();
    }

private:
    struct View : MemoryStream {
        std::vector<uint8_t>& content;
        explicit View(std::vector<uint8_t>& content) : content(content) { bytes = content; }
        ~View() override { content = bytes; }
    };
    struct NoLock : Framework::Core::ILockFile {
        void Lock() override {}
        void Unlock() override {}
    };
};

/// One world for all rounds.
struct Town {
    World world;
    MemoryFiles files;
    std::vector<uint8_t> pool = std::vector<uint8_t>(1000000);

    Town() {
        Log::SetEcho(false);
        SerializationMappings::Initialize();
        Framework::Core::AppFileInterface::SetFileInterface(&files);
    }
    RuntimeAssetDatabase OpenDatabase(std::vector<uint8_t> content) {
        files.content = std::move(content);
        return {"DiskAssets.asset", "DiskAssets.lock"};
    }
    void Leave() {
        for (Scene scene : world.scenes.GetLoaded())
            for (GameObject* root : std::vector(scene.GetRoots())) Object::DestroyNow(root);
    }
};
Town& GetTown() {
    static Town& town = *new Town;
    return town;
}

struct Seeds {
    std::vector<uint8_t> room, database;
};

/// A room with a component of every kind that can be saved, and things that other apps have put behind its content.
Seeds MakeSeeds(Town& town) {
    auto database = town.OpenDatabase({});
    database.TryLockDatabaseFile();
    database.LoadChanges();
    Texture2D* texture = Texture2D::Create({3, 2});
    AudioClip& clip = AudioClip::Create("ding", 2, 8000, std::vector<float>(12, 0.5f));
    auto& container = DataAsset::Make<ResourcesContainer>("container");
    container.Entries = {{texture, 11}, {&clip, 12}, {&DataAsset::Make<Flavour>("mint"), 13}};
    database.LoadContainerDatas(container);

    GameObject& table = GameObject::Create("table");
    for (const Engine::Type* type : Engine::Type::All())
        if (type->module == "Engine" && type->Is(TypeOf<Component>()) && !type->isAbstract &&
            !type->Is(TypeOf<Transform>()) && SerializationMappings::GetObjectSerializer(*type))
            GameObject::Create(type->name, &table.GetTransform()).AddComponent(*type);
    GameObject& thing = GameObject::Create("cake", &table.GetTransform());
    thing.SetActive(false);
    thing.AddComponent<SpriteRenderer>().SetSprite(Sprite::Create(texture, {0, 0, 3, 2}, {0.5f, 0.5f}, 100));
    thing.AddComponent<AudioSource>().SetClip(&clip);
    Cake& cake = thing.AddComponent<Cake>();
    cake.guests = {"Mia", "Tom"};
    cake.layers = {{"cream", 1, &table, {{"nuts", 2, nullptr, {}}}}};
    cake.plates = {&table, nullptr};
    cake.cutters = {Cake::Shape::Round};
    cake.rise = AnimationCurve::EaseInOut();
    cake.flavour = &DataAsset::Make<Flavour>("lemon");
    cake.twin = &cake;

    MemoryStream stream;
    SerializationWriter writer;
    RuntimePrefab::SerializeGameObjects(stream, writer, database, {&table});
    GameObject& present = GameObject::Create("present");
    GameObject::Create("ribbon", &present.GetTransform());
    stream.Seek(stream.GetLength());
    SerializationTree(writer, database).WriteObject(stream, present, 2, false);
    town.Leave();
    database.UnlockDatabaseFile();
    return {stream.bytes, town.files.content};
}

void WriteSeed(const std::filesystem::path& folder, File file, const std::vector<uint8_t>& bytes) {
    std::ofstream seed(folder / ("seed-" + std::to_string(static_cast<int>(file))), std::ios::binary);
    seed.put(static_cast<char>(file));
    seed.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
}

void LoadRoom(Town& town, std::vector<uint8_t> bytes) {
    static const std::vector<uint8_t> assets = MakeSeeds(town).database;
    auto database = town.OpenDatabase(assets);
    database.TryLockDatabaseFile();
    database.LoadChanges();
    SerializationReader reader(bytes.data(), static_cast<int32_t>(bytes.size()));
    DeserializationTree tree(reader, database);
    std::vector<GameObject*> unlinked;
    std::vector<GameObject*> roots = RuntimePrefab::DeserializeGameObjects(tree, &unlinked);
    town.world.Step(0.03f);
    // What came in goes out again with the next save.
    std::erase(roots, nullptr);
    MemoryStream stream;
    SerializationWriter writer;
    RuntimePrefab::SerializeGameObjects(stream, writer, database, roots);
    NonZeroIntSet some(2);
    some.Insert(3);
    RuntimePrefab::RemoveIdentifiersFromGameObjects(bytes, some);
}

void ReadDatabase(Town& town, std::vector<uint8_t> bytes) {
    auto database = town.OpenDatabase(std::move(bytes));
    database.TryLockDatabaseFile();
    database.LoadChanges();
    for (const int32_t identifier : {-1, -2, -3, -4})
        if (Object* asset = database.ReadDiskAsset(identifier)) Object::DestroyNow(asset);
    auto& container = DataAsset::Make<ResourcesContainer>("container");
    auto& flavour = DataAsset::Make<Flavour>("mint");
    container.Entries = {{&flavour, 14}};
    database.LoadContainerDatas(container);
    Object::DestroyNow(&container);
    Object::DestroyNow(&flavour);
}

template <class Encoder>
void ReadEntry(Town& town, std::vector<uint8_t> bytes) {
    MemoryStream stream;
    stream.bytes = std::move(bytes);
    if (Object* asset = Encoder::Deserialize(stream, stream.GetLength(), town.pool)) Object::DestroyNow(asset);
}

}  // namespace

/// An empty first folder is given real files to begin with.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    Town& town = GetTown();
    for (int i = 1; i < *count; ++i) {
        const std::filesystem::path folder = (*arguments)[i];
        if (!std::filesystem::is_directory(folder)) continue;
        if (!std::filesystem::is_empty(folder)) break;
        const Seeds seeds = MakeSeeds(town);
        WriteSeed(folder, File::Room, seeds.room);
        WriteSeed(folder, File::Database, seeds.database);
        MemoryStream texture, sound;
        TextureEncoder::Serialize(*Texture2D::Create({4, 4}), texture, town.pool);
        AudioClipEncoder::Serialize(AudioClip::Create("ding", 2, 8000, std::vector<float>(12, 0.5f)), sound, town.pool);
        WriteSeed(folder, File::Texture, texture.bytes);
        WriteSeed(folder, File::Sound, sound.bytes);
        break;
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (!size) return 0;
    Town& town = GetTown();
    std::vector<uint8_t> bytes(data + 1, data + size);
    try {
        switch (static_cast<File>(*data % static_cast<int>(File::Count))) {
            case File::Room:
                LoadRoom(town, std::move(bytes));
                break;
            case File::Database:
                ReadDatabase(town, std::move(bytes));
                break;
            case File::Texture:
                ReadEntry<TextureEncoder>(town, std::move(bytes));
                break;
            case File::Sound:
                ReadEntry<AudioClipEncoder>(town, std::move(bytes));
                break;
            case File::Count:
                break;
        }
    } catch (const std::exception&) {
        // Refused: that is what damaged files deserve.
    }
    town.Leave();
    return 0;
}
