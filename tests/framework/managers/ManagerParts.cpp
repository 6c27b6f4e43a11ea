#include "framework/managers/ManagerParts.h"

#include "engine/graphics/Camera.h"
#include "framework/managers/CoreAppPopupLock.h"

using namespace Framework::Core;

void NotingManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    Note("awake");
}

void NotingManager::HandleUpdate(ManagerRunner&) {
    Note("update");
    ++updates;
    if (locks) CoreAppPopupLock::waitForCoreAppPopup = true;
}

void TestRooms::MoveCamera(float worldXTarget, float) {
    Camera::GetMain()->GetTransform().SetX(std::clamp(worldXTarget, -farthest, farthest));
}

void TestSaves::SaveFreemiumFeatureJson() {
    file = std::to_string(hearts) + " " + std::to_string(stars) + " " + std::to_string(fuel) + " " +
           std::to_string(diamonds);
}

ManagerRunner& SpawnRunner(std::vector<Ref<ManagerBase>> managers, std::vector<Ref<ManagerBase>> copied) {
    GameObject& object = GameObject::Create("runner");
    object.SetActive(false);
    auto& runner = object.AddComponent<ManagerRunner>();
    runner.uniqueManagers = std::move(managers);
    runner.instanceManagers = std::move(copied);
    object.SetActive(true);
    return runner;
}
