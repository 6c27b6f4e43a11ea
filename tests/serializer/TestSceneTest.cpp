#include "SaveFixture.h"
#include "engine/device/DesktopDevice.h"
#include "engine/ui/Button.h"
#include "serializer/streams/SerializeGameObjectTest.h"

using namespace FastSerializer;

TEST_F(SaveFixture, TheTestSceneSavesAndLoadsWithItsButtons) {
    DesktopDevice device(folder.string());
    GameObject& cup = world.Spawn("cup", {1, 2});
    auto& tester = world.Spawn<SerializeGameObjectTest>("tester");
    world.StepFrames();
    auto press = [&](size_t button) {
        std::vector<Button*> buttons;
        tester.GetGameObject().GetComponentsInChildren(buttons, Include::Inactive);
        ASSERT_EQ(buttons.size(), 3u);
        buttons[button]->Click();
        world.StepFrames();
        EXPECT_EQ(buttons[2]->GetGameObject().IsActiveSelf(),
                  std::filesystem::exists(device.GetFilesFolder() + "/prefab.bin"));
    };
    const size_t before = world.scenes.GetActive().GetRoots().size();
    press(1);
    EXPECT_TRUE(world.TakeLog("Nothing to load!"));
    press(0);  // no targets yet
    EXPECT_EQ(std::filesystem::file_size(device.GetFilesFolder() + "/prefab.bin"), 8u);
    tester.targets = {&cup};
    press(0);
    Object::DestroyNow(&cup);
    press(1);
    const auto& roots = world.scenes.GetActive().GetRoots();
    ASSERT_EQ(roots.size(), before);
    EXPECT_EQ(roots.back()->GetName(), "cup");
    EXPECT_EQ(roots.back()->GetTransform().GetPosition(), Vector3(1, 2, 0));
    press(2);
    EXPECT_FALSE(std::filesystem::exists(device.GetFilesFolder() + "/prefab.bin"));
}
