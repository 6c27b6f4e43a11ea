#include "app/ui/AnimateWork.h"

namespace Framework::UI {

void AnimateWork::OnStart() {
    _workingBehaviour->StateChanged.Add(this, &AnimateWork::WorkStateChanged);
    WorkStateChanged(_workingBehaviour.Get(), _workingBehaviour->IsWorking());
}

void AnimateWork::WorkStateChanged(WorkingBehaviour*, bool isWorking) {
    if (_loadingAnimator) _loadingAnimator->SetBool(_isWorkingAnimatorKey, isWorking);
}

}  // namespace Framework::UI
