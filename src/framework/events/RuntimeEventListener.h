#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {

/// Listens to events of other objects by their names, and passes each firing's sender on to what designers have wired.
/// The events need a first argument that says who sends them. Subscriptions end with the component.
class RuntimeEventListener : public Behaviour {
public:
    struct RECORD ObjectEvent : FrameworkEventOf<Object*> {};

    ObjectEvent WhenEventCalled;

    WIRED void SubscribeToEvent(Object* target, const std::string& eventName);
    WIRED void UnsubscribeToEvent(Object* target, const std::string& eventName);

private:
    const EventMember* Find(const Object* target, const std::string& eventName) const;
};

}  // namespace Framework::Core
