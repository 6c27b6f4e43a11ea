#pragma once

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Whenever it is switched on, its objects appear one after another.
class AnimationChainEnableElements : public Behaviour {
public:
    std::vector<Ref<GameObject>> gameObjectsToEnable;
    float elementsPerSecond = 1;

    void OnEnable() override;
    void OnDisable() override { StopRoutine(_chainEnableCoroutine); }

private:
    Routine ChainEnableElements();

    RoutineHandle _chainEnableCoroutine;
};

}  // namespace Framework::UI
