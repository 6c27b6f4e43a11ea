/*
 * Looks up an event of the target by name once, when the component is created, and passes its
 * firings on through `eventCalled` while it listens; where the lookup found none, listening does
 * nothing.
 */
#include "framework/events/EventListener.h"

#include "engine/reflection/Members.h"
#include "framework/core/Debug.h"

namespace Framework::Core {

void EventListener::GetData() {
    const Object* target = targetObject.Get();
    const EventMember* event = target ? FindEvent(target->GetType(), eventName) : nullptr;
    if (event && event->arguments.size() > 4)
        Debug::LogInfo("Event have too manny params", this);
    else
        _eventInfo = event;
}

void EventListener::StartListen() {
    if (Object* target = targetObject.Get(); target && _eventInfo)
        _eventInfo->add(target, this, [this](std::span<const Value> arguments) { Delegate(arguments); });
}

void EventListener::EndListen() {
    if (Object* target = targetObject.Get(); target && _eventInfo) _eventInfo->remove(target, this);
}

void EventListener::Delegate(std::span<const Value> arguments) {
    Value* const params[] = {&ParamOne, &ParamTwo, &ParamThree, &ParamFour};
    // All four are written before the calls go out, so an event with one argument leaves the other
    // three none instead of what an earlier firing carried.
    for (size_t i = 0; i < std::size(params); ++i) *params[i] = i < arguments.size() ? arguments[i] : Value();
    eventCalled.Invoke();
}

}  // namespace Framework::Core
