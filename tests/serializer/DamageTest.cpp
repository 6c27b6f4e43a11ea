#include <fstream>
#include <random>

#include "SaveFixture.h"
#include "TestDisplay.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "engine/reflection/Flag.h"
#include "engine/text/TextMesh.h"
#include "serializer/SaveParts.h"
#include "serializer/database/AudioClipEncoder.h"
#include "serializer/streams/FieldPlan.h"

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

/// Numbers that no room ever had: what comes back with them must still live, move and be drawn.
TEST_F(DamageTest, ARoomFullOfNonsenseIsShown) {
    TestDisplay();
    world.Spawn<Camera>("camera", {0, 0, -10});
    GameObject& room = world.Spawn("room");
    for (const Engine::Type* type : Engine::Type::All())
        if (type->Is(TypeOf<Component>()) && type->module == "Engine" && !type->isAbstract &&
            !type->Is(TypeOf<Transform>()) && !type->Is(TypeOf<Camera>()))
            world.Spawn(type->name, {}, &room.GetTransform()).AddComponent(*type);
    world.Spawn<TextMesh>("sign", {}, &room.GetTransform()).SetText("Hello");
    world.Spawn<LineRenderer>("rope", {}, &room.GetTransform()).SetPositions({{0, 0}, {1, 1}, {2, 0}});
    Texture2D& cloth = *Texture2D::Create({4, 4});
    cloth.SetPixels(std::vector<Color>(16, {0, 1, 0, 1}));
    cloth.Apply();
    auto& container = DataAsset::Make<ResourcesContainer>("container");
    container.Entries = {{&cloth, 11}};
    database->LoadContainerDatas(container);
    auto& flag = world.Spawn<SpriteRenderer>("flag", {}, &room.GetTransform());
    flag.SetSprite(Sprite::Create(&cloth, {0.5f, 0.5f}, 4));
    flag.SetSortingOrder(100);
    const std::vector<uint8_t> sound = Save({&room});
    Leave({&room});

    int shown = 0;
    std::mt19937 random(11);
    const uint32_t nonsense[] = {0,          1,          0xFFFFFFFF, 0x7FFFFFFF, 0x80000000,
                                 0x7F7FFFFF, 0x7FC00000, 0x7F800000, 0x60000000};
    for (int round = 0; round < 300; ++round) {
        std::vector<uint8_t> bytes = sound;
        for (int i = 0; i < 20; ++i) {
            const uint32_t number = nonsense[random() % std::size(nonsense)];
            // Past the header of a field, so that the room stays readable.
            size_t place = random() % (bytes.size() - 12);
            while (place + 12 < bytes.size() && std::memcmp(&bytes[place], "\4\0\0\0", 4) != 0) ++place;
            std::memcpy(&bytes[place + 4], &number, 4);
        }
        std::vector<GameObject*> roots, unlinked;
        try {
            roots = Load(bytes, &unlinked);
        } catch (const std::exception&) {
        }
        shown += !roots.empty();
        world.StepFrames(2);
        for (GameObject* root : roots)
            if (root) Object::DestroyNow(root);
        for (GameObject* root : unlinked)
            if (root) Object::DestroyNow(root);
        database->CleanInstancesCache();
    }
    EXPECT_GT(shown, 100);
    Load(sound);
    world.StepFrames(2);
    EXPECT_EQ(TakeTestPicture().At(160, 120), (Color32{0, 255, 0, 255})) << "and the flag waves";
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

TEST_F(DamageTest, WrongLengthsAreRefused) {
    struct Case {
        const char* name;
        std::vector<int32_t> room;  // the roots' length, the number of records, then records
    };
    for (const Case& c : {Case{"roots in part", {3, 0, 0}}, Case{"more roots than bytes", {400, 1, 0}},
                          Case{"a record shorter than nothing", {0, 1, 5, 1, 1, -1}},
                          Case{"a record that leads back", {0, 1, 5, 1, 1, -16}},
                          Case{"a record that leads out", {0, 1, 5, 1, 1, 1}}}) {
        std::vector<uint8_t> bytes(4 * c.room.size());
        std::memcpy(bytes.data(), c.room.data(), bytes.size());
        EXPECT_THROW(Load(bytes), std::out_of_range) << c.name;
        EXPECT_THROW(RuntimePrefab::RemoveIdentifiersFromGameObjects(bytes, NonZeroIntSet(2)), std::out_of_range)
            << c.name;
    }
}

TEST_F(DamageTest, ASoundNeedsOneChannelOrTwo) {
    MemoryStream stream;
    std::vector<uint8_t> pool(1000);
    AudioClipEncoder::Serialize(AudioClip::Create("", 2, 8000, std::vector<float>(12, 0.5f)), stream, pool);
    for (const uint8_t channels : {0, 1, 2, 3}) {
        stream.bytes[12] = channels;
        stream.Seek(0);
        EXPECT_EQ(AudioClipEncoder::Deserialize(stream, stream.GetLength(), pool) != nullptr,
                  channels == 1 || channels == 2);
    }
}

/// The longest way through a room's references must not use up the stack; nor must records inside records.
TEST_F(DamageTest, NothingLiesTooDeep) {
    constexpr int kCount = 20000;
    std::vector<GameObject*> roots;
    Cake* last = nullptr;
    for (int i = 0; i < kCount; ++i) {
        Cake& cake = world.Spawn<Cake>("cake");
        cake.twin = last;
        last = &cake;
        roots.push_back(&cake.GetGameObject());
    }
    std::reverse(roots.begin(), roots.end());
    const std::vector<uint8_t> bytes = Save(roots);
    Leave(roots);
    roots = Load(bytes);
    ASSERT_EQ(roots.size(), static_cast<size_t>(kCount));
    int length = 0;
    for (const Cake* cake = roots[0]->GetComponent<Cake>(); cake; cake = cake->twin.Get()) ++length;
    EXPECT_EQ(length, kCount);

    GameObject& tower = world.Spawn("tower");
    Transform* top = &tower.GetTransform();
    for (int i = 0; i < 500; ++i) top = &world.Spawn<Cake>("storey", {1, 2, float(i)}, top).GetTransform();
    const std::vector<uint8_t> saved = Save({&tower});
    Leave({&tower});
    EXPECT_EQ(Save(Load(saved)), saved);

    GameObject& mine = world.Spawn("mine");
    top = &mine.GetTransform();
    for (int i = 0; i < 1500; ++i) top = &world.Spawn("shaft", {}, top).GetTransform();
    const std::vector<uint8_t> absurd = Save({&mine});
    Leave({&mine});
    const size_t rootCount = world.scenes.GetActive().GetRoots().size();
    EXPECT_THROW(Load(absurd), std::out_of_range);
    EXPECT_EQ(world.scenes.GetActive().GetRoots().size(), rootCount) << "and nothing of it stays";

    // [identifier][length][count][length of the element], over and over.
    constexpr int kRecords = 100000;
    std::vector<int32_t> layers;
    for (int i = kRecords; i > 0; --i)
        layers.insert(layers.end(), {GetInt32Hash("innerLayer[]"), 16 * i - 8, 1, 16 * (i - 1)});
    const auto size = static_cast<int32_t>(4 * layers.size());
    SerializationReader reader(layers.data(), size);
    DeserializationTree tree(reader, *database);
    Layer layer;
    EXPECT_THROW(FieldPlan::Get(TypeOf<Layer>()).Read(&layer, tree, size), std::out_of_range);
}

TEST_F(DamageTest, AnEnumerationTakesOnlyNumbersThatItHas) {
    struct Case {
        const char* type;
        int32_t number, expected;  // it holds 1 before
    };
    for (const Case& c : {Case{"Engine.BodyType", 2, 2}, Case{"Engine.BodyType", 3, 1}, Case{"Engine.BodyType", -1, 1},
                          Case{"Engine.WrapMode", 6, 6}, Case{"Engine.WrapMode", 64, 1}}) {
        const Engine::Type* type = Engine::Type::Find(std::string(c.type));
        ASSERT_TRUE(type) << c.type;
        int32_t value = 1;
        FieldPlan::SetEnumeration(*type, &value, c.number);
        EXPECT_EQ(value, c.expected) << c.type << " " << c.number;
    }
}

TEST_F(DamageTest, OnlyOneIsTrue) {
    const uint8_t bytes[] = {3, 0, 0, 0, 1, 2, 0};
    SerializationReader reader(bytes, sizeof(bytes));
    DeserializationTree tree(reader, *database);
    std::vector<Flag> flags;
    FieldPlan::ReadStep(FieldPlan::MakeStep(1, 0, TypeOf<std::vector<Flag>>()), &flags, tree);
    ASSERT_EQ(flags.size(), 3u);
    EXPECT_TRUE(flags[0]);
    EXPECT_FALSE(flags[1]);
    EXPECT_FALSE(flags[2]);
}
