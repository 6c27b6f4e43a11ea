#include "parts/RefCounterHideBehaviourScriptable.h"

namespace Framework::Custom {

void RefCounterHideBehaviourScriptable::OnStart() {
    for (const auto& handle : _handles)
        if (handle) handle->GetCounter().CountChanged.Add(this, &RefCounterHideBehaviourScriptable::HandleCountChanged);
    _refCountedHideBehaviour = GetComponent<RefCountedHideBehaviour>();
    UpdateState();
}

void RefCounterHideBehaviourScriptable::UpdateState() {
    const bool isAnyInUse = std::any_of(_handles.begin(), _handles.end(), [](const auto& handle) {
        return handle && handle->GetCounter().GetRefCount() > 0;
    });
    if (_refCountedHideBehaviour) _refCountedHideBehaviour->SetActive(_handle, !isAnyInUse);
}

void GameObjectEnableRefCounter::OnEnable() {
    StopRoutine(_wait);
    _wait = StartRoutine(TakeHandle());
}

Routine GameObjectEnableRefCounter::TakeHandle() {
    if (GetName() == "Menu Button Dad") co_return;  // it is there all the time
    co_await EndOfFrame{};
    if (_scriptableRefCounter) _handle = _scriptableRefCounter->GetHandle();
}

void GameObjectEnableRefCounter::OnDisable() {
    StopRoutine(_wait);
    _handle.reset();
}

}  // namespace Framework::Custom
