#include "gadgets/food/KitchenFixture.h"
#include "gadgets/machines/FaceStickerMachine.h"
#include "gadgets/machines/HairMachine.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class SalonTest : public KitchenFixture {
protected:
    static CharacterHair& HairOf(const CharacterController& person) {
        return *person.GetComponentInChildren<CharacterHair>(Include::Inactive);
    }
    void Sit(const CharacterController& person, Socket& chair) {
        ASSERT_TRUE(Put(person, chair));
        world.StepFrames(2);
    }
    void Leave(const CharacterController& person) {
        Take(person);
        world.StepFrames(2);
    }
    /// As the room's save keeps it.
    template <class T>
    T& CopyOf(const T& component) {
        T& copy = Copy(component);
        world.StepFrames(2);
        while (world.TakeLog("no room manager found")) {  // nobody is saved here
        }
        return copy;
    }
    void Cut(const HairMachine& salon) {
        salon.okClickable->SimulateTap();
        world.Run(3);
    }
};

// The octopus ----------------------------------------------------------------------------------------------------------

TEST_F(SalonTest, TheStripGetsEachNewHairstyleOnce) {
    auto& salon = Spawn<HairMachine>("hair-salon", {0, 1});
    const size_t before = salon.hairs.size(), babiesBefore = salon.babyHairs.size();
    auto& hugo = Spawn("hugo", {4, 1});
    auto& ben = Spawn("ben", {5, 1});
    auto& samira = Spawn("samira", {6, 1});
    ASSERT_TRUE(Put(Spawn<Draggable>("bobble-hat", {3, 1}), *hugo.socketData.hat));
    for (const CharacterController* person : {&hugo, &ben, &hugo, &samira}) {
        Sit(*person, *salon.sittingSocket);
        Leave(*person);
    }
    ASSERT_EQ(salon.hairs.size(), before + 1);
    EXPECT_EQ(salon.hairs.back().characterHair->front->GetSprite(), HairOf(hugo).normalSprite);
    EXPECT_EQ(salon.babyHairs.size(), babiesBefore);
}

TEST_F(SalonTest, ANewHairstyleStaysUnderHatsAndLeavesTheBeard) {
    auto& salon = Spawn<HairMachine>("hair-salon", {0, 1});
    auto& ben = Spawn("ben", {5, 1});
    CharacterHair& hair = HairOf(ben);
    const Ref<SpriteRenderer> beard = hair.facialHair;
    Sit(ben, *salon.sittingSocket);
    const CharacterHair& chosen = *salon.hairs[salon.adultScrollable->current + 1].characterHair;
    ASSERT_NE(chosen.normalSprite, hair.normalSprite);
    Cut(salon);
    ASSERT_EQ(&HairOf(ben), &hair);
    EXPECT_EQ(hair.front->GetSprite(), chosen.normalSprite);
    EXPECT_EQ(GetDayColor(*hair.front), GetDayColor(*chosen.front));
    EXPECT_TRUE(beard && beard->GetGameObject().IsActiveInHierarchy());

    auto& hat = Spawn<Draggable>("bobble-hat", {3, 1});
    ASSERT_TRUE(Put(hat, *ben.socketData.hat));
    EXPECT_EQ(hair.front->GetSprite(), hair.safeSprite);
    const CharacterController& again = CopyOf(ben);
    EXPECT_EQ(HairOf(again).front->GetSprite(), chosen.safeSprite);
    Take(hat);
    EXPECT_EQ(hair.front->GetSprite(), chosen.normalSprite);
}

TEST_F(SalonTest, AHeadscarfStaysOnAndBabiesHaveTheirOwnStrip) {
    auto& salon = Spawn<HairMachine>("hair-salon", {0, 1});
    auto& samira = Spawn("samira", {5, 1});
    const Ref<Sprite> scarf = HairOf(samira).normalSprite;
    Sit(samira, *salon.sittingSocket);
    Cut(salon);
    EXPECT_EQ(HairOf(samira).front->GetSprite(), scarf);
    Leave(samira);
    EXPECT_FALSE(salon.colliders[0]->IsEnabled());

    auto& pepe = Spawn("pepe", {5, 1});
    Sit(pepe, *salon.sittingSocket);
    EXPECT_TRUE(salon.babyScrollableIsOn);
    Cut(salon);
    EXPECT_EQ(HairOf(pepe).normalSprite, salon.babyHairs[1].characterHair->normalSprite);
}

// The ladybird ---------------------------------------------------------------------------------------------------------

TEST_F(SalonTest, TwoQuickTapsMakeOneSticker) {
    auto& ladybird = Spawn<FaceStickerMachine>("ladybird", {0, 1});
    EXPECT_FALSE(ladybird.startStickerMachine->IsEnabled());
    auto& mia = Spawn("mia", {5, 1});
    ladybird.stickers[3].childOffset = {0.5f, 0.5f};
    Sit(mia, *ladybird.chairSocket);
    ladybird.previousSticker->SimulateTap();  // after the first comes the last
    EXPECT_EQ(ladybird.frontScreenRenderer->GetSprite(), ladybird.stickers[3].sprite);

    // Also when the room is entered with her in the chair.
    FaceStickerMachine& again = CopyOf(ladybird);
    Object::DestroyNow(&ladybird.GetGameObject());
    again.previousSticker->SimulateTap();
    again.startStickerMachine->SimulateTap();
    again.startStickerMachine->SimulateTap();
    world.Run(1.5f);
    Socket& face = *again.characterController->socketData.face;
    ASSERT_EQ(face.GetCount(), 1);
    const auto& picture = *face.ElementAt(0)->GetComponentInChildren<SpriteRenderer>();
    EXPECT_EQ(picture.GetSprite(), again.stickers[3].sprite);
    EXPECT_EQ(Vector2(picture.GetTransform().GetLocalPosition()), Vector2(0.5f, 0.5f));
    // What goes ahead to another face, and comes back to the middle, is its holder.
    EXPECT_EQ(picture.GetTransform().GetParent(), face.ElementAt(0)->GetTransform().GetChild(0));
}
