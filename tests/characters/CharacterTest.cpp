#include "characters/CharacterHolder.h"
#include "characters/EmotionsUI.h"
#include "characters/PeopleFixture.h"
#include "engine/physics/BoxCollider2D.h"

using namespace Framework::Core;
using namespace Framework::Custom;

// Poses ---------------------------------------------------------------------------------------------------------------

TEST(CharacterData, PosesMoveOnlyThePartsThatTheyName) {
    TestWorld world;
    auto& data = DataAsset::Make<CharacterData>();
    data.standingPositions["Head"].position = {0, 2};
    data.sittingPositions["Head"].position = {0, 1};
    data.sittingColliders["Hand"] = {};
    data.sittingColliders["Hand"].rotation = 30;
    data.sittingColliders["Hand"].size = {0.5f, 0.4f};

    GameObject& root = world.Spawn("somebody");
    auto& socket = world.Spawn<Socket>("socket", {}, &root.GetTransform());
    world.Spawn("Head", {}, &socket.GetTransform());  // that of whom it carries
    Transform& head = world.Spawn("Head", {5, 5, 5}, &root.GetTransform()).GetTransform();
    auto& hand = world.Spawn<BoxCollider2D>("Hand", {3, 0, 0}, &root.GetTransform());
    CharacterData::Names positions{"Head", "Tail"}, colliders{"Hand"};
    const auto targets = CharacterData::LoadStateTargets(root.GetTransform(), positions, colliders, {&socket});
    ASSERT_EQ(targets.size(), 2u);
    EXPECT_EQ(targets[0].first, "P Head");
    EXPECT_EQ(positions, CharacterData::Names{"Tail"});

    for (const auto& [state, height] : {std::pair(CharacterState::Standing, 2.f),
                                        {CharacterState::Sitting, 1.f},
                                        {CharacterState::Standing, 2.f},
                                        {CharacterState::Sleeping, 2.f},
                                        {CharacterState::SittingOnToilet, 1.f},
                                        {CharacterState::LayingDown, 1.f}}) {
        data.Load(targets, state);
        EXPECT_EQ(head.GetLocalPosition(), Vector3(0, height, 0)) << static_cast<int>(state);
    }
    EXPECT_NEAR(hand.GetTransform().GetLocalEulerAngles().z, 30, 0.01f);
    EXPECT_EQ(hand.GetSize(), Vector2(0.5f, 0.4f));
    data.LoadWithBlacklist(targets, CharacterState::Standing, {"Head"});
    EXPECT_EQ(head.GetLocalPosition().y, 1);
    data.LoadWithWhitelist(targets, CharacterState::Standing, {"Head"});
    EXPECT_EQ(head.GetLocalPosition().y, 2);

    // Tools note places to two decimals; a half goes to the even neighbour.
    hand.GetTransform().SetLocalPosition({0.125f, 0.375f, 0});
    EXPECT_EQ(CharacterData::ValuePosition(hand.GetTransform()).position, Vector2(0.12f, 0.38f));
}

TEST(CharacterData, FilesHoldTheMapsAsLists) {
    TestWorld world;
    auto& data = DataAsset::Make<CharacterData>();
    data.standingPositions[""].position = {9, 9};
    data.standingPositions["Head"].position = {0, 2};
    data.OnBeforeSerialize();
    EXPECT_EQ(data.standingPositionsKeys, (std::vector<std::string>{"Head", ""}));
    data.standingPositions.Clear();
    data.OnAfterDeserialize();
    EXPECT_EQ(data.standingPositions.GetCount(), 1u);
    EXPECT_EQ(data.standingPositions["Head"].position.y, 2);
}

TEST(CharacterData, PagesOfTheDrawerComeFromBuildOrName) {
    TestWorld world;
    for (const auto& [name, page] : {std::pair("Female_TEEN 2", 3), {"baby", 6}, {"Ana", 0}, {"child baby", 4}})
        EXPECT_EQ(CharacterDataExtension::GetMenuCategory(DataAsset::Make<ShareableTag>(name)), page) << name;
    EXPECT_EQ(CharacterDataExtension::GetMenuCategory(static_cast<CharacterGender>(7), CharacterAge::Adult), -1);
    EXPECT_TRUE(world.TakeLog("can not get category"));
}

// People --------------------------------------------------------------------------------------------------------------

TEST_F(PeopleFixture, SomebodyWhoHoldsACupSitsDownWithIt) {
    auto& ana = Spawn("zoe", {0, 1});
    auto& cup = Spawn<Draggable>("cup-sun", {3, 1});
    ASSERT_TRUE(Put(cup, *ana.socketData.handRight));
    EXPECT_TRUE(ana.handRightFull && !ana.handLeftFull);
    const Ref<Sprite> raised = ana.ArmRight()->GetSprite();
    ASSERT_TRUE(Put(ana, SpawnPlace({"AREA_CHARACTER_SITTING", "AREA_CHARACTER_SLEEPING"})));
    EXPECT_EQ(ana.state, CharacterState::Sitting);
    EXPECT_EQ(ana.LegLeft()->GetSprite(), ana.characterData->sittingSprites.state2);
    EXPECT_EQ(ana.ArmRight()->GetSprite(), raised);
    EXPECT_NE(ana.ArmLeft()->GetSprite(), raised);

    // A heavy thing hangs from the arm.
    auto& basket = Spawn<Draggable>("basket", {4, 1});
    ASSERT_TRUE(Put(basket, *ana.socketData.handLeft));
    EXPECT_FALSE(ana.handLeftFull);
}

TEST_F(PeopleFixture, InBedTheHandsAreEmptiedAndClothesStayOn) {
    auto& tom = Spawn("tom", {0, 1});
    auto& hat = Spawn<Draggable>("cup-sun", {3, 1});
    Socket& hand = *tom.socketData.handLeft;
    ASSERT_EQ(hand.GetCount(), 1);  // his book
    ASSERT_TRUE(Put(hat, *tom.socketData.handRight));
    Socket& bed = SpawnPlace({"AREA_CHARACTER_SLEEPING"}, {-3, 2});
    ASSERT_TRUE(Put(tom, bed));
    const GameObject& body = tom.Torso()->GetTransform().GetParent()->GetGameObject();
    const CharacterFace::VisualData& face = tom.GetFace()->visualData;
    EXPECT_EQ(hand.GetCount() + tom.socketData.handRight->GetCount(), 0);
    EXPECT_FALSE(body.IsActiveSelf());
    EXPECT_EQ(face.eyes->GetSprite(), face.eyesClose);
    tom.GetFace()->ChangeEmotion(CharacterEmotionType::Laugh, true);
    world.Run(8);
    EXPECT_EQ(face.eyes->GetSprite(), face.eyesClose);

    ASSERT_TRUE(bed.TryToRemove(tom.GetComponent<SocketHandlerBase>(), false, false));
    world.StepFrames(2);
    EXPECT_TRUE(body.IsActiveSelf());
    EXPECT_EQ(face.eyes->GetSprite(), face.eyesLaugh);
    EXPECT_FALSE(IsShown(tom.underwearTorso) || IsShown(tom.underwearLegLeft));
}

TEST_F(PeopleFixture, HandsTakeThingsAndBabies) {
    auto &ben = Spawn("emil", {0, 1}), &lena = Spawn("lena", {3, 1}), &finn = Spawn("finn", {5, 1});
    EXPECT_FALSE(Put(lena, *ben.socketData.handLeft));
    ASSERT_TRUE(Put(finn, *ben.socketData.handLeft));
    EXPECT_EQ(finn.state, CharacterState::Standing);
    auto& limbs = *finn.GetComponentInChildren<Limbs>();
    EXPECT_TRUE(limbs.IsFrozen());
    // Somebody's own parts are those that nobody in the arms has.
    ben.Init(true);
    EXPECT_TRUE(ben.Head()->GetTransform().GetParent()->GetParent() == &ben.GetTransform());

    finn.DisableHandSockets(true, true);
    ASSERT_TRUE(ben.socketData.handLeft->TryToRemove(finn.GetComponent<SocketHandlerBase>(), true, false));
    EXPECT_FALSE(limbs.IsFrozen() || finn.socketData.handLeft->IsEnabled());
    world.Run(0.6f);
    EXPECT_TRUE(finn.socketData.handLeft->IsEnabled());
}

TEST_F(PeopleFixture, AnArmReachesOutwardsForWhatIsCarriedPast) {
    auto& ana = Spawn("zoe", {0, 1});
    auto& cup = Spawn<Draggable>("cup-sun", {4, 1});
    const auto& limbs = ana.GetComponentInChildren<Limbs>()->limbs;
    const Vector2 hand = PlaceOf(*ana.socketData.handLeft);
    Down(PlaceOf(cup) + Vector2(0, 0.2f));
    for (const auto& [way, reaches] : {std::pair(0.9f, true), {1.05f, false}, {-0.1f, false}}) {
        cup.GetTransform().SetPosition(hand + Vector2(way, 0));
        ana.OnUpdate();
        EXPECT_EQ(limbs[2].lookAtTransform == &cup.GetTransform(), reaches) << way;
        EXPECT_FALSE(limbs[1].lookAtTransform);
    }
    ana.ComeToRest();
    EXPECT_FALSE(limbs[2].lookAtTransform);
}

TEST_F(PeopleFixture, FacesLaughCryAndBlink) {
    auto& ida = Spawn("nora", {0, 1});
    CharacterFace& face = *ida.GetFace();
    const auto blinks = [&] {
        int count = 0;
        const auto counted = face.OnBlink.Add([&] { ++count; });
        world.Run(7);
        return count;
    };
    face.ChangeEmotion(CharacterEmotionType::Laugh, true);
    EXPECT_EQ(face.visualData.eyes->GetSprite(), face.visualData.eyesLaugh);
    EXPECT_EQ(blinks(), 0);
    face.ChangeEmotion(CharacterEmotionType::Cry, true);
    EXPECT_TRUE(face.tears->IsEnabled());
    EXPECT_GT(blinks(), 0);
    face.ChangeEmotion(7, false);
    EXPECT_TRUE(face.IsCrying());
    face.ResetEyesMakeupColor();
    EXPECT_EQ(face.ColorProofMakeup({}), ida.skinColor.WithAlpha(0));
}

TEST(CharacterHair, ShadesFollowTheColour) {
    TestWorld world;
    auto& hair = world.Spawn<CharacterHair>();
    hair.front = &world.Spawn<SpriteRenderer>("front");
    hair.back = &world.Spawn<SpriteRenderer>("back");
    hair.shine = &world.Spawn<SpriteRenderer>("shine");
    hair.color = {0.5f, 0.25f, 0.1f, 1};
    world.StepFrames();
    EXPECT_EQ(hair.back->GetSortingOrder(), -200);
    const Color firstLook = hair.back->GetColor();
    for (const auto& [color, back, shine] :
         {std::tuple(Color::black, Color(-0.225f, -0.225f, -0.225f, 1), Color(0.16f, 0.16f, 0.16f, 1.01f)),
          {Color::white, Color(0.775f, 0.775f, 0.775f, 1), Color(1.31f, 1.31f, 1.31f, 1.16f)}}) {
        hair.SetColor(color, 1);
        EXPECT_EQ(hair.back->GetColor(), back);
        EXPECT_EQ(hair.shine->GetColor(), shine);
    }
    hair.ResetColor();
    EXPECT_EQ(hair.front->GetColor(), Color(0.5f, 0.25f, 0.1f, 1));
    EXPECT_EQ(hair.back->GetColor(), firstLook);
    hair.SetSafeHairAndFacial(true);
    EXPECT_FALSE(hair.back->GetGameObject().IsActiveSelf());
}

TEST(EmotionsUI, TheWindowClosesByItself) {
    TestWorld world;
    GameObject& window = world.Spawn("window");
    window.SetActive(false);
    world.Spawn("panel", {}, &window.GetTransform());
    auto& ui = window.AddComponent<EmotionsUI>();
    window.SetActive(true);
    world.Run(0.5f);
    std::string told;
    const auto opened = ui.WindowOpened.Add([&](CharacterFace*) { told += "open "; });
    const auto closed = ui.WindowClosed.Add([&](CharacterFace*) { told += "closed"; });
    ui.OpenWindow(nullptr);
    world.Run(4.8f);
    EXPECT_EQ(told, "open ");
    world.Run(0.5f);
    EXPECT_EQ(told, "open closed");
}
