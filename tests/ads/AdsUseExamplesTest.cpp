#include "ads/AdsUseExamples.h"

#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "ads/Advertisement.h"
#include "ads/HomeAdNetworks.h"
#include "engine/content/ContentScenes.h"
#include "engine/device/DesktopDevice.h"

using namespace Framework::Custom;

TEST(AdsUseExamples, AButtonShowsWhateverIsLoaded) {
    TestFolder folder;
    DesktopDevice device{folder.path};
    HomeAdNetworks networks;
    TestWorld world;
    TestDisplay();
    networks.delay = 0;
    networks.Enter();
    world.scenes.SetSource(std::make_unique<ContentScenes>());
    world.scenes.Load("ads sample");
    world.Run(1);
    auto& sample = *world.scenes.FindFirst<AdsUseExamples>();
    for (const Ref<Button>& button : {sample.showRewarded, sample.showInterstitial}) {
        SCOPED_TRACE(button->GetName());
        ASSERT_TRUE(button->IsActiveAndEnabled());
        button->Click();
        world.Run(0.5f);
        EXPECT_FALSE(button->interactable);
        const auto* picture = world.scenes.FindFirst<Advertisement>();
        ASSERT_TRUE(picture && picture->cross);
        picture->cross->Click();
        world.Run(0.5f);
        EXPECT_TRUE(button->interactable);
        EXPECT_TRUE(world.TakeLog("was watched: True"));
    }
    for (int i = 0; i < 2; ++i) {
        sample.showBanner->Click();
        world.Run(0.5f);
        EXPECT_TRUE(world.scenes.FindFirst<Advertisement>());
        EXPECT_FALSE(sample.showBanner->IsActiveAndEnabled());
        sample.hideBanner->Click();
        world.Run(0.5f);
        EXPECT_FALSE(world.scenes.FindFirst<Advertisement>());
        EXPECT_FALSE(sample.hideBanner->IsActiveAndEnabled());
    }
}
