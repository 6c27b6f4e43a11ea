#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "TestWorld.h"
#include "engine/core/Task.h"

/// Steps the world while another thread or a server has its turn, in real time. Fails after half a minute.
template <class Condition>
void StepUntil(World& world, const Condition& condition) {
    for (int i = 0; i < 30000 && !condition(); ++i) {
        world.Step(0.001f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(condition());
}

/// What the task results in.
template <class T>
T ResultOf(World& world, const Task<T>& task) {
    StepUntil(world, [&] { return task.IsDone(); });
    return task.GetResult();
}
