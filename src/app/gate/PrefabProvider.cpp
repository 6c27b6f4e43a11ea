/*
 * Shares one load of the template among its callers by keeping the task until Unload.
 */
#include "app/gate/PrefabProvider.h"

#include "engine/content/Resources.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

Task<Ref<GameObject>> PrefabProvider::LoadPrefabAsync(CancellationToken token) {
    const TaskStatus status = _task.GetStatus();
    // A failed load is kept, so later callers get the same error until Unload; a cancelled one, or
    // one that found nothing, is begun anew.
    const bool isKept = !_task.IsEmpty() && (status == TaskStatus::Running || status == TaskStatus::Failed ||
                                             (status == TaskStatus::Done && _task.GetResult()));
    if (!isKept) _task = Load(_fallbackSetup.ResourcesKey, std::move(token));
    return _task;
}

// The key is taken by value, since the coroutine can outlast the call that began it.
Task<Ref<GameObject>> PrefabProvider::Load(std::string key, CancellationToken token) {
    const ResourceRequest<GameObject> request = Resources::Get().LoadLater<GameObject>(key);
    while (!request.IsDone()) co_await NextFrame{};
    token.ThrowIfCancelled();  // the template stays: others may show it
    if (!request.GetAsset()) Debug::LogError("Could not load " + key + " from resources!");
    co_return request.GetAsset();
}

void PrefabProvider::Unload() { _task = {}; }

}  // namespace Framework::Custom
