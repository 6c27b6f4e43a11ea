#include "gadgets/common/EventDelayerCopier.h"

#include "engine/core/Copy.h"

namespace Framework::Custom {

static Component* FindBelow(const Component& place, const Utility::SerializableType& wanted) {
    const Type* type = wanted.GetSerializedType();
    return type ? Cast<Component>(place.GetGameObject().FindComponentInChildren(*type)) : nullptr;
}

void EventDelayerCopier::CopyDelay(Transform* transform) {
    if (!transform) transform = target.Get();
    Component* found = transform && delayer ? FindBelow(*transform, searchComponent) : nullptr;
    if (!found || delayer->modules.empty()) return;
    auto& copy = static_cast<Actions::EventDelayer&>(CopyComponent(*delayer, found->GetGameObject()));
    // It begins afresh, whatever the original is doing.
    for (size_t i = 0; i < copy.modules.size(); ++i) copy.StopDelay(static_cast<int32_t>(i));
    copy.SetEnabled(true);
    Actions::EventDelayer::Module& first = copy.modules.front();
    first.component = &copy;
    for (size_t i = 0; i < std::min(first.events.listeners.size(), components.size()); ++i)
        first.events.listeners[i].targetObject = FindBelow(copy, components[i]);
    copy.StartDelay(0);
}

}  // namespace Framework::Custom
