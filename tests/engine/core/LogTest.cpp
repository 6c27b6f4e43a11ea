#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include "TestWorld.h"

using namespace Engine;

TEST(Log, ListenersHearEveryLineUntilTheyStop) {
    Log::SetEcho(false);
    std::vector<std::string> heard;
    const int listener = Log::Listen([&](const LogEntry& entry) { heard.push_back(entry.text); });
    Log::Warning("The oven is hot");
    Log::StopListening(listener);
    Log::Warning("Nobody hears this");
    Log::SetEcho(true);
    EXPECT_EQ(heard, std::vector<std::string>{"The oven is hot"});
}

TEST(Log, ALineNamesTheObjectThatItIsAboutOnce) {
    TestWorld world;
    const GameObject& lamp = world.Spawn("lamp");
    Log::Error("The bulb is missing", &lamp);
    Log::Error(lamp.ToText() + " is too hot", &lamp);
    ASSERT_EQ(world.GetLog().size(), 2u);
    EXPECT_EQ(world.GetLog()[0].text, "The bulb is missing [" + lamp.ToText() + "]");
    EXPECT_EQ(world.GetLog()[1].text, lamp.ToText() + " is too hot");
    EXPECT_TRUE(world.TakeLog("bulb") && world.TakeLog("hot"));
}
