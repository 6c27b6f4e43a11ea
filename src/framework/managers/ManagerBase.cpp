#include "framework/managers/ManagerBase.h"

#include "framework/managers/ManagerRunner.h"
#include "serializer/streams/SerializationMappings.h"

namespace Framework::Core::Managers {

[[maybe_unused]] static const bool managersStayOutside =
    FastSerializer::SerializationMappings::KeepOutOfSaves<ManagerBase>();

void ManagerBase::HandleAwake(ManagerRunner& runner) { managerRunner = &runner; }
void ManagerBase::HandleStart(ManagerRunner& runner) { managerRunner = &runner; }
void ManagerBase::HandleUpdate(ManagerRunner& runner) { managerRunner = &runner; }
void ManagerBase::HandleLateUpdate(ManagerRunner& runner) { managerRunner = &runner; }

const std::vector<Ref<ManagerBase>>& ManagerBase::GetAllRunning() {
    static const std::vector<Ref<ManagerBase>> none;
    const ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    return runner ? runner->GetRuntimeManagers() : none;
}

ManagerRunner* ManagerBase::GetManagerRunner() const { return managerRunner.Get(); }

}  // namespace Framework::Core::Managers
