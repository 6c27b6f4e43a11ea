#include "parts/RefCounterHideBehaviourScriptable.h"

namespace Framework::Custom {

void RefCounterHideBehaviourScriptable::OnStart() {
    for (const auto& handle : Live(_handles))
        handle->GetCounter().CountChanged.Add(this, &RefCounterHideBehaviourScriptable::UpdateState);
    _refCountedHideBehaviour = GetComponent<RefCountedHideBehaviour>();
    UpdateState();
}

void RefCounterHideBehaviourScriptable::UpdateState() {
    const bool isAnyInUse = std::any_of(_handles.begin(), _handles.end(), [](const auto& handle) {
        return handle && handle->GetCounter().GetRefCount() > 0;
    });
    if (_refCountedHideBehaviour) _refCountedHideBehaviour->SetActive(_handle, !isAnyInUse);
}

}  // namespace Framework::Custom
