#include "app/LoadingScreenPrefabLoader.h"

#include "engine/core/Copy.h"

namespace Framework::Core::App {

void LoadingScreenPrefabLoader::OnCreate() {
    TrySetInstance();
    if (_instance) _instance->GetTransform().SetLocalX(0);
}

void LoadingScreenPrefabLoader::TrySetInstance() {
    if (_instance) return;
    const GameObject* original = KarrowLoading ? KarrowLoading.Get() : HalcyraLoading.Get();
    if (!original) return;
    _instance = &Copy(*original, GetTransform());
    _instance->GetTransform().SetLocalScale({});
}

}  // namespace Framework::Core::App
