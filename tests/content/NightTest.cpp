#include <gtest/gtest.h>

#include <map>

#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "framework/extensions/SceneExtensions.h"
#include "lighting/EnvironmentManager.h"
#include "lighting/FlatLightStatic.h"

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
        world.Run(1);
    }
    /// With the way to it. Arrows on the ways out are buttons: they don't count.
    template <class Act>
    void ForEachPicture(const Act& act) const {
        for (const Scene scene : {rooms->GetCurrentRoom()->GetSaveScene(), rooms->GetCurrentRoom()->StaticHierarchy.Find()})
            Framework::Extensions::DoForeachOfType<SpriteRenderer>(scene, [&](SpriteRenderer& picture) {
                const std::string way = GetWay(picture.GetTransform());
                if (picture.IsActiveAndEnabled() && way.find("/circle#") == std::string::npos) act(picture, way);
            });
    }

    static std::string GetWay(const Transform& place) {
        return (place.GetParent() ? GetWay(*place.GetParent()) + "/" : "") + place.GetName() + "#" + std::to_string(place.GetSiblingIndex());
    }

    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    RoomManager* rooms = nullptr;
};

TEST_F(NightTest, EverythingInTheRoomsIsLit) {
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

TEST_F(NightTest, AllColoursComeBackInTheMorning) {
    auto* environment = FindManager<EnvironmentManager>();
    for (const Ref<Room>& room : rooms->Rooms) {
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        environment->SwapDayTime();
        Enter(*room);
        std::map<std::string, Color> colors;
        ForEachPicture([&](const SpriteRenderer& picture, const std::string& way) { colors[way] = picture.GetColor(); });
        environment->SwapDayTime();
        world.Run(0.5f);  // it is saved at dusk
        Enter(*rooms->Rooms.front());
        Enter(*room);
        environment->SwapDayTime();
        world.Run(1.2f);
        ForEachPicture([&](const SpriteRenderer& picture, const std::string& way) {
            const auto known = colors.find(way);
            if (known != colors.end() && known->second != picture.GetColor())
                ADD_FAILURE() << room->GetName() << ": another colour has " << way << ' ' << picture.GetColor().r << ' '
                              << known->second.r << ' ' << picture.GetColor().a << ' ' << known->second.a;
        });
        environment->SwapDayTime();
    }
}
