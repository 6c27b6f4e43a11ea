#include "gadgets/toys/RemoteControlledToy.h"

#include "framework/sound/SoundManager.h"
#include "gadgets/toys/RemoteControl.h"
#include "rooms/TestTown.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// A racer in a kitchen that reaches from -10 to 10.
class RemoteControlledToyTest : public testing::Test {
protected:
    static void Furnish(GameObject& root, const std::string& room) {
        if (room != "Kitchen") return;
        GameObject& racer = GameObject::Create("racer", &root.GetTransform());
        auto& thing = racer.AddComponent<Draggable>();
        thing.draggableRigidbody2D = &racer.AddComponent<Rigidbody2D>();
        thing.ignoreGravity = true;  // there is no floor
        racer.AddComponent<RemoteControlledToy>();
        GameObject::Create("look", &racer.GetTransform());
        auto& remote = GameObject::Create("remote", &racer.GetTransform()).AddComponent<RemoteControl>();
        for (Ref<Clickable>* arrow : {&remote.left, &remote.right, &remote.up, &remote.down})
            *arrow = &GameObject::Create("arrow", &remote.GetTransform()).AddComponent<Clickable>();
    }
    static TestTown::Options Options() {
        TestTown::Options options;
        options.furnish = &Furnish;
        options.makeManager = []() -> ManagerBase& { return DataAsset::Make<SoundManager>(); };
        return options;
    }
    void SetUp() override {
        camera.GetGameObject().SetTag("MainCamera");
        town.world.scenes.Keep(camera.GetGameObject());
        town.kitchen->LeftLimit = -10;
        town.kitchen->RightLimit = 10;
        town.Enter(*town.kitchen);
    }
    RemoteControlledToy& Racer() { return *town.Find("racer")->GetComponent<RemoteControlledToy>(); }
    RemoteControl& Remote() { return *World::Get().scenes.FindAll<RemoteControl>(Include::Inactive).at(0); }
    void Tap() {
        Racer().GetComponent<Draggable>()->onPointerTap(UpInputData());
        town.world.StepFrames();
    }
    Vector3 Place() { return Racer().GetTransform().GetPosition(); }

    TestFolder folder;
    TestTown town{folder.path, Options()};
    Camera& camera = town.world.Spawn<Camera>("camera", {0, 4});
};

TEST_F(RemoteControlledToyTest, DrivesWhileAnArrowIsHeld) {
    Tap();
    Racer().speed = 0.25f;
    const float before = Place().x;
    Remote().left->onPointerDown(DownInputData());
    town.world.StepFrames(10);
    EXPECT_NEAR(Place().x, before - 0.625f, 0.001f);
    Remote().left->onPointerUp(UpInputData());
    town.world.StepFrames(10);
    EXPECT_NEAR(Place().x, before - 0.625f, 0.001f);

    Racer().speed = 1;
    Remote().right->onPointerDown(DownInputData());
    town.world.StepFrames(60);
    EXPECT_NEAR(Place().x, 10 - Racer().roomLimitOffset, 1);
    EXPECT_LT(Place().x, 10 - Racer().roomLimitOffset);
}

TEST_F(RemoteControlledToyTest, TheClickOfAHiddenRemoteControlEndsWithIt) {
    const std::vector<float> samples(100);
    Remote().clickSound = &AudioClip::Create("click", 1, 44100, samples);
    Remote().GetGameObject().SetActive(false);
    Remote().Initialize(Racer());
    const auto isThere = [&] {
        return std::ranges::any_of(town.world.scenes.FindAll<AudioController>(Include::Inactive),
                                   [](const auto* sound) { return sound->GetName() == "sound_click"; });
    };
    ASSERT_TRUE(isThere());
    Object::DestroyNow(&Racer().GetGameObject());
    EXPECT_FALSE(isThere());
}

TEST_F(RemoteControlledToyTest, LeftWhileItDrivesItIsAThingLikeOthersAgain) {
    Tap();
    Remote().up->onPointerDown(DownInputData());
    town.world.StepFrames(3);
    EXPECT_FALSE(Racer().GetComponent<Draggable>()->IsEnabled());
    EXPECT_EQ(Remote().GetTransform().GetParent(), &camera.GetTransform());
    town.Enter(*town.street);
    town.Enter(*town.kitchen);
    EXPECT_TRUE(Racer().GetComponent<Draggable>()->IsEnabled());
    EXPECT_TRUE(Racer().GetComponent<Rigidbody2D>()->IsSimulated());
    EXPECT_EQ(Remote().GetTransform().GetParent(), &Racer().GetTransform());
    EXPECT_FALSE(Remote().GetGameObject().IsActiveSelf());
    Tap();
    EXPECT_TRUE(Remote().IsOpen());
}
