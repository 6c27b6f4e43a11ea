#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/core/TestParts.h"

using namespace Tests;

namespace {

Routine Count(int& steps, int frames) {
    for (int i = 0; i < frames; ++i) {
        ++steps;
        co_await NextFrame{};
    }
    ++steps;
}

Routine Fail(std::string text) {
    co_await NextFrame{};
    throw std::runtime_error(text);
}

Routine Nest(std::vector<std::string>& log) {
    int steps = 0;
    co_await Count(steps, 2);
    log.push_back("counted " + std::to_string(steps));
    const std::exception_ptr error = co_await Fail("cold soup");
    log.push_back(error ? "failed" : "fine");
    co_await EndOfFrame{};
    log.push_back("end of frame");
}

Routine Suicide(Component& self, std::vector<std::string>& log) {
    co_await NextFrame{};
    Object::DestroyNow(&self.GetGameObject());
    log.push_back("still running");
    co_await NextFrame{};
    log.push_back("never");
}

}  // namespace

TEST(Routine, RunsToItsFirstWaitAndThenFrameByFrame) {
    TestWorld world;
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    int steps = 0;
    const RoutineHandle handle = stove.StartRoutine(Count(steps, 2));
    EXPECT_EQ(steps, 1);
    world.StepFrames();
    EXPECT_EQ(steps, 2);
    EXPECT_TRUE(handle.IsRunning());
    world.StepFrames();
    EXPECT_EQ(steps, 3);
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_FALSE(handle.IsEmpty());
    stove.StopRoutine(handle);
    EXPECT_FALSE(stove.StartRoutine(Count(steps, 0)).IsRunning());
}

TEST(Routine, AwaitsOthersAndSurvivesTheirErrors) {
    TestWorld world;
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    std::vector<std::string> log;
    stove.StartRoutine(Nest(log));
    world.StepFrames(4);
    EXPECT_EQ(log, (std::vector<std::string>{"counted 3", "failed", "end of frame"}));
    EXPECT_TRUE(world.TakeLog("cold soup"));
}

TEST(Routine, MayDestroyItsOwnObject) {
    TestWorld world;
    std::vector<std::string> log;
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    stove.StartRoutine(Suicide(stove, log));
    world.StepFrames(4);
    EXPECT_EQ(log, std::vector<std::string>{"still running"});
}

TEST(Routine, EndsWhenItsObjectIsSwitchedOff) {
    TestWorld world;
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    stove.heatSeconds = 1;
    stove.StartRoutine(stove.Cook());
    stove.SetEnabled(false);  // changes nothing
    world.Run(1.1f);
    EXPECT_TRUE(stove.IsHot());

    int steps = 0;
    const RoutineHandle handle = stove.StartRoutine(Count(steps, 9));
    stove.GetGameObject().SetActive(false);
    stove.GetGameObject().SetActive(true);
    EXPECT_FALSE(handle.IsRunning());
    stove.GetGameObject().SetActive(false);
    EXPECT_TRUE(stove.StartRoutine(Count(steps, 9)).IsEmpty());
    EXPECT_EQ(steps, 1);
}
