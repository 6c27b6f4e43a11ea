#include "ambience/magic/ElectricCharacter.h"
#include "ambience/magic/ElectricHair.h"
#include "ambience/magic/MagicFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The fence of the winter garden, at the left end of the room.
class ElectricTest : public MagicFixture {
protected:
    void SetUp() override {
        MagicFixture::SetUp();
        fence = &SpawnGadget("electric-fence", {-3, 1});
        bones = &Part<ElectricCharacter>(*fence);
        hair = &Part<ElectricHair>(*fence);
    }
    void Switch() { Part<Clickable>(*fence).SimulateTap(); }
    std::vector<Draggable*> FindDoubles() {
        std::vector<Draggable*> doubles;
        for (Draggable* thing : world.scenes.FindAll<Draggable>())
            if (thing->GetName().starts_with("shocked")) doubles.push_back(thing);
        return doubles;
    }
    bool IsWell(const CharacterController& person) {
        const auto all = person.GetGameObject().GetComponentsInChildren<CharacterHair>(Include::Inactive);
        return person.GetGameObject().IsActiveInHierarchy() && person.GetTransform().GetPosition().y < 5 &&
               person.showInMenu && HasMenu(person) && all.size() == 1 && all[0]->GetGameObject().IsActiveSelf();
    }

    GameObject* fence = nullptr;
    ElectricCharacter* bones = nullptr;
    ElectricHair* hair = nullptr;
};

TEST_F(ElectricTest, HairStandsOnEndUntilAFingerTakesThePersonAway) {
    auto& leo = Spawn("leo", {2, 1});
    DropOnto(leo, {-3, 3});
    const auto all = leo.GetGameObject().GetComponentsInChildren<CharacterHair>(Include::Inactive);
    ASSERT_EQ(all.size(), 2u);
    CharacterHair& standing = *(all[0]->GetGameObject().IsActiveSelf() ? all[0] : all[1]);
    CharacterHair& own = *(all[0]->GetGameObject().IsActiveSelf() ? all[1] : all[0]);
    EXPECT_EQ(standing.GetColor(), own.GetColor());
    EXPECT_FALSE(standing.GetGameObject().IsSaved());
    EXPECT_TRUE(FindDoubles().empty());

    BringEverythingToRest();
    EXPECT_TRUE(IsWell(leo));
    hair->TurnOn();
    EXPECT_FALSE(IsWell(leo));
    CarryAndDrop(*leo.GetComponent<Draggable>(), {2, 1});
    EXPECT_TRUE(IsWell(leo));
}

TEST_F(ElectricTest, HairThatStandsFitsTheHeadAndLeavesTheBeard) {
    const auto heightAboveHead = [&](CharacterController& person) {
        hair->MakeHairStaticNew(&person);
        for (CharacterHair* one : person.GetGameObject().GetComponentsInChildren<CharacterHair>()) {
            EXPECT_TRUE(one->facialHair && one->facialHair->GetGameObject().IsActiveInHierarchy());
            return one->GetTransform().GetPosition().y - person.Head()->GetTransform().GetPosition().y;
        }
        return 0.f;
    };
    auto& ben = Spawn("ben", {2, 1});
    EXPECT_NEAR(heightAboveHead(ben), 0.56f, 0.01f);
    hair->MakeHairNormalNew(&ben);
    ben.GetTransform().GetChild(0)->SetLocalScale({0.2f, 0.2f, 0.2f});
    EXPECT_NEAR(heightAboveHead(ben), 0.112f, 0.01f);
}

TEST_F(ElectricTest, WhoLandsOnItIsSeenAsBonesAndComesBackBelowTheFinger) {
    Switch();
    auto& leo = Spawn("leo", {2, 1});
    auto& cup = Spawn<Draggable>("cup-sun", {3, 1});
    ASSERT_TRUE(Put(cup, *leo.socketData.handRight));
    DropOnto(leo, {-3, 3});
    const auto doubles = FindDoubles();
    ASSERT_EQ(doubles.size(), 1u);
    EXPECT_EQ(doubles[0]->GetName(), "shocked-teen-boy(Clone)");
    EXPECT_FALSE(doubles[0]->GetGameObject().IsSaved());
    EXPECT_FALSE(leo.GetGameObject().IsActiveInHierarchy());
    EXPECT_EQ(leo.socketData.handRight->GetCount(), 0) << "the cup fell before";

    const Vector2 grip = PlaceOf(*doubles[0]) + Vector2(0, 1);
    Down(grip);
    EXPECT_TRUE(FindDoubles().empty());
    EXPECT_TRUE(IsWell(leo));
    Move({2, 3});
    world.StepFrames(15);
    EXPECT_NEAR(PlaceOf(leo).x, 2, 0.6f);
    Lift({2, 3});
    world.Run(1);
    EXPECT_TRUE(IsWell(leo) && FindDoubles().empty());
}

TEST_F(ElectricTest, ASaveFindsEverybodyOnTheFenceAndWellAndTheGameGoesOn) {
    Switch();
    auto& leo = Spawn("leo", {2, 1});
    auto& finn = Spawn("finn", {3, 1});
    DropOnto(leo, {-3.4f, 3});
    DropOnto(finn, {-2.6f, 3});
    ASSERT_EQ(FindDoubles().size(), 2u);
    const float height = PlaceOf(*FindDoubles()[0]).y;
    EXPECT_TRUE(std::ranges::any_of(FindDoubles(), [](auto* d) { return d->GetName() == "shocked-baby-boy(Clone)"; }));
    BringEverythingToRest();
    EXPECT_TRUE(FindDoubles().empty());
    for (const CharacterController* person : {&leo, &finn}) {
        EXPECT_TRUE(IsWell(*person));
        EXPECT_EQ(person->GetTransform().GetParent(), &bones->GetTransform());
    }
    bones->TurnOnFeature();
    world.Run(1);
    bones->TurnOnFeature();
    ASSERT_EQ(FindDoubles().size(), 2u) << "one for each";
    EXPECT_NEAR(PlaceOf(*FindDoubles()[0]).y, height, 0.05f) << "they don't rise with each save";
    Switch();
    EXPECT_TRUE(FindDoubles().empty()) << "now only the hair stands";
}

TEST_F(ElectricTest, TwoTouchesInOneFrameAreOneShock) {
    Switch();
    auto& leo = Spawn("leo", {2, 1});
    Collision2D touch;
    touch.gameObject = &leo.GetGameObject();
    bones->OnCollisionEnter(touch);
    bones->OnCollisionEnter(touch);
    world.StepFrames(2);
    EXPECT_EQ(FindDoubles().size(), 1u);
}

TEST_F(ElectricTest, AWigThatIsPutOnMeanwhileHidesTheHair) {
    auto& leo = Spawn("leo", {2, 1});
    DropOnto(leo, {-3, 3});
    auto& wig = Spawn<Draggable>("wig-blue", {3, 1});
    ASSERT_TRUE(Put(wig, *leo.socketData.wig));
    hair->TurnOff();
    const auto all = leo.GetGameObject().GetComponentsInChildren<CharacterHair>(Include::Inactive);
    ASSERT_EQ(all.size(), 1u);
    EXPECT_FALSE(all[0]->GetGameObject().IsActiveSelf());
    ASSERT_TRUE(leo.socketData.wig->TryToRemoveAll(true, false));
    EXPECT_TRUE(all[0]->GetGameObject().IsActiveSelf());
}
