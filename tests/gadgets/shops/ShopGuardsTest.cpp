#include "engine/graphics/Texture2D.h"
#include "engine/physics/BoxCollider2D.h"
#include "gadgets/shops/Copier.h"
#include "gadgets/shops/ItemScanner.h"
#include "gadgets/shops/Karrow21ClothesScanner.h"
#include "gadgets/shops/Karrow21DoorScanner.h"
#include "gadgets/shops/ShopFixture.h"
#include "gadgets/shops/ShopliftingAlarm.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderKeyTag.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using namespace Framework::Actions;

class ShopGuardsTest : public ShopFixture {
protected:
    template <class T>
    T& SpawnGadget() {
        GameObject& object = world.Spawn("gadget");
        object.SetActive(false);
        return object.AddComponent<T>();
    }
    /// Through the gadget's zone, which is at (0, 3), and home again.
    void Show(Draggable& thing) {
        const Vector2 home = PlaceOf(thing);
        Carry(thing, {0, 2.5f});
        Move(home + Vector2(0, 0.5f));
        Lift(home);
        world.StepFrames();
    }
    static Ref<Sprite> MakeSprite() { return Sprite::Create(Texture2D::Create({1, 1})); }
    Draggable& SpawnTagged(KeyTag& kind, float x = -4) {
        Draggable& thing = SpawnThing(kind.GetName(), {x, 1}, nullptr, &tag);
        thing.keyTag = &kind;
        return thing;
    }
};

// The alarm ------------------------------------------------------------------------------------------------------------

class ShopliftingAlarmTest : public ShopGuardsTest {
protected:
    ShopliftingAlarm& SpawnAlarm() {
        auto& alarm = SpawnGadget<ShopliftingAlarm>();
        alarm.alarmTime = 3;
        alarm.keyTag = &forSale;
        alarm.zone = &SpawnZone("way out", {0, 3}, {1, 2});
        alarm.collToDeactivate = &alarm.GetGameObject().AddComponent<BoxCollider2D>();
        auto& light = world.Spawn<SpriteRenderer>("light");
        light.GetGameObject().SetActive(false);
        alarm.alarmLight = &light.GetGameObject().AddComponent<ActionSpriteAnimator>();
        alarm.alarmLight->sprites = {MakeSprite(), MakeSprite()};
        alarm.alarmLight->changeInterval = 0.3f;
        light.GetGameObject().SetActive(true);
        alarm.GetGameObject().SetActive(true);
        world.StepFrames();
        return alarm;
    }
    Draggable& SpawnGoods(KeyTag& shop, bool isPaid, float x, Transform* parent = nullptr) {
        Draggable& thing = SpawnThing("goods", {x, 1}, parent);
        thing.GetGameObject().AddComponent<DataHolderKeyTag>().values = {&shop};
        thing.GetGameObject().AddComponent<DataHolderBool>().values = {isPaid};
        return thing;
    }
    static bool IsOn(const ShopliftingAlarm& alarm) { return !alarm.collToDeactivate->IsEnabled(); }
    static bool IsLit(const ShopliftingAlarm& alarm) {
        return alarm.alarmLight->GetComponent<SpriteRenderer>()->GetSprite() != nullptr;
    }

    KeyTag& forSale = DataAsset::Make<KeyTag>("for sale");
};

TEST_F(ShopliftingAlarmTest, OnlyUnpaidGoodsOfThisShopSetItOff) {
    ShopliftingAlarm& alarm = SpawnAlarm();
    EXPECT_FALSE(IsLit(alarm));
    Draggable& bag = SpawnThing("bag", {4, 1});
    Draggable& onlyTagged = SpawnThing("tagged", {6, 1});
    onlyTagged.GetGameObject().AddComponent<DataHolderKeyTag>().values = {&forSale};
    Draggable* harmless[] = {&SpawnGoods(forSale, true, -4), &SpawnGoods(DataAsset::Make<KeyTag>("other"), false, -6),
                             &onlyTagged, &bag};
    for (Draggable* thing : harmless) {
        Show(*thing);
        EXPECT_FALSE(IsOn(alarm)) << thing->GetName();
    }
    SpawnGoods(forSale, false, 4, &bag.GetTransform()).GetGameObject().SetActive(false);
    Show(bag);
    EXPECT_TRUE(IsOn(alarm)) << "hidden in the bag";
    EXPECT_TRUE(IsLit(alarm));
    world.Run(3.5f);
    EXPECT_FALSE(IsOn(alarm));
    EXPECT_FALSE(IsLit(alarm));
    Show(bag);
    EXPECT_TRUE(IsOn(alarm));
}

TEST_F(ShopliftingAlarmTest, ASaveEndsTheAlarm) {
    ShopliftingAlarm& alarm = SpawnAlarm();
    Show(SpawnGoods(forSale, false, -4));
    ASSERT_TRUE(IsOn(alarm));
    BringEverythingToRest();
    for (const float seconds : {0.f, 1.f, 3.f}) {
        world.Run(seconds);
        EXPECT_FALSE(IsOn(alarm) || IsLit(alarm)) << "after " << seconds;
    }
    EXPECT_EQ(alarm.alarmLight->lastCommand, ActionBaseAnimator::LastCommand::None);
}

// The copier -----------------------------------------------------------------------------------------------------------

TEST_F(ShopGuardsTest, OnlyPapersAreCopiedAndEachCopyIsANewOne) {
    auto& copier = SpawnGadget<Copier>();
    copier.socket = &SpawnSlot("glass", {0, 3});
    copier.spawnInSocket = &SpawnSlot("tray", {3, 3});
    GameObject& place = world.Spawn("copies", {3, 3});
    copier.spawner = &place.AddComponent<SimpleSpawner>();
    copier.spawner->spawnTransform = &place.GetTransform();
    copier.spawner->spawnTimeLimit = 0;
    copier.spawner->onlySpawnInEmptyTransforms = copier.spawner->beginFallAfter = false;
    copier.GetGameObject().SetActive(true);
    world.StepFrames();

    copier.CopyObject();
    EXPECT_FALSE(copier.spawner->GetLastSpawned());
    Draggable& teddy = SpawnThing("teddy", {-3, 1}, nullptr, &tag);
    teddy.GetGameObject().AddComponent<DataHolderKeyTag>().values = {&DataAsset::Make<KeyTag>("Toy")};
    EXPECT_FALSE(copier.socket->TryToReceive(&teddy.GetGameObject()));
    Draggable& letter = SpawnThing("letter", {-5, 1}, nullptr, &tag);
    letter.GetGameObject().AddComponent<DataHolderKeyTag>().values = {&DataAsset::Make<KeyTag>("SmallPaperKey")};
    ASSERT_TRUE(copier.socket->TryToReceive(&letter.GetGameObject()));
    world.Run(1);
    copier.CopyObject();
    world.Run(1);
    copier.CopyObject();
    world.Run(1);
    EXPECT_EQ(copier.socket->GetCount(), 1);
    ASSERT_EQ(copier.spawnInSocket->GetCount(), 2);
    EXPECT_NE(copier.spawnInSocket->ElementAt(0), copier.spawnInSocket->ElementAt(1));

    // It makes none: the last one stays in the hand that has taken it.
    GameObject& last = *copier.spawner->GetLastSpawned();
    copier.spawnInSocket->TryToRemove(&last, false, false);
    copier.spawner->SetEnabled(false);
    copier.CopyObject();
    EXPECT_EQ(copier.spawnInSocket->GetCount(), 1);
}

// Luggage --------------------------------------------------------------------------------------------------------------

class ItemScannerTest : public ShopGuardsTest {
protected:
    ItemScanner& SpawnScanner() {
        auto& scanner = SpawnGadget<ItemScanner>();
        Transform& tray = world.Spawn("tray", {-1, 3}, &scanner.GetTransform()).GetTransform();
        scanner.bagSocket = &SpawnSlot("place", {-1, 3}, {1, 1}, &tray);
        scanner.leftButton = &SpawnButton();
        scanner.scanButton = &SpawnButton();
        scanner.rightButton = &SpawnButton();
        scanner.initialPositionX = -1;
        scanner.scanedPositionX = 1;
        scanner.screenSpriteRenderer = &world.Spawn<SpriteRenderer>("screen");
        for (auto sprite : {&ItemScanner::defaultScreenSprite, &ItemScanner::prohibitedScreenSprite,
                            &ItemScanner::approvedScreenSprite})
            scanner.*sprite = MakeSprite();
        scanner.prohibitedKeytags = {{&crab, MakeSprite()}};
        scanner.prohibitedDropSounds = {SoundManager::DefaultDropSounds::Metal};
        scanner.GetGameObject().SetActive(true);
        world.StepFrames();
        return scanner;
    }
    static float GetTrayX(const ItemScanner& scanner) {
        return scanner.bagSocket->GetTransform().GetParent()->GetLocalPosition().x;
    }
    static Ref<Sprite> GetScreen(const ItemScanner& scanner) { return scanner.screenSpriteRenderer->GetSprite(); }

    KeyTag& crab = DataAsset::Make<KeyTag>("crab");
};

TEST_F(ItemScannerTest, WhatIsFineComesOutOnTheOtherSideAndBackAgain) {
    ItemScanner& scanner = SpawnScanner();
    Tap(scanner.rightButton);
    EXPECT_EQ(scanner.socketPosition, ItemScanner::SocketPosition::Initial) << "nothing on the tray";
    Draggable& bag = SpawnThing("bag", {-4, 1}, nullptr, &tag);
    scanner.bagSocket->TryToReceive(&bag.GetGameObject());
    world.Run(1);
    Tap(scanner.rightButton);
    EXPECT_FALSE(bag.IsEnabled());
    EXPECT_FALSE(scanner.rightButton->IsEnabled());
    BringEverythingToRest();
    EXPECT_NEAR(GetTrayX(scanner), 0, 0.01f) << "no tray is saved half-way";
    Tap(scanner.scanButton);
    EXPECT_EQ(GetScreen(scanner), scanner.approvedScreenSprite);
    Tap(scanner.rightButton);
    world.Run(1.1f);
    EXPECT_NEAR(GetTrayX(scanner), 1, 0.01f);
    EXPECT_TRUE(bag.IsEnabled());
    Tap(scanner.leftButton);
    Tap(scanner.leftButton);
    world.Run(1.1f);
    EXPECT_EQ(scanner.socketPosition, ItemScanner::SocketPosition::Initial);
    EXPECT_NEAR(GetTrayX(scanner), -1, 0.01f);
}

TEST_F(ItemScannerTest, WhatIsForbiddenIsFoundHoweverWellItIsPacked) {
    ItemScanner& scanner = SpawnScanner();
    Draggable& bag = SpawnThing("bag", {-4, 1}, nullptr, &tag);
    Draggable& packed = SpawnThing("packed", {-4, 1}, &bag.GetTransform());
    packed.GetGameObject().SetActive(false);
    scanner.bagSocket->TryToReceive(&bag.GetGameObject());
    world.Run(1);
    Tap(scanner.rightButton);
    packed.dropSound = SoundManager::DefaultDropSounds::Metal;
    Tap(scanner.scanButton);
    EXPECT_EQ(GetScreen(scanner), scanner.prohibitedScreenSprite);
    packed.keyTag = &crab;
    Tap(scanner.scanButton);
    EXPECT_EQ(GetScreen(scanner), scanner.prohibitedKeytags[0].sprite);
    EXPECT_FALSE(scanner.rightButton->IsEnabled());
    // Somebody takes the bag away.
    scanner.bagSocket->TryToRemove(&bag.GetGameObject(), false, false);
    EXPECT_NEAR(GetTrayX(scanner), -1, 0.01f);
    EXPECT_EQ(GetScreen(scanner), scanner.defaultScreenSprite);
    EXPECT_TRUE(scanner.rightButton->IsEnabled() && scanner.leftButton->IsEnabled());
}

// Clothes and cards ----------------------------------------------------------------------------------------------------

TEST_F(ShopGuardsTest, TwoMatchingClothesCountOnce) {
    auto& scanner = SpawnGadget<Karrow21ClothesScanner>();
    KeyTag& dinosaur = DataAsset::Make<KeyTag>("dinosaur");
    auto& matches = world.Spawn<DataHolderBool>("matches");
    matches.values = {false};
    scanner.clothesKey = &dinosaur;
    scanner.characterSocket = &SpawnSlot("plate", {0, 3});
    scanner.onAnyClothMatch.listeners = {{&matches, "SwitchValue", {int32_t{0}, false}}};
    scanner.GetGameObject().SetActive(true);
    world.StepFrames();
    Draggable& person = SpawnThing("person", {-4, 1}, nullptr, &tag);
    const auto scan = [&] {
        scanner.characterSocket->TryToReceive(&person.GetGameObject());
        world.Run(1);
        scanner.characterSocket->TryToRemove(&person.GetGameObject(), false, false);
        return static_cast<bool>(matches.values[0]);
    };
    EXPECT_FALSE(scan());
    for (const char* name : {"suit", "hood"}) SpawnThing(name, {-4, 1}, &person.GetTransform()).keyTag = &dinosaur;
    EXPECT_TRUE(scan());
    EXPECT_FALSE(scan()) << "once for each scan";
}

TEST_F(ShopGuardsTest, ACardOpensItsDoorAfterASecond) {
    auto& reader = SpawnGadget<Karrow21DoorScanner>();
    KeyTag &red = DataAsset::Make<KeyTag>("red"), &blue = DataAsset::Make<KeyTag>("blue");
    reader.redCardKey = &red;
    reader.blueCardKey = &blue;
    reader.CardZone = &SpawnZone("reader", {0, 3}, {1, 2});
    const auto spawnBar = [&] {
        auto& bar = world.Spawn<ActionTransform>("bar", {8, 3});
        bar.m_transform.doPosition = true;
        return &bar;
    };
    reader.barsAnimations = {spawnBar(), spawnBar()};
    reader.doorAnimation = spawnBar();
    reader.GetGameObject().SetActive(true);
    world.StepFrames();

    Show(SpawnThing("teddy", {-6, 1}));
    Show(SpawnTagged(blue));
    world.Run(1.5f);
    EXPECT_FALSE(reader.doorAnimation->IsOn()) << "it was still busy with the teddy";
    Draggable& card = SpawnTagged(red, 4);
    Show(card);
    EXPECT_FALSE(reader.barsAnimations[0]->IsOn());
    world.Run(1.1f);
    EXPECT_TRUE(reader.barsAnimations[0]->IsOn() && reader.barsAnimations[1]->IsOn());
    EXPECT_FALSE(reader.doorAnimation->IsOn());
    reader.CloseRedCardDoor();
    EXPECT_FALSE(reader.barsAnimations[1]->IsOn());
}
