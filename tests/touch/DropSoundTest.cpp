#include "framework/sound/SoundManagerData.h"
#include "touch/ColliderMaterial.h"
#include "touch/TouchFixture.h"

namespace Framework::Core {
namespace {

class DropSoundTest : public TouchFixture {
protected:
    DropSoundTest() {
        sounds.soundManagerData = &data;
        data.dropSounds.push_back({SoundManager::DefaultDropSounds::Default, &MakeClip("thud"), 1});
    }
    static AudioClip& MakeClip(std::string name) {
        return AudioClip::Create(std::move(name), 1, 1000, std::vector<float>(1000));
    }
    /// The clips that are being played, with their volumes.
    std::vector<std::pair<std::string, float>> GetPlaying() const {
        std::vector<std::pair<std::string, float>> playing;
        for (const AudioController* controller : world.scenes.FindAll<AudioController>())
            if (controller->IsPlaying())
                playing.emplace_back(controller->GetSource()->GetClip()->GetName(), controller->GetVolume());
        return playing;
    }

    SoundManager& sounds = AddManager<SoundManager>();
    SoundManagerData& data = DataAsset::Make<SoundManagerData>();
};

TEST_F(DropSoundTest, GetsLouderWithTheHeightOfTheFall) {
    for (const auto& [height, volume] : {std::pair(1.f, 0.25f), {0.1f, 0.15f}, {3.f, 1.f}}) {
        Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
        CarryAndDrop(cup, {0, 1 + height});
        while (GetPlaying().empty() && Time::Now() < 100) world.StepFrames();
        ASSERT_EQ(GetPlaying().size(), 1u);
        EXPECT_NEAR(GetPlaying()[0].second, volume, 0.02f) << height;
        Object::DestroyNow(&cup.GetGameObject());
        world.Run(1.1f);
    }
}

TEST_F(DropSoundTest, IsLeftOutWhenTheRoomOpensAndWhereTheSurfaceSounds) {
    Draggable& cup = SpawnThing("cup", {0, 3});  // falls by itself
    world.Run(0.8f);
    EXPECT_NEAR(PlaceOf(cup).y, 1, 0.02f);
    EXPECT_TRUE(GetPlaying().empty());

    auto& grass = DataAsset::Make<ColliderMaterial>();
    grass.audioClips = {&MakeClip("rustle")};
    grass.overrideDropSound = true;
    floor.GetGameObject().AddComponent<ColliderMaterialEntity>().socketMaterial = &grass;
    CarryAndDrop(cup, {0, 3});
    world.Run(0.8f);
    ASSERT_EQ(GetPlaying().size(), 1u);
    EXPECT_EQ(GetPlaying()[0].first, "rustle");
}

TEST_F(DropSoundTest, WhatSitsInItsPlaceFromTheStartIsSilentThere) {
    auto& tag = DataAsset::Make<SocketTag>("SHELF");
    Zone& zone = SpawnZone("shelf", {3, 2}, {1, 1});
    GameObject& shelf = zone.GetGameObject();
    shelf.SetActive(false);
    auto& socket = shelf.AddComponent<Sockets::Socket>();
    socket.zone = &zone;
    socket.tags = {&tag};
    socket.receiveData.receiveSound = &MakeClip("knock");
    Draggable& cup = SpawnThing("cup", {3, 2}, &shelf.GetTransform(), &tag);
    shelf.SetActive(true);
    world.StepFrames(3);
    ASSERT_EQ(socket.GetCount(), 1);
    EXPECT_TRUE(GetPlaying().empty());
    Carry(cup, {3, 2.2f});
    EXPECT_EQ(socket.GetCount(), 0);
    Lift({3, 2.2f});
    world.StepFrames(6);
    EXPECT_EQ(socket.GetCount(), 1);
    ASSERT_EQ(GetPlaying().size(), 1u);
    EXPECT_EQ(GetPlaying()[0].first, "knock");
}

}  // namespace
}  // namespace Framework::Core
