#include "gadgets/common/EventDelayerCopier.h"

namespace Framework::Custom {

static Component* FindBelow(const Component& place, const Utility::SerializableType& wanted) {
    const Type* type = wanted.GetSerializedType();
    return type ? Cast<Component>(place.GetGameObject().FindComponentInChildren(*type)) : nullptr;
}

void EventDelayerCopier::CopyDelay(Transform* transform) {
    if (!transform) transform = target.Get();
    Component* found = transform && delayer ? FindBelow(*transform, searchComponent) : nullptr;
    if (!found || delayer->modules.empty()) return;
    auto& copy = found->GetGameObject().AddComponent<Actions::EventDelayer>();
    for (const Actions::EventDelayer::Module& original : delayer->modules) {
        Actions::EventDelayer::Module& module = copy.modules.emplace_back();
        module.minimumDelay = original.minimumDelay;
        module.maximumDelay = original.maximumDelay;
        module.events = original.events;
        module.destroyOnTrigger = original.destroyOnTrigger;
        module.component = original.component;
        module.wasInitialized = original.wasInitialized;
    }
    Actions::EventDelayer::Module& first = copy.modules.front();
    first.component = &copy;
    for (size_t i = 0; i < std::min(first.events.listeners.size(), components.size()); ++i)
        first.events.listeners[i].targetObject = FindBelow(copy, components[i]);
    copy.StartDelay(0);
}

}  // namespace Framework::Custom
