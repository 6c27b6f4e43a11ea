#pragma once

#include "app/ui/WorkingBehaviour.h"
#include "engine/core/GameObject.h"

namespace Framework::UI {

/// Switches objects on and off as a view becomes busy, and when it is done.
class GameObjectEnabledWork : public Behaviour {
public:
    struct RECORD ActiveState {
        Ref<GameObject> Target;
        bool State = false;

        void SetState() const {
            if (Target) Target->SetActive(State);
        }
    };
    Ref<WorkingBehaviour> _workingBehaviour;
    std::vector<ActiveState> _working, _notWorking;

    void OnStart() override;

private:
    void WorkStateChanged(WorkingBehaviour* sender, bool isWorking);
};

}  // namespace Framework::UI
