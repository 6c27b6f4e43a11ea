#pragma once

#include "app/services/Handles.h"
#include "parts/RefCountedHideBehaviour.h"

namespace Framework::Custom {

/// Hides the object beside it while any of the shared counters is in use.
class RefCounterHideBehaviourScriptable : public Behaviour {
public:
    void UpdateState();
    void OnStart() override;

private:
    SAVED std::vector<Ref<Services::ScriptableHandle>> _handles;
    Ref<RefCountedHideBehaviour> _refCountedHideBehaviour;
    std::optional<RefCounter::Handle> _handle;
};

}  // namespace Framework::Custom
