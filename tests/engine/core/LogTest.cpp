#include "engine/core/Log.h"

#include <gtest/gtest.h>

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
