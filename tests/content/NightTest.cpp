#include <gtest/gtest.h>

#include <map>

#include "StepUntil.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "framework/extensions/SceneExtensions.h"
#include "gadgets/paint/GraffitiWall.h"
#include "lighting/EnvironmentManager.h"
#include "lighting/FlatLightReceiver.h"
#include "touch/Draggable.h"

using namespace Framework::Core;

/// The town's own rooms, at night.
class NightTest : public testing::Test {
protected:
    NightTest() {
        world.scenes.SetSource(std::make_unique<ContentScenes>());
        OpenTown(world, "MainMenu");
        FindManager<EnvironmentManager>()->SwapDayTime();
        rooms = FindManager<RoomManager>();
    }
    void Enter(Room& room) {
        rooms->SaveUnloadAndGoToRoom(&room, -1);
        StepUntil(world, [&] { return rooms->GetCurrentRoom() == &room && !rooms->IsLoadingRoom(); });
        world.Run(1);
    }
    /// Of people and of all that they carry and wear, with the way to it.
    template <class Act>
    void ForEachPicture(const Act& act) const {
        Framework::Extensions::DoForeachOfType<SpriteRenderer>(
            rooms->GetCurrentRoom()->GetSaveScene(), [&](SpriteRenderer& picture) {
                if (picture.IsActiveAndEnabled() && picture.GetComponentInParent<Draggable>())
                    act(picture, GetWay(picture.GetTransform()));
            });
    }
    static std::string GetWay(const Transform& place) {
        const std::string parent = place.GetParent() ? GetWay(*place.GetParent()) + "/" : "";
        return parent + place.GetName() + "#" + std::to_string(place.GetSiblingIndex());
    }

    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    RoomManager* rooms = nullptr;
};

TEST_F(NightTest, EverybodyAndEverythingIsLit) {
    const auto& light = FindManager<EnvironmentManager>()->flatLightManager;
    for (int visit = 1; visit <= 2; ++visit)
        for (const Ref<Room>& room : rooms->Rooms) {
            if (room->RoomType == Room::RoomTypes::MainMenu) continue;
            Enter(*room);
            ForEachPicture([&](const SpriteRenderer& picture, const std::string& way) {
                if (!light.FindReceiverOfRenderer(picture))
                    ADD_FAILURE() << room->GetName() << ", visit " << visit << ": nobody lights " << way;
            });
        }
}

TEST_F(NightTest, WhatIsSprayedIsLitLikeItsWall) {
    Enter(*rooms->FindRoom("ArtRoom"));
    auto* wall = world.scenes.FindFirst<Framework::Custom::GraffitiWall>();
    ASSERT_TRUE(wall && wall->GetTexture2D());
    const auto& light = FindManager<EnvironmentManager>()->flatLightManager;
    EXPECT_TRUE(light.FindReceiverOfRenderer(*wall->GetComponent<SpriteRenderer>()));
}

TEST_F(NightTest, AllColoursComeBackInTheMorning) {
    auto* environment = FindManager<EnvironmentManager>();
    for (const Ref<Room>& room : rooms->Rooms) {
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        environment->SwapDayTime();
        Enter(*room);
        std::map<std::string, Color> colors;
        ForEachPicture(
            [&](const SpriteRenderer& picture, const std::string& way) { colors[way] = picture.GetColor(); });
        environment->SwapDayTime();
        world.Run(0.5f);  // it is saved at dusk
        Enter(*rooms->Rooms.front());
        Enter(*room);
        environment->SwapDayTime();
        world.Run(1.2f);
        ForEachPicture([&](const SpriteRenderer& picture, const std::string& way) {
            const auto known = colors.find(way);
            if (known != colors.end() && known->second != picture.GetColor())
                ADD_FAILURE() << room->GetName() << ": another colour has " << way;
        });
        environment->SwapDayTime();
    }
}

TEST_F(NightTest, RainFallsToTheGroundAndOnTheSea) {
    auto* environment = FindManager<EnvironmentManager>();
    environment->ChangeWeather(WeatherState::rain);
    for (const Ref<Room>& room : rooms->Rooms) {
        if (room->environmentType != EnvironmentType::Outdoors) continue;
        Enter(*room);
        float lowest = room->UpperLimit;
        for (auto* rain :
             environment->GetWeatherEffectParent()->GetGameObject().GetComponentsInChildren<EnvironmentParticles>())
            lowest = std::min(lowest, rain->GetComponent<ParticleSystem>()->GetBounds().Min().y);
        const float sea = room->WeatherLowerLimit;
        EXPECT_LT(lowest, sea + 0.5f) << room->GetName();
        // The area of slanting rain reaches a little lower than its drops.
        if (sea > 0) {
            EXPECT_GT(lowest, sea - 1) << room->GetName();
        }
    }
}

/// Whatever children do, everything has the colours that the light gives it.
class NightPlayTest : public NightTest, public testing::WithParamInterface<int> {};

TEST_P(NightPlayTest, NobodyPaintsOverTheLight) {
    auto* environment = FindManager<EnvironmentManager>();
    Random chance(GetParam());
    const Vector2Int size = Screen::Get().size;
    for (int round = 0; round < 8; ++round) {
        Room* room = rooms->Rooms[chance.Integer(0, static_cast<int>(rooms->Rooms.size()))].Get();
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        Enter(*room);
        for (int touch = 0; touch < 40; ++touch) {
            const int finger = touch % 3;
            const Vector2 from(chance.Between(0, size.x), chance.Between(0, size.y));
            const Vector2 to(chance.Between(0, size.x), chance.Between(0, size.y));
            Input::Get().PutFingerDown(finger, from);
            const int steps = chance.Share() < 0.4f ? 1 : chance.Integer(2, 20);
            for (int i = 1; i <= steps; ++i) {
                if (steps > 1) Input::Get().MoveFinger(finger, from + (to - from) * (static_cast<float>(i) / steps));
                world.StepFrames();
            }
            Input::Get().LiftFinger(finger, steps > 1 ? to : from);
            if (chance.Share() < 0.15f) environment->SwapDayTime();
            if (chance.Share() < 0.15f) environment->StartNextWeather();
            world.StepFrames(chance.Integer(1, 12));
        }
        world.Run(3);
        if (!rooms->GetCurrentRoom() || rooms->IsLoadingRoom()) continue;
        ForEachPicture([&](SpriteRenderer& picture, const std::string& way) {
            auto* receiver = environment->flatLightManager.FindReceiverOfRenderer(picture);
            ASSERT_NE(receiver, nullptr) << "nobody lights " << way;
            const Color seen = picture.GetColor();
            receiver->Refresh();
            EXPECT_EQ(seen, picture.GetColor()) << way;
        });
    }
}

INSTANTIATE_TEST_SUITE_P(Town, NightPlayTest, testing::Range(1, 3));
