#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/World.h"

namespace Engine {

/// What any thread may hand to the main thread. It runs in the task phase of a frame, in the order of adding and also
/// while game time stands still; what is added meanwhile waits for the next frame.
namespace MainThread {

bool IsCurrent();
void Run(std::function<void()> work);
/// The same once so many real seconds have passed. The answered number takes it back.
int64_t RunLater(double seconds, std::function<void()> work);
void TakeBack(int64_t number);

/// Whether the task phase is running right now, and on this thread.
bool IsInTaskPhase();
/// Rises with the end of each world: what waited in an earlier one must not go on.
int GetWorldNumber();

}  // namespace MainThread

/// The task phase of the frame. Its thread is the main thread from then on.
class TaskPhase : public FrameSystem {
public:
    TaskPhase();
    ~TaskPhase() override;
    void Run(FramePhase phase) override;
    /// What still waits ends here, while everything that it may hold is there.
    void OnWorldEnd() override;

private:
    std::vector<std::function<void()>> _running;  // kept between frames to spare its memory
};

}  // namespace Engine
