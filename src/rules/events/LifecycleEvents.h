#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Actions {

/// Tells when its object comes to be there, is gone for a while, or for good.
class LifecycleEvents final : public Behaviour {
public:
    using LifecycleEventDelegate = Event<LifecycleEvents*>;

    /// Tells of the first only at the end of the frame, when everything else is there too.
    bool waitAFrameAfterOnEnable = false;
    FrameworkEvent onEnable, onDisable, onDestroy;
    LifecycleEventDelegate OnEnabled, OnDisabled, OnDestroyed;

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    Routine TellEnabledAtFrameEnd();
    void TellEnabled();

    bool _inited = false;
};

}  // namespace Framework::Actions
