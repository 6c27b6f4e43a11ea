#include "TestDisplay.h"
#include "ambience/magic/HalcyraGlimmerwing.h"
#include "ambience/magic/MagicFixture.h"
#include "content/OpenTown.h"
#include "menus/MenuManager.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class FreeFairyTest : public MagicFixture {};

TEST_F(FreeFairyTest, HoversWhereItIsLetGo) {
    auto& fairy = Part<HalcyraGlimmerwing>(SpawnGadget("fairy", {0, 3}));
    auto& thing = *fairy.GetComponent<Draggable>();
    CarryAndDrop(thing, {2, 4});
    EXPECT_TRUE(fairy.wasFlying);
    const float height = PlaceOf(fairy).y;
    world.Run(3);
    EXPECT_NEAR(PlaceOf(fairy).y, height + 0.1f, 0.01f);
    world.Run(3);
    EXPECT_NEAR(PlaceOf(fairy).y, height, 0.01f);
    fairy.GetTransform().SetY(9);
    Down(PlaceOf(fairy));
    thing.PointerDown({}, 7, 0);
    EXPECT_FALSE(fairy.wasFlying);
    fairy.Fly();
    EXPECT_FALSE(fairy.wasFlying) << "in the hand";
    thing.PointerUp({}, 7, 0, true);
    world.StepFrames(2);
    EXPECT_EQ(fairy.flyingPosition.y, 7);
    EXPECT_GT(fairy.GetComponent<SortingGroup>()->GetSortingOrder(), 32000) << "behind the furniture";
}

TEST_F(FreeFairyTest, ShowsOnePoseAndKeepsTheColorOfItsDress) {
    auto& fairy = Part<HalcyraGlimmerwing>(SpawnGadget("fairy", {0, 3}));
    const auto shown = [&] {
        std::string poses;
        for (const Ref<Transform>& pose : {fairy.standingState, fairy.sitState, fairy.sleepState})
            poses += pose->GetGameObject().IsActiveSelf() ? "x" : "-";
        return poses;
    };
    fairy.ChangeToSit();
    EXPECT_EQ(shown(), "-x-");
    fairy.ChangeToSleep();
    EXPECT_EQ(shown(), "--x");
    fairy.ChangeToStand();
    EXPECT_EQ(shown(), "x--");
    fairy.ChangeColor({0, 1, 0, 1});
    world.Run(0.5f);
    EXPECT_EQ(fairy.standingDress->GetColor().r, 0);
    EXPECT_EQ(fairy.defaultColor, Color(0, 1, 0, 1));
}

/// In the kitchen of the real town, with Lena as its friend.
class CompanionFairyTest : public testing::Test {
protected:
    CompanionFairyTest() {
        TestDisplay();
        device = std::make_unique<DesktopDevice>(folder.path);
        OpenTown(world, "Kitchen");
        world.StepFrames(10);
        lena = world.scenes.FindObject("lena")->GetComponent<CharacterController>();
        GameObject& object = Copy(*Resources::Get().Load<GameObject>("fairy"), {0, 4}, {});
        world.scenes.MoveToScene(object, lena->GetScene());
        fairy = object.GetComponent<HalcyraGlimmerwing>();
        fairy->isGlimmerwing = true;
        fairy->attachedCharacter = "lena";
        drawer = Cast<MenuCharacter>(FindManager<MenuManager>()->GetMenuCharacter());
        world.StepFrames(2);
    }
    bool IsBesideLena() const {
        return fairy->GetTransform().GetParent() == lena->GetTransform().GetChild(0)->GetChild(0) &&
               std::abs(fairy->GetTransform().GetLocalPosition().x + 0.5f) < 0.01f;
    }
    void Touch() {
        auto& thing = *fairy->GetComponent<Draggable>();
        thing.PointerDown({}, 7, 0);
        thing.PointerUp({}, 7, 0, true);
    }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    TestWorld world;
    CharacterController* lena = nullptr;
    HalcyraGlimmerwing* fairy = nullptr;
    MenuCharacter* drawer = nullptr;
};

TEST_F(CompanionFairyTest, IsSavedStandingBesideItsFriend) {
    fairy->ChangeToSleep();
    BringEverythingToRest();
    EXPECT_TRUE(IsBesideLena());
    EXPECT_TRUE(fairy->standingState->GetGameObject().IsActiveSelf());
    EXPECT_FALSE(fairy->wasFlying);
    // And then it goes along.
    lena->GetTransform().SetPosition(lena->GetTransform().GetPosition() + Vector3(2, 0));
    world.Run(1);
    EXPECT_TRUE(IsBesideLena());
}

TEST_F(CompanionFairyTest, CallsNobodyWhoIsInView) {
    const Vector3 place = lena->GetTransform().GetPosition();
    fairy->GetTransform().SetParent(nullptr);
    fairy->GetTransform().SetPosition({1, 4, 0});
    Touch();
    drawer->Show(lena->GetShareableCategory(), false);
    world.StepFrames(60);
    EXPECT_LT((lena->GetTransform().GetPosition() - place).Length(), 0.01f);
    EXPECT_FALSE(IsBesideLena());
}

TEST_F(CompanionFairyTest, CallsItsFriendOutOfTheDrawer) {
    const int page = lena->GetShareableCategory();
    drawer->Show(page, false);
    world.StepFrames(30);
    drawer->AddCharacter(*lena->GetComponent<Draggable>());
    world.StepFrames(10);
    drawer->HideInstant(true);
    world.StepFrames(2);
    ASSERT_FALSE(lena->GetGameObject().IsActiveInHierarchy());
    fairy->GetTransform().SetParent(nullptr);
    fairy->GetTransform().SetPosition({1, 4, 0});
    Touch();
    EXPECT_TRUE(fairy->wasTouched);
    drawer->Show(page, false);
    world.StepFrames(60);
    EXPECT_TRUE(lena->GetGameObject().IsActiveInHierarchy());
    EXPECT_NEAR(lena->GetTransform().GetPosition().x, 1, 0.1f);
    EXPECT_LT(lena->GetTransform().GetPosition().y, 3);
    EXPECT_TRUE(lena->GetComponent<DraggableSocketHandler>()->IsEnabled());
    EXPECT_TRUE(IsBesideLena());
    EXPECT_FALSE(fairy->wasTouched);
}

TEST_F(CompanionFairyTest, ItsFriendStaysOnHerSeatUntilSheIsCalled) {
    GameObject& stool = *world.scenes.FindObject("stool");
    stool.GetTransform().SetX(-9);
    auto& seat = *stool.GetComponentInChildren<Socket>();
    auto* handler = lena->GetComponent<DraggableSocketHandler>();
    seat.HoldMe(&lena->GetGameObject());
    ASSERT_TRUE(seat.HasElement(handler));
    fairy->GetTransform().SetParent(nullptr);
    fairy->GetTransform().SetPosition({1, 4, 0});
    for (const bool isCalled : {false, true}) {
        if (isCalled) Touch();
        drawer->Show(lena->GetShareableCategory(), false);
        world.StepFrames(60);
        EXPECT_EQ(seat.HasElement(handler), !isCalled);
        EXPECT_NEAR(lena->GetTransform().GetPosition().x, isCalled ? 1 : -9, 0.3f);
        drawer->HideInstant(true);
        fairy->GetTransform().SetParent(nullptr);
        fairy->GetTransform().SetPosition({1, 4, 0});
    }
}
