#pragma once

#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/World.h"

/// A small world of its own for each test:
///
///     TestWorld world;
///     auto& stove = world.Spawn<ToyStove>("stove", {1, 2});
///     world.Run(4.5f);
///     EXPECT_TRUE(stove.IsHot());
///     EXPECT_TRUE(world.TakeLog("burnt"));
///
/// An error in the log that the test did not ask for fails the test.
class TestWorld : public World {
public:
    TestWorld();
    ~TestWorld();

    GameObject& Spawn(std::string name = "Thing", Vector3 position = {}, Transform* parent = nullptr);
    /// A new object with one component.
    template <class T>
    T& Spawn(std::string name = "Thing", Vector3 position = {}, Transform* parent = nullptr) {
        return Spawn(std::move(name), position, parent).template AddComponent<T>();
    }
    /// This many frames of a thirtieth of a second.
    void StepFrames(int count = 1);

    /// Takes the first line that contains the text out of the log. False where there is none.
    bool TakeLog(std::string_view text);
    const std::vector<LogEntry>& GetLog() const { return _log; }

private:
    std::vector<LogEntry> _log;
    int _listener;
};
