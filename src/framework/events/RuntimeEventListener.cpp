#include "framework/events/RuntimeEventListener.h"

#include "engine/reflection/Members.h"
#include "framework/core/Debug.h"

namespace Framework::Core {

const EventMember* RuntimeEventListener::Find(const Object* target, const std::string& eventName) const {
    const EventMember* event = FindEvent(target->GetType(), eventName);
    if (!event) Debug::LogError(target->GetType().fullName + "have no event called" + eventName, this);
    return event;
}

void RuntimeEventListener::SubscribeToEvent(Object* target, const std::string& eventName) {
    if (!target) return Debug::LogError("Passed target is null", this);
    const EventMember* event = Find(target, eventName);
    if (!event) return;
    const std::string description = target->GetType().name + "." + eventName;
    const std::string& objectName = TypeOf<Object>().fullName;
    if (event->arguments.empty() || event->arguments.size() > 5)
        return Debug::LogError(
            description + " have no parameters, it should have at least one wich is the sender as a " + objectName,
            this);
    if (!event->arguments[0]->Is(TypeOf<Object>()))
        return Debug::LogError(
            description + " should have its first parameter of subtype " + objectName + " and it s name 'sender' ",
            this);
    event->add(target, this, [this](std::span<const Value> arguments) {
        // A sender that was destroyed meanwhile still counts; a missing one does not.
        if (!arguments[0].As<Ref<Object>>().IsEmpty()) WhenEventCalled.Invoke(arguments[0].GetObject());
    });
}

void RuntimeEventListener::UnsubscribeToEvent(Object* target, const std::string& eventName) {
    if (!target) return Debug::LogError("Passed target is null!", this);
    if (const EventMember* event = Find(target, eventName)) event->remove(target, this);
}

}  // namespace Framework::Core
