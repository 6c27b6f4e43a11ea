/*
 * Tells the wired events first and the code listeners after them. An enabling that comes before
 * the start is dropped, and OnStart makes up for it.
 */
#include "rules/events/LifecycleEvents.h"

namespace Framework::Actions {

void LifecycleEvents::OnStart() {
    // Must be set before the call, or OnEnable would return without telling.
    _inited = true;
    OnEnable();
}

void LifecycleEvents::OnEnable() {
    if (!_inited) return;  // the start tells of the first time
    if (waitAFrameAfterOnEnable)
        StartRoutine(TellEnabledAtFrameEnd());
    else
        TellEnabled();
}

Routine LifecycleEvents::TellEnabledAtFrameEnd() {
    co_await EndOfFrame{};
    TellEnabled();
}

void LifecycleEvents::TellEnabled() {
    onEnable.Invoke();
    OnEnabled(this);
}

void LifecycleEvents::OnDisable() {
    onDisable.Invoke();
    OnDisabled(this);
}

void LifecycleEvents::OnDestroy() {
    onDestroy.Invoke();
    OnDestroyed(this);
}

}  // namespace Framework::Actions
