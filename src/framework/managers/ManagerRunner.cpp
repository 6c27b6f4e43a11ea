#include "framework/managers/ManagerRunner.h"

namespace Framework::Core {
namespace {
std::vector<Ref<ManagerRunner>> managerRunners;  // in the order of their creation
}

ManagerRunner* ManagerRunner::FindManagerRunner(Scene scene, bool returnAny) {
    if (scene.IsValid())
        for (const Ref<ManagerRunner>& runner : managerRunners)
            if (runner && runner->GetScene() == scene) return runner.Get();
    if (returnAny)
        for (const Ref<ManagerRunner>& runner : managerRunners)
            if (runner) return runner.Get();
    return nullptr;
}

void ManagerRunner::OnCreate() { managerRunners.push_back(this); }
void ManagerRunner::OnDestroy() {
    std::erase_if(managerRunners, [this](const Ref<ManagerRunner>& r) { return r.GetInstanceId() == GetInstanceId(); });
}

}  // namespace Framework::Core
