#pragma once

#include "phone/PhoneSystemManagerData.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// Writes this app's phone tasks, with their icons, to the folder that all apps of the group share, and lists them in
/// the saves. What is there already stays as it is.
class PhoneTaskPublisher {
public:
    explicit PhoneTaskPublisher(Room& room) : _room(room) {}

    /// All of them or none; an error reaches the caller.
    void Publish(const PhoneSystemManagerData* data);

private:
    static bool IsMissing(const PhoneTaskInfo& task);
    void Publish(const PhoneTaskInfo& task);
    void WriteIcon(const PhoneTaskInfo& task);

    Room& _room;
};

}  // namespace Framework::Custom
