#pragma once

#include "framework/core/SerializableType.h"
#include "rules/events/EventDelayer.h"

namespace Framework::Custom {

/// Starts a delay on another object, with a copy of its own delayer: whatever is put into the dryer comes out dry after a
/// while.
class EventDelayerCopier : public Behaviour {
public:
    /// What is copied.
    Ref<Actions::EventDelayer> delayer;
    /// Where it looks for the other object when it is told none.
    Ref<Transform> target;
    /// The copy goes to the first object there, or below it, with a component of this class.
    Utility::SerializableType searchComponent;
    /// What the copy's calls go to, in their order: the first component of each class on that object or below it.
    std::vector<Utility::SerializableType> components;

    WIRED void CopyDelay() { CopyDelay(target.Get()); }
    WIRED void CopyDelay(Transform* transform);
};

}  // namespace Framework::Custom
