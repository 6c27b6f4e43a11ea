#include "TestDisplay.h"
#include "TestFolder.h"
#include "characters/DrawerParts.h"
#include "characters/drawer/MenuCharacter.h"
#include "content/OpenTown.h"
#include "engine/core/Copy.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "menus/MenuManager.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/CharacterClone.h"
#include "rooms/sharing/ClonesHandler.h"
#include "rooms/sharing/ShareableFiles.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The drawer of the real town, in the kitchen.
class DrawerTest : public testing::Test {
protected:
    DrawerTest() {
        TestDisplay();
        device = std::make_unique<DesktopDevice>(folder.path);
        OpenTown(world, "Kitchen");
        world.StepFrames(30);
        drawer = Cast<MenuCharacter>(FindManager<MenuManager>()->GetMenuCharacter());
        finn = world.scenes.FindObject("finn")->GetComponent<CharacterController>();
    }
    void PutFinnAway() {
        drawer->Show(MenuCharacter::kFavourites - 1, false);
        world.StepFrames(20);
        drawer->AddCharacter(*finn->GetComponent<Draggable>());
    }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    TestWorld world;
    MenuCharacter* drawer = nullptr;
    CharacterController* finn = nullptr;
};

TEST_F(DrawerTest, TheSamePageClosesItAndAnotherOneReopensIt) {
    std::string heard;
    drawer->OnOpened.Add(drawer, [&](int32_t page) { heard += "open " + std::to_string(page) + ", "; });
    drawer->OnClosed.Add(drawer, [&](int32_t page) { heard += "closed " + std::to_string(page) + ", "; });
    drawer->Show(3, false);
    world.StepFrames(30);
    drawer->Show(5, false);
    world.StepFrames(40);
    const Transform* ring = world.scenes.FindObject("main-menu-fan")->GetTransform().FindChild("buttons/girl/ring");
    EXPECT_TRUE(ring && ring->GetGameObject().IsActiveSelf());
    drawer->Show(5, false);
    world.StepFrames(40);
    EXPECT_FALSE(ring && ring->GetGameObject().IsActiveSelf());
    EXPECT_EQ(heard, "open 3, closed 3, open 5, closed 5, ");
    EXPECT_FALSE(drawer->isOpen);
}

TEST_F(DrawerTest, WhoeverForbidsToOpenItIsAskedForTheOpenPageToo) {
    drawer->Show(3, false);
    world.StepFrames(30);
    bool mayOpen = false;
    drawer->shouldOpen.Add(drawer, [&] { return mayOpen; });
    for (const bool isOpen : {true, false}) {
        mayOpen = !isOpen;
        drawer->Show(3, false);
        world.StepFrames(40);
        EXPECT_EQ(drawer->isOpen, isOpen);
    }
}

TEST_F(DrawerTest, AFavouriteIsKeptThoughThePowerGoes) {
    device->SendPause(true);  // saves the room
    device->SendPause(false);
    world.StepFrames(5);
    drawer->Show(MenuCharacter::kFavourites, false);
    world.StepFrames(30);
    drawer->AddCharacter(*finn->GetComponent<Draggable>());
    auto* shareable = finn->GetComponent<Shareable>();
    const auto path = FindManager<SaveManager>()->GetSharablesPath() + "/" + shareable->GetNameAndExtensionOnDisk();
    const auto file = FileInterfaceExtensions::ReadAllBytes(*AppFileInterface::GetFileInterface(), path);
    FastSerializer::SerializationReader reader(file.data(), static_cast<int32_t>(file.size()));
    EXPECT_EQ(ShareableHeader::Read(reader).favorite, 1u) << "before the room is saved again";
}

TEST_F(DrawerTest, WhoIsPhotographedIsNeverSavedInTheStudio) {
    const Vector3 place = finn->GetTransform().GetPosition();
    PutFinnAway();
    EXPECT_LT(finn->GetTransform().GetPosition().x, -9000) << "ready for the picture";
    device->SendPause(true);
    EXPECT_FALSE(finn->GetGameObject().IsActiveSelf());
    EXPECT_EQ(finn->GetTransform().GetPosition(), place);
    EXPECT_FALSE(drawer->isOpen);
}

TEST_F(DrawerTest, WhoWasSayingHelloIsPhotographedWithoutTheSpeechBubble) {
    world.StepFrames(30);
    const auto& greeting = world.scenes.FindObject("greeting")->GetTransform();
    ASSERT_GT(greeting.GetLocalScale().x, 0.9f);
    auto* mia = world.scenes.FindObject("mia")->GetComponent<Draggable>();
    drawer->Show(mia->GetComponent<CharacterController>()->GetShareableCategory(), false);
    world.StepFrames(20);
    drawer->AddCharacter(*mia);
    world.StepFrames(5);
    EXPECT_LT(greeting.GetLocalScale().x, 0.01f);
}

TEST_F(DrawerTest, ShowsWhoCantBeSeenInTheRoom) {
    finn->GetTransform().SetPosition({0, 1, 0});
    world.StepFrames();
    drawer->Show(MenuCharacter::kFavourites - 1, false);
    world.StepFrames(30);
    EXPECT_FALSE(drawer->IsCharacterInMenu(finn));
    drawer->HideInstant(true);
    finn->GetTransform().SetPosition({-9, 1, 0});
    world.StepFrames();
    drawer->Show(MenuCharacter::kFavourites - 1, false);
    world.StepFrames(30);
    EXPECT_TRUE(drawer->IsCharacterInMenu(finn));
    EXPECT_FLOAT_EQ(finn->GetTransform().GetPosition().x, -9);
}

TEST_F(DrawerTest, EverybodyCanBeLoadedWhateverThePage) {
    PutFinnAway();
    drawer->HideInstant(true);
    const int page = finn->GetShareableCategory();
    auto& rooms = *FindManager<RoomManager>();
    rooms.SaveUnloadAndGoToEntrance();
    while (rooms.IsLoadingRoom() || !world.scenes.FindObject("rosa")) world.StepFrames();
    const auto find = [&](const std::string& name) -> CharacterController* {
        for (const auto& person : drawer->GetLoadedCharacters())
            if (person->GetName() == name) return person.Get();
        return nullptr;
    };
    drawer->LoadCharactersFromBinaryFiles();
    EXPECT_TRUE(find("finn") && find("rosa"));

    drawer->Show(page, false);
    world.StepFrames(30);
    EXPECT_TRUE(drawer->IsCharacterInMenu(find("finn")));
    drawer->ReloadCharacters();
    EXPECT_TRUE(find("finn"));
    EXPECT_FALSE(drawer->IsCharacterInMenu(find("finn"))) << "without a picture";

    const Ref<CharacterController> loaded = find("finn");
    drawer->UnloadCharacters();
    EXPECT_FALSE(loaded);
    EXPECT_TRUE(world.scenes.FindObject("rosa")) << "is in this room";
}

TEST_F(DrawerTest, SomebodyMayBringAPictureOfItsOwn) {
    finn->GetGameObject().AddComponent<OwnPicture>().sample = drawer->elementSample;
    PutFinnAway();
    const auto* tag = finn->GetComponent<Shareable>()->shareableTag.Get();
    EXPECT_EQ(drawer->GetMenuCharacterElementByTag(*tag)->Spacing, 77);
    drawer->DestroyMenuCharacterElements();
    EXPECT_FALSE(drawer->IsCharacterInMenu(finn));
    EXPECT_TRUE(finn->IsAlive());
}

TEST_F(DrawerTest, OnlyTheNewestCopyStaysAndWhomItsOldOneCarried) {
    GameObject& copy = Copy(finn->GetGameObject());
    const Ref<GameObject> old = &finn->GetGameObject();
    copy.GetComponent<CharacterClone>()->UpdateLastSaved();
    GameObject* carried = world.scenes.FindObject("lena");
    carried->GetTransform().SetParent(&old->GetTransform());
    ClonesHandler::HandleClones();
    EXPECT_FALSE(old);
    EXPECT_TRUE(copy.IsAlive());
    EXPECT_TRUE(carried->IsAlive());
}

TEST_F(DrawerTest, WhatAnOldCopyHeldWaitsAtTheEntrance) {
    GameObject* ben = world.scenes.FindObject("ben");
    GameObject& copy = Copy(*ben);
    ben->GetComponent<CharacterClone>()->UpdateLastSaved();
    ASSERT_TRUE(
        copy.GetTransform().FindChild("Visual/Body/Arm Right/Hand Right Socket")->GetComponent<Socket>()->GetCount());
    ClonesHandler::DestroyOlderClones({ben->GetComponent<ShareableClone>(), copy.GetComponent<ShareableClone>()},
                                      false);
    EXPECT_FALSE(copy.IsAlive());
    auto& rooms = *FindManager<RoomManager>();
    rooms.SaveUnloadAndGoToEntrance();
    while (rooms.IsLoadingRoom() || !world.scenes.FindObject("rosa")) world.StepFrames();
    EXPECT_TRUE(world.scenes.FindObject("cup-coral"));
}

TEST_F(DrawerTest, ATapOpensTheMoodsAndAnotherOneFoldsThem) {
    GameObject* ben = world.scenes.FindObject("ben");
    auto& moods = *ben->GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    const Vector3 place = moods.GetTransform().GetLocalPosition();
    const auto tap = [&] {
        const Vector2 finger =
            Camera::GetMain()->WorldToScreenPoint(ben->GetTransform().GetPosition() + Vector3(0, 0.4f));
        Input::Get().PutFingerDown(1, finger);
        world.StepFrames(2);
        Input::Get().LiftFinger(1, finger);
        world.StepFrames(40);
    };
    tap();
    EXPECT_TRUE(moods.isOpen);
    tap();
    EXPECT_FALSE(moods.isOpen);
    EXPECT_EQ(moods.GetTransform().GetLocalPosition(), place);
}

TEST_F(DrawerTest, TheRingIsOnTheMoodOfTheFace) {
    GameObject* ben = world.scenes.FindObject("ben");
    auto& moods = *ben->GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    moods.Open();
    world.StepFrames(40);
    EXPECT_TRUE(moods.GetTransform().FindChild("laugh/ring"));
    moods.modules[4].interactionBase->Tap();
    EXPECT_TRUE(moods.GetTransform().FindChild("angry/ring"));
}

TEST_F(DrawerTest, NearTheEdgeTheViewMakesRoomForTheMoods) {
    GameObject* ben = world.scenes.FindObject("ben");
    auto& moods = *ben->GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    auto& view = FindManager<RoomManager>()->GetGameCameraController();
    const float edge = view.GetCameraSize() / 2 - 0.5f;
    view.MoveCamera(ben->GetTransform().GetPosition().x + edge);
    moods.Open();
    world.StepFrames(40);
    EXPECT_LT(view.GetWorldPosition().x, ben->GetTransform().GetPosition().x + edge - 1);
}

TEST_F(DrawerTest, AtTheEndsAndTheTopOfTheRoomTheMoodsStepInwards) {
    GameObject* ben = world.scenes.FindObject("ben");
    auto& moods = *ben->GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    const Rect room = FindManager<RoomManager>()->GetRoomArea();
    const Vector2 ground = ben->GetTransform().GetPosition();
    for (const Vector2 place : {Vector2(room.x + 0.5f, ground.y), Vector2(room.Max().x - 0.5f, ground.y),
                                Vector2(ground.x, room.Max().y - 2.3f), ground}) {
        ben->GetTransform().SetPosition(place);
        moods.Open();
        world.StepFrames(40);
        for (const ContextMenuModule& module : moods.modules)
            EXPECT_TRUE(room.Contains(module.interactionBase->GetTransform().GetPosition()))
                << place.x << " " << place.y;
        moods.Close();
        world.StepFrames(40);
    }
    EXPECT_EQ(moods.GetTransform().GetLocalPosition().x, 0);
}

TEST_F(DrawerTest, MoodsThatWereOpenOnASwingAreUprightAgain) {
    Transform& ben = world.scenes.FindObject("ben")->GetTransform();
    Transform& moods = *ben.FindChild("Emotions");
    const Vector3 size = moods.GetLocalScale();
    ben.SetAngle(9);
    ben.SetLocalScale({0.5f, 0.5f});
    moods.GetComponent<ContextMenu>()->Open();
    world.StepFrames(40);
    ben.SetAngle(0);
    ben.SetLocalScale({1, 1});
    moods.GetComponent<ContextMenu>()->Close();
    EXPECT_NEAR(moods.GetRotation().z, 0, 0.001f);
    EXPECT_LT(Distance(moods.GetLocalScale(), size), 0.01f);
}

TEST_F(DrawerTest, ThePaperStaysBelowTheMoodsOfWhoMovesOn) {
    GameObject* ben = world.scenes.FindObject("ben");
    auto& moods = *ben->GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    const Transform& paper = *ben->GetTransform().FindChild("Paper");
    const Vector3 place = moods.GetTransform().GetPosition();
    moods.Open();
    world.StepFrames(40);
    ben->GetTransform().SetPosition(ben->GetTransform().GetPosition() + Vector3(0.3f, -1));
    world.StepFrames();
    EXPECT_EQ(moods.GetTransform().GetPosition(), place);
    EXPECT_LT(Distance(paper.GetPosition(), place), 0.01f);
}

TEST_F(DrawerTest, MoodsFoldWhenATaxiTakesThePersonAway) {
    Transform& ben = world.scenes.FindObject("ben")->GetTransform();
    auto& moods = *ben.FindChild("Emotions")->GetComponent<ContextMenu>();
    moods.Open();
    world.StepFrames(40);
    ben.SetX(ben.GetPosition().x + 1);
    world.StepFrames();
    EXPECT_TRUE(moods.isOpen);
    ben.SetX(ben.GetPosition().x + 1);
    world.StepFrames();
    EXPECT_FALSE(moods.isOpen);
    EXPECT_EQ(moods.GetTransform().GetParent(), &ben);
}

TEST_F(DrawerTest, AFingerBetweenTheMoodsTouchesNothingBehindTheirPaper) {
    const auto find = [&](const char* name) { return world.scenes.FindObject(name)->GetComponent<Draggable>(); };
    Draggable &ben = *find("ben"), &teddy = *find("teddy");
    auto& moods = *ben.GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    const Vector2 between = moods.GetTransform().GetPosition() + Vector3(0.75f, 0);
    teddy.GetTransform().SetParent(nullptr);
    teddy.GetTransform().SetPosition(between - Vector2(0, 0.4f));
    teddy.sortingGroup->SetSortingOrder(ben.sortingGroup->GetSortingOrder() - 1);
    const auto getTouched = [](Vector2 finger) { return FindManager<InputManager>()->GetObjectAtPosition(finger); };
    world.StepFrames(2);
    EXPECT_EQ(getTouched(between), &teddy);
    moods.Open();
    world.StepFrames(40);
    EXPECT_EQ(getTouched(between), nullptr);
    EXPECT_EQ(getTouched(ben.GetTransform().GetPosition() + Vector3(0, 0.4f)), &ben);
    moods.Close();
    EXPECT_EQ(getTouched(between), &teddy);
}

TEST_F(DrawerTest, OpenMoodsThatAreSwitchedOffFoldFirst) {
    auto* ben = world.scenes.FindObject("ben")->GetComponent<CharacterController>();
    auto& moods = *ben->GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    const GameObject& paper = ben->GetTransform().FindChild("Paper")->GetGameObject();
    const Vector2 between = moods.GetTransform().GetPosition() + Vector3(0.75f, 0);
    auto& teddy = *world.scenes.FindObject("teddy")->GetComponent<Draggable>();
    teddy.GetTransform().SetParent(nullptr);
    teddy.GetTransform().SetPosition(between - Vector2(0, 0.4f));
    teddy.sortingGroup->SetSortingOrder(ben->GetComponent<SortingGroup>()->GetSortingOrder() - 1);
    moods.Open();
    world.StepFrames(40);
    EXPECT_TRUE(paper.IsActiveSelf());
    ben->DisableEmotionsMenu();
    EXPECT_FALSE(paper.IsActiveSelf());
    EXPECT_EQ(FindManager<InputManager>()->GetObjectAtPosition(between), &teddy);
    world.Run(5);
    ben->EnableEmotionsMenu();
    world.StepFrames();
    EXPECT_FALSE(moods.isOpen);
    moods.Open();
    world.StepFrames(40);
    EXPECT_TRUE(moods.isOpen);
}

TEST_F(DrawerTest, TheMoodsOfWhoStandsBeforeADoorLieOnItsArrow) {
    GameObject* ben = world.scenes.FindObject("ben");
    const SortingGroup& arrow = *world.scenes.FindObject("street door")->GetComponent<SortingGroup>();
    const SortingGroup& person = *ben->GetComponent<SortingGroup>();
    const int usual = person.GetSortingOrder();
    auto& moods = *ben->GetTransform().FindChild("Emotions")->GetComponent<ContextMenu>();
    ben->GetTransform().SetX(arrow.GetTransform().GetPosition().x + 1);
    moods.Open();
    EXPECT_GT(person.GetSortingOrder(), arrow.GetSortingOrder());
    world.StepFrames(40);
    // Also after something else on the floor was taken.
    world.scenes.FindObject("lena")->GetTransform().SetParent(nullptr);
    world.StepFrames();
    EXPECT_GT(person.GetSortingOrder(), arrow.GetSortingOrder());
    moods.Close();
    EXPECT_EQ(person.GetSortingOrder(), usual);
}

TEST_F(DrawerTest, TheViewStaysLowWhenSomebodyIsCarriedToTheEdge) {
    const auto getHeight = [] { return Camera::GetMain()->GetTransform().GetPosition().y; };
    const float usual = getHeight();
    drawer->Show(2, false);
    world.StepFrames(30);
    const float low = getHeight();
    EXPECT_LT(low, usual - 2);
    auto& rooms = *FindManager<RoomManager>();
    rooms.MoveCamera(Camera::GetMain()->GetTransform().GetPosition().x + 0.5f, low);
    EXPECT_NEAR(getHeight(), low, 0.01f);
    drawer->Show(2, false);
    world.StepFrames(30);
    EXPECT_NEAR(getHeight(), usual, 0.01f);
}

TEST_F(DrawerTest, PutAsideWhileItOpensTheViewComesBackAsItWas) {
    const Vector3 usual = Camera::GetMain()->GetTransform().GetPosition();
    for (const int frames : {1, 4, 8}) {
        drawer->Show(2, false);
        world.StepFrames(frames);
        device->SendPause(true);
        device->SendPause(false);
        world.StepFrames(60);
        EXPECT_EQ(Camera::GetMain()->GetTransform().GetPosition(), usual) << frames;
    }
}
