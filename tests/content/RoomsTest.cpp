#include <gtest/gtest.h>

#include <map>

#include "StepUntil.h"
#include "TestDisplay.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/core/Copy.h"
#include "engine/core/SpareTime.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/gpu/Gpu.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/PhysicsWorld.h"
#include "framework/input/InputManager.h"
#include "gadgets/common/CameraCornerDrag.h"
#include "minigames/locks/Kr21ThiefGame.h"
#include "rooms/navigation/RoomNavigatorWithPosition.h"
#include "rooms/navigation/RoomSpawnPoint.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"

using namespace Framework::Core;

class RoomsTest : public testing::Test {
protected:
    RoomsTest() { world.scenes.SetSource(std::make_unique<ContentScenes>()); }

    /// What else there is to read is no complaint.
    void ExpectNoComplaint() const {
        for (const LogEntry& entry : world.GetLog())
            if (entry.type != LogType::Info) ADD_FAILURE() << entry.text;
    }

    /// What comes down on anything else stays before everything, as if a finger held it.
    void ExpectThingsToLandOnPlacesForThem() {
        const LayerMask met = world.GetSystem<PhysicsWorld>().GetMeetingLayers(Layers::ObjectInteractive);
        for (const Collider2D* solid : world.scenes.FindAll<Collider2D>()) {
            const bool isWall = solid->GetBounds().extents.x < 0.01f;
            if (!solid->IsEnabled() || solid->IsTrigger() || isWall) continue;
            if (!met.Has(solid->GetGameObject().GetLayer()) || solid->GetComponentInParent<Draggable>()) continue;
            EXPECT_TRUE(solid->GetComponent<PlacementCollider>()) << solid->GetName();
        }
    }

    /// Goes there. Reading a room takes a busy machine longer.
    void Visit(Room& room) {
        auto* rooms = FindManager<RoomManager>();
        rooms->SaveUnloadAndGoToRoom(&room, -1);
        StepUntil(world, [&] { return rooms->GetCurrentRoom() == &room && !rooms->IsLoadingRoom(); });
    }

    Display& display = TestDisplay();
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
};

TEST_F(RoomsTest, EveryRoomOpensAndLivesWithoutAComplaint) {
    display.Resize({683, 384});
    OpenTown(world, "MainMenu");
    auto* rooms = ManagerRunner::FindManagerRunner()->GetManager<RoomManager>();
    // At the second visit they come from their saves.
    for (int visit = 1; visit <= 2; ++visit)
        for (const Ref<Room>& room : rooms->Rooms) {
            SCOPED_TRACE(room->GetName() + ", visit " + std::to_string(visit));
            ASSERT_NO_FATAL_FAILURE(Visit(*room));
            world.Run(1);
            ExpectNoComplaint();
            ExpectThingsToLandOnPlacesForThem();
            // A tablet with little memory closes apps that take more.
            display.TakePicture();
            EXPECT_GT(Gpu::GetTextureMemory(), 0u);
            EXPECT_LE(Gpu::GetTextureMemory() >> 20, 50u);
        }
}

TEST_F(RoomsTest, TheAtticDoesNotTurnInAWindowThatShowsBothWalls) {
    display.Resize({960, 256});
    OpenTown(world, "Attic");
    world.Run(0.5f);
    EXPECT_FALSE(world.scenes.FindFirst<Framework::Custom::CameraCornerDrag>()->IsInAnimation());
}

TEST_F(RoomsTest, ARoomOpensOnTheSlowestTablet) {
    SpareTime::longest = {};  // it spreads its work over the most frames
    BeginTown(world, "Kitchen");
    StepUntil(world, [] {
        const ManagerRunner* runner = ManagerRunner::FindManagerRunner();
        const auto* rooms = runner ? runner->GetManager<RoomManager>() : nullptr;
        return rooms && rooms->GetCurrentRoom() && rooms->GetCurrentRoom()->IsLoaded() && !rooms->IsLoadingRoom();
    });
    EXPECT_TRUE(world.scenes.FindObject("kettle") || world.scenes.FindObject("table"));
    ExpectNoComplaint();
}

TEST_F(RoomsTest, WhoeverIsCarriedOverIsSeenOnTheNarrowestScreen) {
    display.Resize({512, 384});
    OpenTown(world, "Entrance");
    auto* rooms = ManagerRunner::FindManagerRunner()->GetManager<RoomManager>();
    struct Way {
        Room *from, *to;
        float place, location;
    };
    std::vector<Way> ways;
    std::map<std::pair<const Room*, const Room*>, float> arrivals;  // to, from
    for (const Ref<Room>& room : rooms->Rooms) {
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        ASSERT_NO_FATAL_FAILURE(Visit(*room));
        world.Run(0.5f);
        for (const Rooms::RoomNavigator* way : world.scenes.FindAll<Rooms::RoomNavigator>()) {
            Room* to = way->goToRoom.Get();
            if (!to) continue;
            const auto* exact = dynamic_cast<const Rooms::RoomNavigatorWithPosition*>(way);
            ways.push_back(
                {room.Get(), to, way->GetTransform().GetPosition().x,
                 exact ? to->CalculateRealPercentageFromPosition(exact->startLocationXPosition) : way->startLocation});
        }
        for (const Rooms::RoomSpawnPoint* point : world.scenes.FindAll<Rooms::RoomSpawnPoint>())
            arrivals.emplace(std::pair{room.Get(), point->originalRoom.Get()}, point->GetTransform().GetPosition().x);
    }
    EXPECT_GT(ways.size(), 40u);
    for (const Way& way : ways) {
        SCOPED_TRACE("from " + way.from->GetName() + " to " + way.to->GetName());
        const auto arrival = arrivals.find({way.to, way.from});
        if (arrival == arrivals.end()) {
            ADD_FAILURE() << "things would arrive just anywhere";
            continue;
        }
        rooms->GetGameCameraController().MoveCameraToInitialPosition(way.to, way.location);
        constexpr const char* kHidden = "things would arrive out of sight: the way's startLocation says what is seen";
        EXPECT_GT(arrival->second, Camera::GetMain()->ScreenToWorldPoint({0, 0}).x + 0.5f) << kHidden;
        EXPECT_LT(arrival->second, Camera::GetMain()->ScreenToWorldPoint({512, 0}).x - 0.5f) << kHidden;
        for (const Way& back : ways)
            if (back.from == way.to && back.to == way.from) {
                EXPECT_GT(std::abs(arrival->second - back.place), 0.9f) << "a finger there would soon carry it back";
            }
    }
}

TEST_F(RoomsTest, AnAppleThatIsCarriedOverCanBeTakenAgain) {
    OpenTown(world, "Entrance");
    auto* rooms = ManagerRunner::FindManagerRunner()->GetManager<RoomManager>();
    const auto* fingers = FindManager<Managers::InputManager>();
    for (const Ref<Room>& room : rooms->Rooms) {
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        ASSERT_NO_FATAL_FAILURE(Visit(*room));
        world.Run(0.5f);
        for (const Rooms::RoomSpawnPoint* point : world.scenes.FindAll<Rooms::RoomSpawnPoint>()) {
            if (!point->beginFall) continue;
            auto& apple = *Copy(*Resources::Get().Load<GameObject>("templates/apple")).GetComponent<Draggable>();
            apple.GetTransform().SetPosition(point->GetTransform().GetPosition());
            apple.BeginFall();
            world.Run(1);
            EXPECT_EQ(fingers->GetObjectAtPosition(apple.draggableCollider->GetBounds().center), &apple)
                << room->GetName() << ", " << point->GetName();
            Object::Destroy(&apple.GetGameObject());
        }
    }
}

TEST_F(RoomsTest, AStartLoadsNothingThatItDoesNotNeed) {
    const auto* town = Resources::Get().Load<ResourcesContainer>("TownContainer");
    ASSERT_NE(town, nullptr);
    EXPECT_GT(town->Entries.size(), 100u);
    for (const ContainerEntry& entry : town->Entries) {
        EXPECT_FALSE(entry.Asset) << entry.Identity;
        EXPECT_NE(ResourcesContainer::FindAsset(entry.Identity), nullptr) << entry.Identity;
    }
}

TEST_F(RoomsTest, EveryTemplateCanBeUsed) {
    OpenTown(world, "MainMenu");
    for (const std::string& name : Resources::Get().GetFiles().GetNames("templates")) {
        auto* original = Resources::Get().Load<GameObject>(name);
        ASSERT_NE(original, nullptr) << name;
        Copy(*original);
    }
    world.Run(0.2f);
    ExpectNoComplaint();
}

TEST_F(RoomsTest, NothingHidesTheRaccoonsFromAFinger) {
    OpenTown(world, "GamesLoft");
    const auto* game = world.scenes.FindFirst<Framework::Custom::Kr21ThiefGame>();
    ASSERT_TRUE(game);
    for (const auto& raccoon : game->thieves) {
        raccoon.mainGameObject->SetActive(true);
        world.Run(1);
        const Vector2 middle = raccoon.clickable->clickableCollider->GetBounds().center;
        const Vector2 pixel = Camera::GetMain()->WorldToScreenPoint(middle);
        Input::Get().PutFingerDown(0, pixel);
        world.StepFrames();
        Input::Get().LiftFinger(0, pixel);
        world.StepFrames();
        EXPECT_TRUE(raccoon.caught) << raccoon.mainGameObject->GetName();
    }
}

TEST_F(RoomsTest, NothingCanBeTakenOutOfTheMainMenu) {
    constexpr int kPoints = 10;  // along each side
    OpenTown(world, "MainMenu");
    const auto& input = *FindManager<InputManager>();
    for (const Draggable* thing : world.scenes.FindAll<Draggable>()) {
        if (!thing->draggableCollider) continue;
        const Vector3 low = thing->draggableCollider->GetBounds().Min();
        const Vector3 size = thing->draggableCollider->GetBounds().Size();
        for (int i = 0; i <= kPoints; ++i)
            for (int j = 0; j <= kPoints; ++j) {
                const Vector2 place(low.x + size.x * i / kPoints, low.y + size.y * j / kPoints);
                EXPECT_FALSE(dynamic_cast<Draggable*>(input.GetObjectAtPosition(place)))
                    << thing->GetName() << " at " << place.x << " " << place.y;
            }
    }
}

TEST_F(RoomsTest, ABalloonOnItsWayIntoTheSkyIsNeverSeenInTheRoomAgain) {
    OpenTown(world, "Playground");
    world.StepFrames(30);
    auto& balloon = *world.scenes.FindObject("balloon")->GetComponent<Draggable>();
    balloon.GetTransform().SetPosition({0, 6});
    auto* input = FindManager<InputManager>();
    input->AddExplicitInput(&balloon, {0, 6}, 1, 0);
    for (const float x : {0.1f, 0.2f}) input->HandlePointerHold({x, 6}, 1, 0);
    input->HandlePointerUp({0.2f, 6}, 1, 0);
    float lowest = 6;
    for (int i = 0; i < 150; ++i) {
        world.StepFrames();
        lowest = std::min(lowest, balloon.GetTransform().GetPosition().y);
    }
    EXPECT_GT(lowest, 5);
}

TEST_F(RoomsTest, AStoolThatWasLostInItsFallHasItsShadowAgain) {
    OpenTown(world, "Kitchen");
    world.StepFrames(30);
    auto& stool = *world.scenes.FindObject("stool")->GetComponent<Draggable>();
    const GameObject& shadow = stool.GetTransform().FindChild("look/shadow")->GetGameObject();
    const Vector2 finger = stool.GetTransform().GetPosition();
    auto* input = FindManager<InputManager>();
    input->AddExplicitInput(&stool, finger, 1, 0);
    input->HandlePointerHold(finger + Vector2(0, 2), 1, 0);
    input->HandlePointerHold(finger + Vector2(0, 2), 1, 0);
    input->HandlePointerUp(finger + Vector2(0, 2), 1, 0);
    EXPECT_TRUE(stool.IsFalling());
    EXPECT_FALSE(shadow.IsActiveSelf());
    stool.DestroyMe();
    stool.TryToRespawn(true);
    world.Run(1);
    EXPECT_TRUE(shadow.IsActiveInHierarchy());
}

TEST_F(RoomsTest, TheKitchenLooksLikeOne) {
    OpenTown(world, "Kitchen");
    world.StepFrames(2);
    const Pixels picture = TakeTestPicture();
    auto colorAt = [&](float x, float y) {
        const Vector3 point = Camera::GetMain()->WorldToScreenPoint({x, y});
        return picture.At(static_cast<int>(point.x), static_cast<int>(point.y));
    };
    const struct {
        const char* what;
        float x, y;
        Color32 color;
    } cases[] = {
        {"the fridge", 4.9f, 2.6f, {0x7F, 0xD1, 0xB9, 255}},
        {"the sink's door", -3.4f, 3.1f, {0xA6, 0xD5, 0xF2, 255}},
        {"the stove's edge", 1.6f, 3.72f, {0x9D, 0x7B, 0xC6, 255}},
        {"the lamp's shade", -0.95f, 6.35f, {0xFF, 0xD1, 0x66, 255}},
        {"Ben's trousers, in front of the table", 1.05f, 1.11f, {0x5F, 0x8B, 0xC9, 255}},
    };
    for (const auto& [what, x, y, color] : cases) EXPECT_TRUE(LooksLike(colorAt(x, y), color, 12)) << what;
}
