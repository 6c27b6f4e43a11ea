#include "characters/PeopleFixture.h"
#include "characters/PregnantOutfit.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class OutfitTest : public PeopleFixture {
protected:
    Outfit& Garment(const std::string& name) { return Spawn<Outfit>(name, {4, 1}); }
    static bool AreShown(const Outfit::Clones& clones) {
        return !clones.empty() && std::all_of(clones.begin(), clones.end(), IsShown);
    }
};

TEST_F(OutfitTest, OneOfAKindIsWornAndJacketsHideSleeves) {
    auto& leo = Spawn("leo", {0, 1});
    Socket& body = *leo.socketData.outfit;
    ASSERT_EQ(body.GetCount(), 2);
    EXPECT_FALSE(IsShown(leo.underwearTorso) || IsShown(leo.underwearPelvis));

    Outfit &hoodie = Garment("hoodie"), &jacket = Garment("denim-jacket");
    ASSERT_TRUE(Put(hoodie, body));
    EXPECT_EQ(body.GetCount(), 2);  // the football shirt fell off
    EXPECT_FALSE(hoodie.foldedParent->GetGameObject().IsActiveSelf());
    ASSERT_TRUE(Put(jacket, body));
    EXPECT_EQ(body.GetCount(), 3);
    EXPECT_FALSE(AreShown(hoodie.armLeftClone));
    leo.RemoveOutfitJacket();
    world.StepFrames();
    EXPECT_TRUE(AreShown(hoodie.armLeftClone) && AreShown(hoodie.torsoClone));

    leo.RemoveOutfitAll();
    world.StepFrames();
    EXPECT_EQ(body.GetCount(), 0);
    EXPECT_TRUE(IsShown(leo.underwearTorso) && IsShown(leo.underwearPelvis) && IsShown(leo.underwearLegRight));
    EXPECT_TRUE(hoodie.foldedParent->GetGameObject().IsActiveSelf() && hoodie.torsoClone.empty());
}

TEST_F(OutfitTest, AFingerDressesPeople) {
    auto& tom = Spawn("tom", {0, 1});
    Outfit& hoodie = Garment("hoodie");
    Spawn<Draggable>("glasses-stars", {-4, 1});
    CarryAndDrop(*hoodie.GetComponent<Draggable>(), {0, 1.5f});
    Down({-4, 1.2f});
    Move({0, 2.3f});
    world.StepFrames(15);
    Lift({0, 2.3f});
    world.Run(1);
    EXPECT_EQ(hoodie.character, &tom);
    EXPECT_EQ(tom.socketData.face->GetCount(), 1);
}

TEST_F(OutfitTest, AFallingChairTakesNothingOff) {
    // He stands further back than the chair comes down.
    Socket& body = *Spawn("leo", {0, 2}).socketData.outfit;
    CarryAndDrop(Spawn<Draggable>("chair", {4, 1}), {0, 2.5f});
    world.Run(1);
    ASSERT_EQ(body.GetCount(), 2);
    EXPECT_EQ(body.ElementAt(0)->GetTransform().GetParent(), &body.GetTransform());
}

TEST_F(OutfitTest, ClothesFollowThePose) {
    auto& ben = Spawn("karim", {0, 1});
    auto& suit = *ben.socketData.outfit->ElementAt(0)->GetComponent<Outfit>();
    EXPECT_EQ(suit.legLeftClone[0]->GetSprite(), suit.legRight[0].spriteZeroAdult);
    ASSERT_TRUE(Put(ben, SpawnPlace({"AREA_CHARACTER_SITTING_ON_TOILET"})));
    EXPECT_EQ(suit.legLeftClone[0]->GetSprite(), suit.legRight[0].spriteOneAdult);
    ben.ChangeLeftHandState(true);
    EXPECT_EQ(suit.armLeftClone[0]->GetSprite(), suit.armRight[0].spriteOneAdult);
    EXPECT_EQ(suit.armRightClone[0]->GetSprite(), suit.armRight[0].spriteZeroAdult);
}

TEST_F(OutfitTest, BabiesWearTheirOwnClothes) {
    auto &finn = Spawn("finn", {0, 1}), &leo = Spawn("leo", {2, 1});
    EXPECT_FALSE(Put(Garment("hoodie"), *finn.socketData.outfit));
    Outfit& bear = Garment("baby-bear");
    EXPECT_FALSE(Put(bear, *leo.socketData.outfit));
    EXPECT_TRUE(Put(bear, *finn.socketData.outfit));
    EXPECT_EQ(finn.socketData.outfit->GetCount(), 1);
    EXPECT_TRUE(AreShown(bear.armRightClone) && AreShown(bear.legLeftClone));
}

TEST_F(OutfitTest, TheBellyShowsOnGrownWomenOnly) {
    for (const auto& [who, shows] : {std::pair("samira", true), {"zoe", false}, {"emil", false}}) {
        auto& person = Spawn(who, {0, 1});
        auto& dress = Spawn<PregnantOutfit>("belly-dress", {4, 1});
        ASSERT_TRUE(Put(dress, *person.socketData.outfit));
        const auto isShown = [&] { return dress.GetPregnantCloneTransform()->GetGameObject().IsActiveSelf(); };
        EXPECT_EQ(isShown(), shows) << who;
        dress.HidePregnantState();
        person.ChangeBodyState(CharacterState::Sitting);
        EXPECT_FALSE(isShown());
        dress.ShowPregnantState();
        person.ChangeBodyState(CharacterState::Standing);
        EXPECT_EQ(isShown(), shows) << who;
    }
}

TEST_F(OutfitTest, AGloveBringsItsTwinAndAHatFlattensTheHair) {
    auto &emil = Spawn("emil", {0, 1}), &lena = Spawn("lena", {0.5f, 1});
    auto& glove = Spawn<Draggable>("mitten", {4, 1});
    ASSERT_TRUE(Put(glove, *emil.socketData.gloveRight));
    EXPECT_EQ(emil.socketData.gloveLeft->GetCount(), 1);
    EXPECT_EQ(lena.socketData.gloveLeft->GetCount() + lena.socketData.gloveRight->GetCount(), 0);

    auto& hat = Spawn<Draggable>("cap", {4, 1});
    const CharacterHair& hair = *lena.GetComponentInChildren<CharacterHair>();
    ASSERT_TRUE(Put(hat, *lena.socketData.hat));
    EXPECT_EQ(hair.front->GetSprite(), hair.safeSprite);
    // It is drawn among the parts of the body.
    EXPECT_FALSE(hat.sortingGroup->IsEnabled());
    ASSERT_TRUE(lena.socketData.hat->TryToRemove(hat.GetComponent<SocketHandlerBase>(), true, false));
    EXPECT_EQ(hair.front->GetSprite(), hair.normalSprite);
    EXPECT_TRUE(hat.sortingGroup->IsEnabled());
}

TEST_F(OutfitTest, AClothesStandChoosesWhatItWears) {
    auto& stand = Spawn<CharacterMannequin>("mannequin", {0, 1});
    EXPECT_FALSE(Put(Spawn("leo", {3, 1}), *stand.socketData.handLeft));
    EXPECT_FALSE(Put(Garment("baby-bear"), *stand.socketData.outfit));
    Outfit& hoodie = Garment("hoodie");
    const Vector2 size = Cast<BoxCollider2D>(hoodie.GetComponent<Draggable>()->draggableCollider.Get())->GetSize();
    ASSERT_TRUE(Put(hoodie, *stand.socketData.outfit));
    // It can be pulled off by what is seen of it.
    auto& area = *Cast<BoxCollider2D>(hoodie.GetComponent<Draggable>()->draggableCollider.Get());
    EXPECT_TRUE(area.IsEnabled());
    EXPECT_NE(area.GetSize(), size);
    EXPECT_TRUE(area.ContainsPoint(Vector2(stand.Torso()->GetTransform().GetPosition()) + Vector2(0, 0.2f)));
    ASSERT_TRUE(stand.socketData.outfit->TryToRemove(hoodie.GetComponent<SocketHandlerBase>(), false, false));
    EXPECT_EQ(area.GetSize(), size);
    stand.acceptOutfitShirt = false;
    EXPECT_FALSE(Put(hoodie, *stand.socketData.outfit));
}

TEST(Outfit, ReportsCallClothesByTheirPlainName) {
    for (const auto& [name, report] :
         {std::pair("Outfit Red Dress (3)", "red_dress"), {"Mia's Hat", "mias_hat"}, {"(x) ", ""}, {"outfit", ""}})
        EXPECT_EQ(OutfitBase::GetReportName(name), report);
    EXPECT_EQ(OutfitBase::GetReportName(std::string(50, 'a')).size(), 40u);
}
