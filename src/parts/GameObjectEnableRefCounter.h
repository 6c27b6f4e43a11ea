#pragma once

#include "app/services/Handles.h"
#include "engine/core/Component.h"

namespace Framework::Custom {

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
