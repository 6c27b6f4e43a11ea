#include "engine/content/Guid.h"

#include "engine/content/GuidComponent.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "gadgets/shops/AtmBehaviour.h"
#include "gadgets/shops/CashRegister.h"
#include "gadgets/shops/ShopFixture.h"
#include "gadgets/shops/TicketDispenser.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using namespace Framework::Actions;

class ShopMachinesTest : public ShopFixture {
protected:
    template <class T>
    T& SpawnMachine() {
        GameObject& object = world.Spawn("machine");
        object.SetActive(false);
        return object.AddComponent<T>();
    }
    template <class Spawner = SimpleSpawner>
    Spawner& SpawnSpawner(GameObject& original, GameObject& place) {
        place.SetActive(false);
        auto& spawner = place.AddComponent<Spawner>();
        spawner.item = &original;
        spawner.spawnTransform = &place.GetTransform();
        spawner.spawnTimeLimit = 0;
        spawner.onlySpawnInEmptyTransforms = spawner.beginFallAfter = false;
        place.SetActive(true);
        return spawner;
    }
    TextMesh& SpawnText(const char* id) {
        auto& text = world.Spawn<TextMesh>("text");
        GameObject& object = text.GetGameObject();
        object.SetActive(false);
        object.AddComponent<GuidComponent>().guid = Guid::Of(id);
        object.SetActive(true);
        return text;
    }
};

// Tickets --------------------------------------------------------------------------------------------------------------

TEST_F(ShopMachinesTest, AsManyTicketsComeAsTheDisplaySays) {
    auto& frog = SpawnMachine<TicketDispenser>();
    Transform& parent = frog.GetTransform();
    frog.textMesh = &world.Spawn<TextMesh>("display", {}, &parent);
    frog.leftClickable = &SpawnButton(&parent);
    frog.rightClickable = &SpawnButton(&parent);
    frog.spawnerClickable = &SpawnButton(&parent);
    Socket& slot = SpawnSlot("slot", {0, 3}, {1, 1}, &parent);
    frog.holdingSimpleSpawner = &SpawnSpawner<HoldingSimpleSpawner>(MakeTemplate("ticket"), slot.GetGameObject());
    frog.GetGameObject().SetActive(true);
    world.StepFrames();

    Tap(frog.spawnerClickable);
    Tap(frog.leftClickable);
    EXPECT_EQ(frog.textMesh->GetText(), "9");
    Tap(frog.rightClickable);
    Tap(frog.rightClickable);
    Tap(frog.rightClickable);
    EXPECT_EQ(frog.textMesh->GetText(), "2");
    EXPECT_EQ(slot.GetCount(), 0);
    Tap(frog.spawnerClickable);
    Tap(frog.rightClickable);
    world.Run(0.3f);
    ASSERT_EQ(slot.GetCount(), 1);
    auto* ticket = slot.ElementAt(0)->GetComponent<Draggable>();
    EXPECT_FALSE(ticket->draggableCollider->IsEnabled()) << "it is still on its way";
    BringEverythingToRest();
    EXPECT_TRUE(ticket->draggableCollider->IsEnabled());
    EXPECT_NEAR(ticket->GetTransform().GetLocalPosition().y, -0.2f, 0.01f);
    world.Run(2);
    EXPECT_EQ(slot.GetCount(), 2);
    EXPECT_EQ(frog.textMesh->GetText(), "0");
    Tap(frog.rightClickable);
    EXPECT_EQ(frog.textMesh->GetText(), "1") << "its buttons work again";
}

// Money ----------------------------------------------------------------------------------------------------------------

class CashMachineTest : public ShopMachinesTest {
protected:
    AtmBehaviour& SpawnPig(bool hasNotes) {
        auto& pig = SpawnMachine<AtmBehaviour>();
        GameObject& object = pig.GetGameObject();
        auto& button = object.AddComponent<Clickable>();
        button.inputCoolDown = 0;
        button.clickableCollider = &object.AddComponent<BoxCollider2D>();
        for (auto screen :
             {&AtmBehaviour::turnOnAnimator, &AtmBehaviour::turnOffAnimator, &AtmBehaviour::sleepAnimator}) {
            auto& picture = world.Spawn<SpriteRenderer>("screen", {}, &object.GetTransform());
            auto& animator = picture.GetGameObject().AddComponent<ActionSpriteAnimator>();
            animator.sprites.resize(2);
            animator.changeInterval = 0.2f;
            pig.*screen = &animator;
        }
        pig.pinSr = &world.Spawn<SpriteRenderer>("pin", {}, &object.GetTransform());
        pig.textGuid.guid = Guid::Of("stars");
        GameObject& slot = world.Spawn("slot", {0, 3});
        auto& action = slot.AddComponent<ActionTransform>();
        action.property.duration = 0.5f;
        action.m_transform.doPosition = true;
        action.m_transform.position.offset = {0, -0.3f};
        pig.moneySpawner = &SpawnSpawner(MakeTemplate("note"), slot);
        pig.moneySpawner->SetEnabled(hasNotes);
        pig.moneySpawner->ItemSpawned.listeners = {{&action, "Execute", {}}};
        pig.moneySpawner->OnItemSpawned.Add(&pig, [this, &action](GameObject* note) {
            notes.push_back(note->GetComponent<Draggable>());
            action.SetTarget(&note->GetTransform());
        });
        object.SetActive(true);
        world.StepFrames(2);
        return pig;
    }
    static bool IsShown(const Ref<ActionSpriteAnimator>& screen) {
        return screen->GetComponent<SpriteRenderer>()->IsEnabled();
    }
    void TypeNumber(const Ref<Clickable>& pig) {
        Tap(pig);
        world.Run(1.6f);
        for (int i = 0; i < 4; ++i) Tap(pig);
    }

    TextMesh& stars = SpawnText("stars");
    std::vector<Ref<Draggable>> notes;
};

TEST_F(CashMachineTest, FourStarsAreWorthOneToThreeNotes) {
    AtmBehaviour& pig = SpawnPig(true);
    const Ref<Clickable> button = pig.GetComponent<Clickable>();
    EXPECT_TRUE(IsShown(pig.sleepAnimator));
    Tap(button);
    Tap(button);
    EXPECT_EQ(stars.GetText(), "") << "it is still waking up";
    world.Run(1.6f);
    Tap(button);
    EXPECT_EQ(stars.GetText(), "*");
    for (int i = 0; i < 5; ++i) Tap(button);
    EXPECT_EQ(stars.GetText(), "****");
    while (notes.empty()) world.StepFrames();
    EXPECT_FALSE(notes[0]->draggableCollider->IsEnabled());
    BringEverythingToRest();
    EXPECT_TRUE(notes[0]->draggableCollider->IsEnabled());
    EXPECT_NEAR(PlaceOf(*notes[0]).y, 2.7f, 0.01f);
    world.Run(8);
    const size_t count = notes.size();
    EXPECT_TRUE(count >= 1 && count <= 3) << count;
    EXPECT_TRUE(IsShown(pig.sleepAnimator));
    // Nobody has taken them, and it pays again.
    TypeNumber(button);
    world.Run(10);
    EXPECT_GT(notes.size(), count);
}

TEST_F(CashMachineTest, WithoutNotesItFallsAsleepAndATapWakesItAtAnyMoment) {
    AtmBehaviour& pig = SpawnPig(false);
    const Ref<Clickable> button = pig.GetComponent<Clickable>();
    TypeNumber(button);
    while (!button->clickableCollider->IsEnabled()) world.StepFrames();
    Tap(button);  // while it falls asleep
    world.Run(1.6f);
    Tap(button);
    EXPECT_EQ(stars.GetText(), "*");
    world.Run(3);
    EXPECT_FALSE(IsShown(pig.sleepAnimator));
    EXPECT_TRUE(pig.pinSr->IsEnabled());
}

// The till -------------------------------------------------------------------------------------------------------------

class CashRegisterTest : public ShopMachinesTest {
protected:
    CashRegister& SpawnTill() {
        auto& till = SpawnMachine<CashRegister>();
        till.keyTag = &forSale;
        till.zone = &SpawnZone("scanner", {0, 3}, {1, 2});
        till.screens = &world.Spawn("screens", {}, &till.GetTransform()).GetTransform();
        world.Spawn("idle", {}, till.screens.Get());
        till.transformParent = &world.Spawn("product", {}, till.screens.Get()).GetTransform();
        till.transformParent->GetGameObject().SetActive(false);
        till.priceTextGUID.guid = Guid::Of("price");
        till.GetGameObject().SetActive(true);
        world.StepFrames();
        return till;
    }
    Draggable& SpawnProduct(float x, float height) {
        Draggable& thing = SpawnThing("product", {x, 1});
        Cast<BoxCollider2D>(thing.draggableCollider.Get())->SetSize({1, height});
        thing.GetGameObject().AddComponent<DataHolderKeyTag>().values = {&forSale};
        thing.GetGameObject().AddComponent<DataHolderBool>().values = {false};
        GameObject& look = thing.GetTransform().GetChild(0)->GetGameObject();
        look.AddComponent<SpriteRenderer>().SetColor({1, 0, 0, 1});
        look.AddComponent<BoxCollider2D>();
        return thing;
    }
    void Scan(Draggable& thing) {
        const Vector2 home = PlaceOf(thing);
        Carry(thing, {0, 2.5f});
        Move(home + Vector2(0, 0.5f));
        Lift(home);
        world.StepFrames();
    }

    KeyTag& forSale = DataAsset::Make<KeyTag>("for sale");
    TextMesh& price = SpawnText("price");
};

TEST_F(CashRegisterTest, GoodsArePaidOnceAndTheLargerTheDearer) {
    CashRegister& till = SpawnTill();
    const GameObject& product = till.transformParent->GetGameObject();
    Scan(SpawnThing("teddy", {6, 1}));
    EXPECT_FALSE(product.IsActiveSelf()) << "not from this shop";
    Draggable& milk = SpawnProduct(-3, 0.6f);
    Scan(milk);
    EXPECT_EQ(price.GetText(), "$1.50");
    EXPECT_TRUE(milk.GetComponent<DataHolderBool>()->values[0]);
    EXPECT_TRUE(product.IsActiveSelf());
    ASSERT_TRUE(till.newGo);
    EXPECT_EQ(till.newGo->GetComponents().size(), 2u) << "a picture and its place";
    EXPECT_EQ(till.newGo->GetComponent<SpriteRenderer>()->GetColor(), Color(1, 0, 0, 1));
    Scan(SpawnProduct(3, 0.8f));
    EXPECT_EQ(price.GetText(), "$2.00");
    world.Run(3.1f);
    EXPECT_EQ(price.GetText(), "");
    EXPECT_FALSE(product.IsActiveSelf());
}

TEST_F(CashRegisterTest, TheSameThingCountsAgainOnlyAfterAPause) {
    SpawnTill();
    Draggable& milk = SpawnProduct(-3, 0.6f);
    const bool expected[] = {true, false, true};
    for (const bool isPriced : expected) {
        Scan(milk);
        EXPECT_EQ(price.GetText() != "", isPriced);
        world.Run(4);
    }
}

TEST_F(CashRegisterTest, ItIsIdleAfterASave) {
    CashRegister& till = SpawnTill();
    Scan(SpawnProduct(-3, 0.6f));
    BringEverythingToRest();
    EXPECT_EQ(price.GetText(), "");
    EXPECT_FALSE(till.transformParent->GetGameObject().IsActiveSelf());
}
