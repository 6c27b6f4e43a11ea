#include "SaveFixture.h"
#include "TestDisplay.h"
#include "engine/content/ResourcesContainer.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "serializer/SaveParts.h"
#include "serializer/providers/SpriteProvider.h"
#include "serializer/streams/FieldPlan.h"

using namespace FastSerializer;
using namespace Tests;

class ObjectStreamTest : public SaveFixture {};

TEST_F(ObjectStreamTest, APlainObjectTakesJustTheseBytes) {
    GameObject& cup = world.Spawn("ab", {1, 2, 0});
    const std::vector<uint8_t> bytes = Save({&cup});
    SerializationReader reader(bytes.data(), static_cast<int32_t>(bytes.size()));
    EXPECT_EQ(reader.ReadIntList(), std::vector<int32_t>{1});
    EXPECT_EQ(reader.ReadInt(), 2);  // records
    // The object: everything follows, capacity, name, and its transform as the only field.
    EXPECT_EQ(reader.ReadInt(), 1);
    EXPECT_EQ(reader.ReadLong(), TypeOf<GameObject>().identifier);
    EXPECT_EQ(reader.ReadInt(), 1 + 4 + 8 + 12);
    EXPECT_EQ(reader.ReadByte(), 0);
    EXPECT_EQ(reader.ReadInt(), 1);
    EXPECT_EQ(reader.ReadString(), "ab");
    EXPECT_EQ(reader.ReadInt(), 7);
    EXPECT_EQ(reader.ReadIntField(), 2);
    // The transform: its owner, no children, place, scale and rotation.
    EXPECT_EQ(reader.ReadInt(), 2);
    EXPECT_EQ(reader.ReadLong(), TypeOf<Transform>().identifier);
    EXPECT_EQ(reader.ReadInt(), 5 + 4 + 40);
    EXPECT_EQ(reader.ReadByte(), 0);
    EXPECT_EQ(reader.ReadInt(), 1);
    EXPECT_EQ(reader.ReadInt(), 0);
    EXPECT_EQ(reader.ReadVector3(), Vector3(1, 2, 0));
    EXPECT_EQ(reader.ReadVector3(), Vector3(1, 1, 1));
    EXPECT_EQ(reader.ReadQuaternion(), Quaternion());
    EXPECT_EQ(reader.GetPosition(), reader.GetLength());
}

TEST_F(ObjectStreamTest, EverythingComesBackAsItWasLeft) {
    GameObject& table = world.Spawn("table", {3, 4, 0});
    table.GetTransform().SetLocalScale({2, -1, 1});
    table.SetTag("Furniture");
    table.SetLayer(9);
    Cake& cake = world.Spawn<Cake>("cake", {}, &table.GetTransform());
    cake.GetTransform().SetLocalPosition({0.25f, 1, -0.5f});
    GameObject& cherry = world.Spawn("cherry", {}, &cake.GetTransform());
    cherry.SetActive(false);
    GameObject& outside = world.Spawn("somewhere else");
    Flavour& flavour = DataAsset::Make<Flavour>("vanilla");
    flavour.sweetness = 7;

    cake.isCut = true;
    cake.candles = 5;
    cake.price = 1LL << 40;
    cake.wish = "caf\u00e9 \U0001F382";
    cake.place = {1, 2, 3};
    cake.icing = {0.25f, 0.5f, 0.75f, 1};
    cake.shape = Cake::Shape::Square;
    cake.bottom = {"jam", 0.75f, &cherry, {{"nuts", 2, nullptr, {}}}};
    cake.layers = {{"cream", 1, nullptr, {}}, {"", 2, &cherry, {}}};
    cake.guests = {"Mia", "", "Tom"};
    cake.cutters = {Cake::Shape::Square, Cake::Shape::Round};
    cake.rise = AnimationCurve::EaseInOut();
    cake.twin = &cake;
    cake.flavour = &flavour;
    cake.plates = {&cherry, nullptr, &outside, &table};
    cake.SetSecret(42);
    cake.SetEnabled(false);

    const std::vector<uint8_t> bytes = Save({&table});
    Leave({&table});
    Object::DestroyNow(&flavour);
    const auto roots = Load(bytes);

    ASSERT_EQ(roots.size(), 1u);
    GameObject& again = *roots[0];
    EXPECT_TRUE(again.IsActiveInHierarchy());
    EXPECT_EQ(again.GetName(), "table");
    EXPECT_EQ(again.GetTag(), "Furniture");
    EXPECT_EQ(again.GetLayer(), 9);
    EXPECT_EQ(again.GetTransform().GetLocalScale(), Vector3(2, -1, 1));
    Cake* back = again.GetComponentInChildren<Cake>();
    ASSERT_TRUE(back);
    EXPECT_EQ(back->GetTransform().GetLocalPosition(), Vector3(0.25f, 1, -0.5f));
    EXPECT_FALSE(back->IsEnabled());
    EXPECT_EQ(back->bites, 5) << "The creation hook sees the stored fields";
    EXPECT_TRUE(back->isCut);
    EXPECT_EQ(back->price, 1LL << 40);
    EXPECT_EQ(back->wish, "caf\u00e9 \U0001F382");
    EXPECT_EQ(back->place, Vector3(1, 2, 3));
    EXPECT_EQ(back->icing, Color(0.25f, 0.5f, 0.75f, 1));
    EXPECT_EQ(back->shape, Cake::Shape::Square);
    EXPECT_EQ(back->bottom.filling, "jam");
    EXPECT_EQ(back->bottom.decoration->GetName(), "cherry");
    EXPECT_FALSE(back->bottom.decoration->IsActiveSelf());
    ASSERT_EQ(back->bottom.inner.size(), 1u);
    EXPECT_EQ(back->bottom.inner[0].filling, "nuts");
    ASSERT_EQ(back->layers.size(), 2u);
    EXPECT_EQ(back->layers[1].decoration, back->bottom.decoration);
    EXPECT_EQ(back->guests, (std::vector<std::string>{"Mia", "", "Tom"}));
    EXPECT_EQ(back->cutters, (std::vector{Cake::Shape::Square, Cake::Shape::Round}));
    EXPECT_EQ(back->rise.keys.size(), 2u);
    EXPECT_EQ(back->twin, back);
    ASSERT_TRUE(back->flavour);
    EXPECT_EQ(back->flavour->GetName(), "vanilla");
    EXPECT_EQ(back->flavour->sweetness, 7);
    ASSERT_EQ(back->plates.size(), 4u);
    EXPECT_EQ(back->plates[2], nullptr) << "What was not saved reads as none";
    EXPECT_EQ(back->plates[3], &again);
    EXPECT_EQ(back->GetSecret(), 42);
    back->plates[2] = &outside;
    EXPECT_EQ(Save({&again}), bytes) << "Saving it again gives the same bytes";
}

TEST_F(ObjectStreamTest, EngineComponentsKeepTheirSettings) {
    GameObject& ball = world.Spawn("ball");
    auto& body = ball.AddComponent<Rigidbody2D>();
    body.SetDrag(0.5f);
    body.SetBodyType(BodyType::Static);
    auto& box = ball.AddComponent<BoxCollider2D>();
    box.SetTrigger(true);
    box.SetSize({3, 4});
    const auto bytes = Save({&ball});
    Leave({&ball});
    const auto roots = Load(bytes);
    auto* back = roots[0]->GetComponent<Rigidbody2D>();
    ASSERT_TRUE(back);
    EXPECT_EQ(back->GetDrag(), 0.5f);
    EXPECT_EQ(back->GetBodyType(), BodyType::Kinematic) << "A static body comes back as one that code may move";
    auto* backBox = roots[0]->GetComponent<BoxCollider2D>();
    ASSERT_TRUE(backBox);
    EXPECT_TRUE(backBox->IsTrigger());
    EXPECT_TRUE(backBox->IsEnabled());
    EXPECT_EQ(backBox->GetSize(), Vector2(3, 4));
}

TEST_F(ObjectStreamTest, ALensShowsAsMuchAsBefore) {
    auto& lens = world.Spawn<Camera>("lens");
    lens.orthographicSize = 1.5f;
    lens.backgroundColor = Color(0.2f, 0.4f, 0.6f);
    const auto bytes = Save({&lens.GetGameObject()});
    Leave({&lens.GetGameObject()});
    const auto* again = Load(bytes)[0]->GetComponent<Camera>();
    EXPECT_EQ(again->orthographicSize, 1.5f);
    EXPECT_EQ(again->backgroundColor, Color(0.2f, 0.4f, 0.6f));
}

TEST_F(ObjectStreamTest, RemovedAndAppendedObjects) {
    GameObject& cup = world.Spawn("cup");
    GameObject& plate = world.Spawn("plate");
    std::vector<uint8_t> bytes = Save({&cup, &plate});
    NonZeroIntSet gone(4);
    gone.Insert(database->GetIdentifier(cup.GetInstanceId()));
    gone.Insert(database->GetIdentifier(cup.GetTransform().GetInstanceId()));

    // Another room puts a tray with a glass behind the saved content.
    Cake& tray = world.Spawn<Cake>("tray", {5, 5, 0});
    tray.wish = "from afar";
    world.Spawn("glass", {}, &tray.GetTransform());
    MemoryStream appended;
    SerializationWriter writer;
    SerializationTree(writer, *database).WriteObject(appended, tray.GetGameObject(), 8, false);

    EXPECT_TRUE(RuntimePrefab::RemoveIdentifiersFromGameObjects(bytes, gone));
    EXPECT_FALSE(RuntimePrefab::RemoveIdentifiersFromGameObjects(bytes, gone));
    bytes.insert(bytes.end(), appended.bytes.begin(), appended.bytes.end());
    Leave({&cup, &plate, &tray.GetGameObject()});

    std::vector<GameObject*> unlinked;
    const auto roots = Load(bytes, &unlinked);
    ASSERT_EQ(roots.size(), 2u);
    EXPECT_EQ(roots[0], nullptr);
    EXPECT_EQ(roots[1]->GetName(), "plate");
    ASSERT_EQ(unlinked.size(), 1u);
    EXPECT_EQ(unlinked[0]->GetName(), "tray");
    EXPECT_EQ(unlinked[0]->GetTransform().GetPosition(), Vector3(5, 5, 0));
    ASSERT_TRUE(unlinked[0]->GetComponent<Cake>());
    EXPECT_EQ(unlinked[0]->GetComponent<Cake>()->wish, "from afar");
    EXPECT_EQ(unlinked[0]->GetTransform().GetChildCount(), 1);
}

TEST_F(ObjectStreamTest, AnObjectWhoseParentWasMovedAwayComesBackWhole) {
    GameObject& box = world.Spawn("box");
    Cake& cake = world.Spawn<Cake>("cake", {}, &box.GetTransform());
    cake.wish = "keep me";
    cake.GetTransform().SetLocalPosition({1, 2, 3});
    std::vector<uint8_t> bytes = Save({&box});
    NonZeroIntSet gone(4);
    gone.Insert(database->GetIdentifier(box.GetInstanceId()));
    gone.Insert(database->GetIdentifier(box.GetTransform().GetInstanceId()));
    RuntimePrefab::RemoveIdentifiersFromGameObjects(bytes, gone);
    Leave({&box});
    std::vector<GameObject*> unlinked;
    Load(bytes, &unlinked);
    ASSERT_EQ(unlinked.size(), 1u);
    ASSERT_TRUE(unlinked[0]->GetComponent<Cake>());
    EXPECT_EQ(unlinked[0]->GetComponent<Cake>()->wish, "keep me");
    EXPECT_EQ(unlinked[0]->GetTransform().GetLocalPosition(), Vector3(1, 2, 3));
}

TEST_F(ObjectStreamTest, WhatIsNeverSavedLeavesNoTrace) {
    GameObject& ghost = world.Spawn("ghost");
    ghost.hideFlags = HideFlags::DontSave;
    const std::vector<uint8_t> bytes = Save({&ghost});
    SerializationReader reader(bytes.data(), static_cast<int32_t>(bytes.size()));
    reader.ReadIntList();
    EXPECT_EQ(reader.ReadInt(), 0);
    EXPECT_EQ(reader.GetPosition(), reader.GetLength());
}

TEST_F(ObjectStreamTest, WhatEndsInThisFrameIsNotWritten) {
    GameObject &plate = world.Spawn("plate"), &eaten = world.Spawn("cake", {}, &plate.GetTransform());
    world.Spawn("cherry", {}, &eaten.GetTransform());
    Object::Destroy(&eaten);
    const auto bytes = Save({&plate});
    Leave({&plate});
    const auto roots = Load(bytes);
    ASSERT_EQ(roots.size(), 1u);
    EXPECT_EQ(roots[0]->GetTransform().GetChildCount(), 0);
}

TEST_F(ObjectStreamTest, WidgetsHangWhereTheyHung) {
    GameObject& canvas = world.Spawn("canvas");
    auto& outer = canvas.AddComponent<RectTransform>();
    outer.SetSizeDelta({400, 300});
    auto& inner = world.Spawn("button", {}, &outer).AddComponent<RectTransform>();
    inner.SetAnchorMin({1, 1});
    inner.SetAnchorMax({1, 1});
    inner.SetPivot({0.25f, 1});
    inner.SetSizeDelta({50, 20});
    inner.SetAnchoredPosition({-10, -20});
    auto& plain = world.Spawn("sparkle", {}, &outer).GetTransform();
    plain.SetLocalPosition({7, 8, 9});
    const auto corners = inner.GetWorldCorners();
    const auto bytes = Save({&canvas});
    Leave({&canvas});
    const auto roots = Load(bytes);
    ASSERT_EQ(roots.size(), 1u);
    Transform& back = roots[0]->GetTransform();
    ASSERT_EQ(back.GetChildCount(), 2);
    auto* button = Cast<RectTransform>(back.GetChild(0));
    ASSERT_TRUE(button);
    EXPECT_EQ(button->GetWorldCorners(), corners);
    EXPECT_EQ(button->GetPivot(), Vector2(0.25f, 1));
    EXPECT_EQ(back.GetChild(1)->GetLocalPosition(), Vector3(7, 8, 9));
    EXPECT_EQ(Save({roots[0]}), bytes);
}

TEST_F(ObjectStreamTest, ALineComesBackInItsFirstColour) {
    auto& line = world.Spawn<LineRenderer>("rope");
    line.SetPositions({{0, 0}, {1, 2}});
    line.SetStartColor({1, 0, 0, 1});
    line.SetEndColor({0, 0, 1, 1});
    const auto bytes = Save({&line.GetGameObject()});
    Leave({&line.GetGameObject()});
    auto* back = Load(bytes)[0]->GetComponent<LineRenderer>();
    ASSERT_TRUE(back);
    EXPECT_EQ(back->GetPositions().size(), 2u);
    EXPECT_EQ(back->GetEndColor(), Color(1, 0, 0, 1));
}

TEST_F(ObjectStreamTest, ValuesOfTheEngineHaveNumberedFields) {
    SerializationWriter writer;
    SerializationTree tree(writer, *database);
    RectOffset padding{5, 6, 7, 8};
    FieldPlan::Get(TypeOf<RectOffset>()).Write(&padding, tree);
    std::vector<int32_t> words(static_cast<size_t>(writer.GetLength()) / 4);
    std::memcpy(words.data(), writer.GetBuffer(), 4 * words.size());
    EXPECT_EQ(words, (std::vector<int32_t>{1, 4, 5, 2, 4, 6, 3, 4, 7, 4, 4, 8}));

    SerializationReader reader = writer.GetReader();
    DeserializationTree back(reader, *database);
    RectOffset read{1, 1, 1, 1};
    FieldPlan::Get(TypeOf<RectOffset>()).Read(&read, back, writer.GetLength());
    EXPECT_EQ(read, padding);
}

TEST_F(ObjectStreamTest, AnEmptyReferenceOfAnEngineComponentIsWrittenAsZero) {
    GameObject& ball = world.Spawn("ball");
    ball.AddComponent<CircleCollider2D>();
    const std::vector<uint8_t> bytes = Save({&ball});
    // The material is the collider's first field, whatever it holds.
    const std::vector<uint8_t> material{1, 0, 0, 0, 4, 0, 0, 0, 0, 0, 0, 0, 2, 0, 0, 0, 1, 0, 0, 0, 0};
    EXPECT_NE(std::search(bytes.begin(), bytes.end(), material.begin(), material.end()), bytes.end());
}

TEST_F(ObjectStreamTest, ComponentsStandOnTheirObjectAsTheyDid) {
    GameObject& board = world.Spawn("board");
    const auto list = [](const GameObject& object) {
        std::vector<std::string> found;
        for (const Component* c : object.GetComponents()) {
            const auto* box = Cast<BoxCollider2D>(c);
            found.push_back(c->GetType().name + (box ? std::to_string(box->GetSize().x) : ""));
        }
        return found;
    };
    for (int i = 1; i <= 100; ++i) {
        board.AddComponent<BoxCollider2D>().SetSize({static_cast<float>(i), 1});
        if (i % 3 == 0) board.AddComponent<Cake>().twin = board.GetComponent<Cake>();
    }
    const auto expected = list(board);
    const auto bytes = Save({&board});
    Leave({&board});
    EXPECT_EQ(list(*Load(bytes)[0]), expected);
}

/// The house of a sibling app: what it does not know is there again once the things are back.
TEST_F(ObjectStreamTest, AssetsThatAnAppLacksAreWrittenBack) {
    const auto bind = [&] {
        Sprite& hair = *Sprite::Create(Texture2D::Create({4, 4}), {0.5f, 0.5f}, 4);
        hair.SetName("hair");
        auto& container = DataAsset::Make<ResourcesContainer>("container");
        container.Entries = {{&hair, 11}, {&GameObject::CreateTemplate("comb"), 12}};
        database->LoadContainerDatas(container);
        return std::pair(&hair, Cast<GameObject>(container.Entries[1].Asset.Get()));
    };
    const auto begin = [&] {
        database->Reset();
        database->LoadChanges();
    };
    const auto [hair, comb] = bind();
    auto& rosa = world.Spawn<SpriteRenderer>("rosa");
    rosa.SetSprite(hair);
    Cake& pockets = rosa.GetGameObject().AddComponent<Cake>();
    pockets.plates = {&rosa.GetGameObject(), comb};
    pockets.bottom.decoration = comb;
    const auto bytes = Save({&rosa.GetGameObject()});
    Leave({&rosa.GetGameObject()});

    begin();
    GameObject& visitor = *Load(bytes)[0];
    EXPECT_FALSE(visitor.GetComponent<SpriteRenderer>()->GetSprite());
    EXPECT_EQ(visitor.GetComponent<Cake>()->plates[1], nullptr);
    EXPECT_EQ(Save({&visitor}), bytes);
    // What play has changed there counts.
    visitor.GetComponent<Cake>()->bottom.decoration = nullptr;
    const auto changed = Save({&visitor});
    Leave({&visitor});

    begin();
    const auto [ownHair, ownComb] = bind();
    GameObject& back = *Load(changed)[0];
    EXPECT_EQ(back.GetComponent<SpriteRenderer>()->GetSprite(), ownHair);
    EXPECT_EQ(back.GetComponent<Cake>()->plates[1], ownComb);
    EXPECT_EQ(back.GetComponent<Cake>()->bottom.decoration, nullptr);
}

TEST_F(ObjectStreamTest, WhatOnlyAReferenceReachesWakesWholeAndIsPlaced) {
    // The cake's parent is blanked, and a neighbour still refers to it.
    GameObject& box = world.Spawn("box");
    Cake& cake = world.Spawn<Cake>("cake", {}, &box.GetTransform());
    cake.candles = 3;
    Cake& neighbour = world.Spawn<Cake>("neighbour");
    neighbour.plates = {&cake.GetGameObject()};
    std::vector<uint8_t> bytes = Save({&neighbour.GetGameObject(), &box});
    NonZeroIntSet gone(4);
    gone.Insert(database->GetIdentifier(box.GetInstanceId()));
    gone.Insert(database->GetIdentifier(box.GetTransform().GetInstanceId()));
    RuntimePrefab::RemoveIdentifiersFromGameObjects(bytes, gone);
    Leave({&neighbour.GetGameObject(), &box});
    std::vector<GameObject*> unlinked;
    const auto roots = Load(bytes, &unlinked);
    ASSERT_EQ(unlinked.size(), 1u);
    EXPECT_EQ(unlinked[0]->GetComponent<Cake>()->bites, 3) << "its creation hook saw its fields";
    EXPECT_EQ(roots[0]->GetComponent<Cake>()->plates[0], unlinked[0]);
}

TEST_F(ObjectStreamTest, WhatNobodyCanWriteReadsAsNone) {
    auto& mirror = world.Spawn<RawImage>("mirror");
    mirror.texture = Object::Create<RenderTarget>();
    const auto bytes = Save({&mirror.GetGameObject()});
    EXPECT_TRUE(world.TakeLog("No serializeData was found for"));
    Leave({&mirror.GetGameObject()});
    EXPECT_FALSE(Load(bytes)[0]->GetComponent<RawImage>()->texture);
}

TEST_F(ObjectStreamTest, APageOfSmallPicturesGoesWithTheLastThingThatRefersToIt) {
    TestDisplay();
    Texture2D& cloth = *Texture2D::Create({4, 4});
    auto& container = DataAsset::Make<ResourcesContainer>("container");
    container.Entries = {{&cloth, 11}};
    database->LoadContainerDatas(container);
    auto& flag = world.Spawn<SpriteRenderer>("flag");
    flag.SetSprite(Sprite::Create(&cloth));
    const std::vector<uint8_t> bytes = Save({&flag.GetGameObject()});
    Leave({&flag.GetGameObject()});

    AtlassBuilder builder(16, 16);
    auto* provider = SerializationMappings::FindProvider<SpriteProvider>();
    const auto load = [&] {
        provider->Builder = &builder;
        GameObject* loaded = Load(bytes).at(0);
        builder.Complete();
        provider->Builder = nullptr;
        return loaded;
    };
    const auto findPage = [](GameObject* loaded) {
        return Ref<Texture>(loaded->GetComponent<SpriteRenderer>()->GetSprite()->GetTexture());
    };
    GameObject *first = load(), *second = load();  // as when a room is opened again at once
    const Ref<Texture> firstPage = findPage(first), secondPage = findPage(second);
    Leave({first});
    EXPECT_FALSE(firstPage);
    EXPECT_TRUE(secondPage);
    // A picture that is not seen at the moment, but will be.
    auto& renderer = *second->GetComponent<SpriteRenderer>();
    second->AddComponent<Button>().sprites.pressed = renderer.GetSprite();
    renderer.SetSprite(nullptr);
    Leave({});
    EXPECT_TRUE(secondPage);
    Leave({second});
    EXPECT_FALSE(secondPage);
}
