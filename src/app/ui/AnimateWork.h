#pragma once

#include "app/ui/WorkingBehaviour.h"
#include "engine/animation/Animator.h"

namespace Framework::UI {

/// Shows with an animation that a view is busy.
class AnimateWork : public Behaviour {
public:
    Ref<WorkingBehaviour> _workingBehaviour;
    Ref<Animator> _loadingAnimator;
    /// The switch that is on meanwhile.
    std::string _isWorkingAnimatorKey = "IsLoading";

    void OnStart() override;

private:
    void WorkStateChanged(WorkingBehaviour* sender, bool isWorking);
};

}  // namespace Framework::UI
