#include "app/ui/AnimationChainEnableElements.h"

namespace Framework::UI {

void AnimationChainEnableElements::OnEnable() {
    for (const Ref<GameObject>& object : Live(gameObjectsToEnable)) object->SetActive(false);
    _chainEnableCoroutine = StartRoutine(ChainEnableElements());
}

Routine AnimationChainEnableElements::ChainEnableElements() {
    const std::vector<Ref<GameObject>> objects = gameObjectsToEnable;
    for (const Ref<GameObject>& object : objects) {
        if (object) object->SetActive(true);
        co_await Seconds{1 / elementsPerSecond};
    }
}

}  // namespace Framework::UI
