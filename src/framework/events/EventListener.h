#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {

/// Turns an event of another object, found by its name, into one that designers wire. It listens from `StartListen` on;
/// what the last firing carried can be read until the next one.
class EventListener : public Behaviour {
public:
    Ref<Object> targetObject;
    std::string eventName;
    FrameworkEvent eventCalled;

    // The arguments of the last firing. Those that it did not have are none.
    UNSAVED Value ParamOne, ParamTwo, ParamThree, ParamFour;

    WIRED void StartListen();
    WIRED void EndListen();
    WIRED void SubscribeEvent() { StartListen(); }
    WIRED void UnsubscribeEvent() { EndListen(); }

    void OnCreate() override { GetData(); }

private:
    void GetData();
    void Delegate(std::span<const Value> arguments);

    const EventMember* _eventInfo = nullptr;  // none while there is nothing to listen to
};

}  // namespace Framework::Core
