#pragma once

#include <cstdint>
#include <string>

#include "framework/core/Tags.h"

namespace Framework::Custom {

/// What the toy phone can start: a vehicle that drives into the street, or a game on the phone's screen. The tag of the
/// `Shareable` beside it says which task it is, in this app and in its siblings.
class IShareableTask {
public:
    virtual ~IShareableTask() = default;
    /// Begins, or goes on. The game is the one that the task is for, by its number in the catalogue; 0 is any.
    virtual void Execute(int32_t gameId) = 0;
    virtual void Revert() = 0;
    virtual void Stop(bool playSound) = 0;
    virtual void End() = 0;
    virtual ShareableTag* GetTaskId() const = 0;

    /// The tag's name, or nothing.
    std::string GetTaskName() const { return GetTaskId() ? GetTaskId()->GetName() : std::string(); }
};

}  // namespace Framework::Custom
