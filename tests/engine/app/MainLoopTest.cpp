#include "engine/app/MainLoop.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/app/StartOptions.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/input/Input.h"

using namespace Engine;

class MainLoopTest : public testing::Test {
protected:
    void Push(uint32_t type, uint8_t windowEvent = SDL_WINDOWEVENT_NONE) {
        SDL_Event event{};
        event.type = type;
        event.window.event = windowEvent;
        SDL_PushEvent(&event);
    }

    Display& display = TestDisplay();
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    MainLoop loop{display};
};

TEST_F(MainLoopTest, ShowsEvenFramesUntilTheTimeIsOver) {
    loop.Run(1);
    EXPECT_EQ(world.clock.frame, 30);
    EXPECT_NEAR(world.clock.now, 1, 1e-3);
}

TEST_F(MainLoopTest, RestsWhileTheAppIsAway) {
    std::string diary;
    const auto focus = device.OnFocusChanged.Add([&](bool hasFocus) { diary += hasFocus ? "look " : "look away "; });
    const auto pause = device.OnPauseChanged.Add([&](bool isPaused) { diary += isPaused ? "sleep " : "wake "; });
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    Push(SDL_APP_DIDENTERBACKGROUND);
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    Push(SDL_APP_DIDENTERFOREGROUND);
    loop.Run(0.1f);
    EXPECT_EQ(diary, "look away sleep look wake ");
    EXPECT_EQ(world.clock.frame, 3);

    // Beside other apps, looking away is enough.
    diary.clear();
    loop.restsWithoutFocus = true;
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    loop.Step();
    EXPECT_EQ(diary, "look away sleep look wake ");
}

TEST_F(MainLoopTest, AWindowThatIsUncoveredWhileTheAppRestsIsDrawnAgain) {
    std::string diary;
    const auto pause = device.OnPauseChanged.Add([&](bool isPaused) { diary += isPaused ? "sleep " : "wake "; });
    const auto draw = world.GetSystem<RenderSystem>().OnBeforeDraw.Add([&] { diary += "draw "; });
    loop.restsWithoutFocus = true;
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_EXPOSED);
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    loop.Step();
    EXPECT_EQ(diary, "sleep draw wake draw ");
}

TEST_F(MainLoopTest, EndsWhenTheWindowIsClosedEvenWhileItRests) {
    Push(SDL_APP_DIDENTERBACKGROUND);
    Push(SDL_QUIT);
    loop.Run(100);
    EXPECT_TRUE(world.IsQuitting());
    EXPECT_EQ(world.clock.frame, 1);
}

TEST(StartOptions, UnderstandWhatTheyCanAndRefuseTheRest) {
    auto read = [](std::vector<std::string> words) {
        words.insert(words.begin(), "playroom");
        std::vector<char*> pointers;
        for (std::string& word : words) pointers.push_back(word.data());
        pointers.push_back(nullptr);
        return StartOptions::Read(static_cast<int>(words.size()), pointers.data());
    };
    const auto options = read({"--size", "1024x768", "--pictures=2,0.5", "--seconds", "4", "--scene", "street", "--app",
                               "karrow.farm", "--ads", "late", "--list-index=2"});
    ASSERT_TRUE(options);
    EXPECT_EQ(options->size, Vector2Int(1024, 768));
    EXPECT_EQ(options->pictures, (std::vector{0.5f, 2.f}));
    EXPECT_EQ(options->seconds, 4);
    EXPECT_EQ(options->scene, "street");
    EXPECT_EQ(options->app, "karrow.farm");
    EXPECT_EQ(options->ads, "late");
    EXPECT_EQ(options->listIndex, 2);
    EXPECT_EQ(read({"--ads", "--afresh"})->ads, "");

    testing::internal::CaptureStderr();
    for (const char* word :
         {"--size=12", "--size=0x5", "--size=9x9x9", "--pictures=1,,2", "--pictures=1,", "--seconds=1,2",
          "--seconds=soon", "--app=../files", "--moon", "--list-index=-1", "--list-index=1.5", "--notch=99999999999",
          "street", "--seconds=-1", "--pictures=1,-2", "--device=", "--script=", "--pictures="})
        EXPECT_FALSE(read({word})) << word;
    testing::internal::GetCapturedStderr();
}
