#include "pets/PetCat.h"
#include "pets/PetFixture.h"
#include "pets/PetRabbit.h"
#include "pets/PetSnake.h"
#include "pets/SocketPetFlipper.h"

namespace Framework::Custom {

class PetTest : public PetFixture {
protected:
    static bool LooksLeft(const PetBase& pet) { return pet.GetTransform().GetChild(0)->GetLocalScale().x < 0; }
    static bool Shows(const PetBase& pet, const char* movement) {
        return pet.GetComponent<Animator>()->GetStateName() == movement;
    }
    void WalkToTheEnd(PetBase& pet) {
        pet.StartMovement();
        pet.StartMovementAnimation();
        world.Run(15);
        EXPECT_EQ(pet.GetCurrentMovementMode(), MovementMode::None);
    }
};

TEST_F(PetTest, OneTapAfterAnotherLetsItGoSpeakSitAndSleep) {
    PetDog& dog = SpawnPet({0, 2});
    for (int round = 0; round < 2; ++round) {
        Tap(dog);
        EXPECT_NE(dog.GetCurrentMovementMode(), MovementMode::None);
        EXPECT_TRUE(Shows(dog, "Walk") || Shows(dog, "Run"));
        Tap(dog);
        EXPECT_EQ(dog.GetCurrentMovementMode(), MovementMode::None);
        EXPECT_TRUE(IsSounding(*voice));
        Tap(dog);
        EXPECT_EQ(dog.GetCurrentState(), StateType::Sitting);
        dog.PlayNextTapSequence();  // without a finger that lets it stand up first
        EXPECT_TRUE(Shows(dog, "Sit"));
        Tap(dog);
        EXPECT_EQ(dog.GetCurrentState(), StateType::Sleeping);
        EXPECT_TRUE(Shows(dog, "Sleep"));
        EXPECT_TRUE(dog.leftEyelid->IsActiveSelf());
    }
}

TEST_F(PetTest, GoesToTheEndOfItsTableAndTheNextTimeTheOtherWay) {
    PetCat& cat = SpawnPet<PetCat>({0, 2});
    WalkToTheEnd(cat);
    EXPECT_NEAR(PlaceOf(cat).x, 3.5f, 0.1f);
    EXPECT_TRUE(Shows(cat, "Idle"));
    WalkToTheEnd(cat);
    EXPECT_NEAR(PlaceOf(cat).x, -3.5f, 0.1f);
    EXPECT_TRUE(LooksLeft(cat));
}

TEST_F(PetTest, LooksWhereItIsCarriedButDoesNotTurnWhenItIsLifted) {
    PetDog& dog = SpawnPet({0, 2});
    Down({0, 2.5f});
    Move({0.5f, 2.5f});
    world.StepFrames(10);
    for (int i = 1; i < 10; ++i) {
        Move({i % 2 ? 0.5f : 0.49f, 2.5f + 0.2f * static_cast<float>(i)});
        EXPECT_FALSE(LooksLeft(dog)) << i;
    }
    Move({-1, 4});
    world.StepFrames(10);
    EXPECT_TRUE(LooksLeft(dog));
}

TEST_F(PetTest, GoesAsFastAtAnyFrameRate) {
    PetCat& cat = SpawnPet<PetCat>({0, 2});
    cat.walkingSpeed = cat.runningSpeed = 0.02f;
    cat.StartMovement();
    const float start = PlaceOf(cat).x;
    for (int frame = 0; frame < 60; ++frame) world.Step(1 / 60.f);
    EXPECT_NEAR(PlaceOf(cat).x - start, 0.6f, 0.03f);
}

TEST_F(PetTest, StaysWhereNothingCarriesIt) {
    PetCat& cat = SpawnPet<PetCat>({0, 2}, &world.Spawn("cloud").GetTransform());
    cat.StartMovement();
    EXPECT_TRUE(world.TakeLog("PetCat no polygon or edge collider to move on!"));
    world.Run(1);
    EXPECT_EQ(PlaceOf(cat).x, 0);
}

TEST_F(PetTest, HangsFromTheFingerAndLooksWhereItIsCarried) {
    PetDog& dog = SpawnPet({0, 2});
    int changes = 0;
    dog.OnStateChanged.Add(&dog, std::function<void(StateType)>([&](StateType) { ++changes; }));
    auto& thing = *dog.GetComponent<Draggable>();
    Carry(thing, {-2, 3});
    Move({-2.04f, 3.5f});
    EXPECT_EQ(dog.GetCurrentState(), StateType::Dragged);
    EXPECT_TRUE(LooksLeft(dog));
    Move({1, 3.5f});
    Move({1.04f, 3.5f});
    EXPECT_FALSE(LooksLeft(dog));
    EXPECT_EQ(changes, 1);
    Lift({1, 3.5f});
    world.Run(2);
    EXPECT_EQ(dog.GetCurrentState(), StateType::Standing);
    EXPECT_NEAR(PlaceOf(dog).y, 2, 0.1f);
    WalkToTheEnd(dog);
    EXPECT_NEAR(PlaceOf(dog).x, 3.5f, 0.1f);
}

TEST_F(PetTest, DoesWhatItsPlaceIsFor) {
    const struct {
        const char* tag;
        StateType inPlay, fromTheStart;
    } cases[] = {
        {"AREA_PET_SITTING", StateType::Sitting, StateType::Sitting},
        {"AREA_CHARACTER_SITTING", StateType::Sitting, StateType::Sitting},
        {"AREA_PET_SLEEPING", StateType::Sleeping, StateType::Sleeping},
        {"CHARACTER_HAND_LEFT", StateType::Dragged, StateType::Dragged},
        {"SHELF", StateType::Standing, StateType::Sitting},
    };
    for (const auto& c : cases) {
        PetDog& dog = SpawnPet({0, 2});
        dog.GetComponent<DraggableSocketHandler>()->tagData.push_back({Resources::Get().Load<SocketTag>("SHELF")});
        Socket& place = SpawnPlace({c.tag}, {3, 2});
        ASSERT_TRUE(Put(dog, place)) << c.tag;
        EXPECT_EQ(dog.GetCurrentState(), c.inPlay) << c.tag;
        GameObject& again = Copy(dog.GetGameObject(), place.GetTransform());
        again.GetComponent<DraggableSocketHandler>()->SetCurrentSocket(&place);
        world.StepFrames(2);
        EXPECT_EQ(again.GetComponent<PetDog>()->GetCurrentState(), c.fromTheStart) << c.tag;
        Object::DestroyNow(&place.GetGameObject());
        while (world.TakeLog("no room manager found")) {
        }
    }
}

TEST_F(PetTest, LetsGoOfItsBoneWhenItFallsAsleep) {
    PetDog& dog = SpawnPet({0, 2});
    Socket& teeth = *dog.mouthAccessory->GetComponent<Socket>();
    auto* tag = Resources::Get().Load<SocketTag>("PET_MOUTH_ACCESSROY");
    teeth.tags = {tag};
    Draggable& bone = SpawnThing("bone", {3, 2}, &table.GetTransform(), tag);
    dog.SetMouthAccessory(&bone.GetGameObject());
    ASSERT_EQ(teeth.GetCount(), 1);
    dog.ChangeState(StateType::Sitting);
    EXPECT_EQ(teeth.GetCount(), 1);
    dog.ChangeState(StateType::Sleeping);
    EXPECT_EQ(teeth.GetCount(), 0);
    EXPECT_FALSE(teeth.IsEnabled() || dog.GetMouthSocket()->IsEnabled());
    dog.ChangeState(StateType::Standing);
    EXPECT_TRUE(teeth.IsEnabled() && dog.GetMouthSocket()->IsEnabled());
}

TEST_F(PetTest, IsTurnedInItsBasket) {
    PetDog& dog = SpawnPet({0, 2});
    Socket& basket = SpawnPlace({"AREA_PET_SLEEPING"}, {3, 2});
    auto& flipper = basket.GetGameObject().AddComponent<SocketPetFlipper>();
    world.StepFrames();
    Put(dog, basket);
    EXPECT_TRUE(LooksLeft(dog));
    flipper.desiredFacingDirection = SocketPetFlipper::FacingDirection::Right;
    basket.TryToRemoveAll(true, true);
    Put(dog, basket);
    EXPECT_FALSE(LooksLeft(dog));
}

TEST_F(PetTest, DoesThingsByItselfButASnakeIsSilent) {
    PetDog& dog = SpawnPet({0, 2});
    PetSnake& snake = SpawnPet<PetSnake>({2, 2});
    snake.tapSounds = {&AudioClip::Create("hiss", 1, 1000, std::vector<float>(1000))};
    std::set<StateType> states;
    bool hasBarked = false, hasJumped = false;
    for (int i = 0; i < 60; ++i) {
        for (PetBase* pet : std::initializer_list<PetBase*>{&dog, &snake}) {
            pet->ChangeState(StateType::Standing);
            pet->PlayRandomAnimation();
        }
        world.StepFrames(2);
        states.insert(snake.GetCurrentState());
        hasJumped |= Shows(snake, "Jump");
        hasBarked |= IsSounding(*voice);
        EXPECT_FALSE(IsSounding(*snake.tapSounds[0]));
    }
    EXPECT_EQ(states.size(), 3u);
    EXPECT_TRUE(hasBarked && hasJumped);
}

TEST_F(PetTest, AllKindsInTheTownHaveWhatTheyNeed) {
    for (const char* kind : {"dog", "cat", "rabbit", "bird", "snake"}) {
        auto& pet = Spawn<DefaultPet>(kind, {0, 2}, &table.GetTransform());
        EXPECT_TRUE(pet.GetCollisionDetector() && pet.GetMouthSocket() && pet.leftEyelid && pet.rightEyelid) << kind;
        for (const auto& [state, movement] : {std::pair(StateType::Sitting, "Sit"),
                                              {StateType::Sleeping, "Sleep"},
                                              {StateType::Dragged, "Drag"},
                                              {StateType::Standing, "Idle"}}) {
            pet.ChangeState(state);
            world.StepFrames();
            EXPECT_TRUE(Shows(pet, movement)) << kind;
        }
        pet.PlayJumpTrick();
        world.StepFrames();
        EXPECT_TRUE(Shows(pet, "Jump")) << kind;
        Object::DestroyNow(&pet.GetGameObject());
    }
}

TEST_F(PetTest, AnAngryRabbitDoesNotBlink) {
    auto& rabbit = Spawn<PetRabbit>("rabbit", {0, 2}, &table.GetTransform());
    auto blinks = [&] {
        bool hasBlinked = false;
        for (int frame = 0; frame < 240; ++frame) {
            world.StepFrames();
            hasBlinked |= rabbit.leftEyelid->IsActiveSelf() && rabbit.GetCurrentState() != StateType::Sleeping;
        }
        return hasBlinked;
    };
    rabbit.CancelCalls();  // nothing of its own accord
    EXPECT_TRUE(blinks());
    rabbit.SetToAngryVisualState();
    EXPECT_EQ(rabbit.eyesRenderer->GetSprite(), rabbit.angryEyesSprite);
    EXPECT_FALSE(blinks());
    rabbit.ChangeState(StateType::Sitting);
    EXPECT_FALSE(blinks());
    rabbit.SetToDefaultVisualState();
    EXPECT_EQ(rabbit.eyesRenderer->GetSprite(), rabbit.defaultEyesSprite);
    EXPECT_TRUE(blinks());
}

TEST_F(PetTest, StaysInTheRoomWhoseFloorGoesOnBehindTheWall) {
    auto& area = floor.GetGameObject().AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    area.SetSize({16, 0.2f});
    PetDog& dog = SpawnPet({6, 2}, &floor.GetTransform());
    dog.GetComponent<Draggable>()->BeginFall();
    world.Run(1);
    dog.StartMovement();
    world.Run(8);
    EXPECT_GT(PlaceOf(dog).x, 6.5f);
    EXPECT_LT(PlaceOf(dog).x, 8);
}

TEST_F(PetTest, EndsInTheMiddleOfItsWalk) {
    PetDog& dog = SpawnPet({0, 2});
    dog.StartMovement();
    int ends = 0;
    dog.OnTrickEnded.Add(&table, std::function<void()>([&] { ++ends; }));
    Object::Destroy(&dog.GetGameObject());
    world.Run(8);
    EXPECT_EQ(ends, 1);
}

}  // namespace Framework::Custom
