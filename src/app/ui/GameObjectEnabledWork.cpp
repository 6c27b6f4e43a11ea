#include "app/ui/GameObjectEnabledWork.h"

namespace Framework::UI {

void GameObjectEnabledWork::OnStart() {
    _workingBehaviour->StateChanged.Add(this, &GameObjectEnabledWork::WorkStateChanged);
    WorkStateChanged(_workingBehaviour.Get(), _workingBehaviour->IsWorking());
}

void GameObjectEnabledWork::WorkStateChanged(WorkingBehaviour*, bool isWorking) {
    for (const ActiveState& state : isWorking ? _working : _notWorking) state.SetState();
}

}  // namespace Framework::UI
