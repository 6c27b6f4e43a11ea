#include "parts/RefCountedHideBehaviour.h"

namespace Framework::Custom {

// Not in a hook: an object that begins hidden has had none when its first holder lets go.
RefCountedHideBehaviour::RefCountedHideBehaviour() { _counter.CountChanged.Add(this, &RefCountedHideBehaviour::Apply); }

void RefCountedHideBehaviour::Apply() { GetGameObject().SetActive(_counter.GetRefCount() == 0); }

void RefCountedHideBehaviour::SetActive(std::optional<RefCounter::Handle>& handle, bool active) {
    if (active)
        handle.reset();
    else if (!handle)
        handle = _counter.GetHandle();
}

void RefCountedHideBehaviour::ComeToRest() {
    if (_counter.GetRefCount() == 0) return;
    GetGameObject().SetActive(true);
    CallLater(&RefCountedHideBehaviour::Apply, 0);
}

}  // namespace Framework::Custom
