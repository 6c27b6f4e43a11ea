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
    void HandleCountChanged(RefCounter*, uint32_t) { UpdateState(); }

    SAVED std::vector<Ref<Services::ScriptableHandle>> _handles;
    Ref<RefCountedHideBehaviour> _refCountedHideBehaviour;
    std::optional<RefCounter::Handle> _handle;
};

/// The other side: while its object is switched on, the shared counter is in use.
class GameObjectEnableRefCounter : public Behaviour {
public:
    Services::ScriptableHandle* GetRefCounter() const { return _scriptableRefCounter.Get(); }
    void SetRefCounter(Services::ScriptableHandle* counter) { _scriptableRefCounter = counter; }

    void OnEnable() override;
    void OnDisable() override;

private:
    Routine TakeHandle();

    SAVED Ref<Services::ScriptableHandle> _scriptableRefCounter;
    RoutineHandle _wait;
    std::optional<RefCounter::Handle> _handle;
};

}  // namespace Framework::Custom
