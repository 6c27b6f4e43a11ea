#include "framework/managers/ManagerRunner.h"

#include "engine/core/Copy.h"
#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "framework/core/Debug.h"
#include "framework/managers/CoreAppPopupLock.h"
#include "serializer/streams/SerializationMappings.h"

namespace Framework::Core {

[[maybe_unused]] static const bool runnersStayOutside =
    FastSerializer::SerializationMappings::KeepOutOfSaves<ManagerRunner>();
namespace {
std::vector<Ref<ManagerRunner>> managerRunners;  // in the order of their creation
}

ManagerRunner* ManagerRunner::FindManagerRunner(Scene scene, bool returnAny) {
    if (scene.IsValid())
        for (const Ref<ManagerRunner>& runner : Live(managerRunners))
            if (runner->GetScene() == scene) return runner.Get();
    if (returnAny)
        for (const Ref<ManagerRunner>& runner : Live(managerRunners)) return runner.Get();
    return nullptr;
}

ManagerBase* ManagerRunner::GetManager(const Type& type) const {
    for (const Ref<ManagerBase>& manager : Live(_runtimeManagersList))
        if (&manager->GetType() == &type) return manager.Get();
    return nullptr;
}

// Life --------------------------------------------------------------------------------------------------------------

void ManagerRunner::OnCreate() {
    FastSerializer::SerializationMappings::Initialize();
    managerRunners.push_back(this);
    for (const Ref<ManagerBase>& manager : Live(instanceManagers))
        _runtimeManagersList.push_back(manager->runningCopy = &CopyAsTemplate(*manager));
    for (const Ref<ManagerBase>& manager : Live(uniqueManagers)) _runtimeManagersList.push_back(manager);
    std::stable_sort(_runtimeManagersList.begin(), _runtimeManagersList.end(),
                     [](const auto& a, const auto& b) { return a->GetOrder() < b->GetOrder(); });
    // The app that keeps the saves may end in this moment. The others are needed to begin anew without it.
    for (const Ref<ManagerBase>& manager : _runtimeManagersList)
        Guarded(manager.Get(), "HandleAwake failed", [&] { manager->HandleAwake(*this); });
    Debug::LogFramework("Manager runner awake. All managers are awake.", this);
}

void ManagerRunner::OnStart() {
    for (const Ref<ManagerBase>& manager : _runtimeManagersList) {
        if (auto* rooms = Cast<RoomManagerBase>(manager.Get())) _roomManager = rooms;
        Guarded(manager.Get(), "HandleStart failed", [&] { manager->HandleStart(*this); });
    }
    OnManagersReady();
}

void ManagerRunner::OnUpdate() {
    OnBeforeUpdate.TellAll("OnBeforeUpdate failed");
    for (const Ref<ManagerBase>& manager : _runtimeManagersList)
        if (!CoreAppPopupLock::waitForCoreAppPopup)
            Guarded(manager.Get(), "HandleUpdate failed", [&] { manager->HandleUpdate(*this); });
    if (Input::Get().IsBackPressed()) HandleBackKey();
}

void ManagerRunner::OnLateUpdate() {
    OnAfterUpdate.TellAll("OnAfterUpdate failed");
    for (const Ref<ManagerBase>& manager : _runtimeManagersList)
        Guarded(manager.Get(), "HandleLateUpdate failed", [&] { manager->HandleLateUpdate(*this); });
}

void ManagerRunner::OnDestroy() {
    std::erase_if(managerRunners, [this](const Ref<ManagerRunner>& r) { return r.GetInstanceId() == GetInstanceId(); });
    for (const Ref<ManagerBase>& manager : _runtimeManagersList)
        if (std::find(uniqueManagers.begin(), uniqueManagers.end(), manager) == uniqueManagers.end())
            DestroyNow(manager.Get());
}

void ManagerRunner::ReloadGame() {
    CoreAppPopupLock::OnFocusUnlocked.RemoveOwner(this);
    for (const Ref<ManagerBase>& manager : _runtimeManagersList) manager->HandleReloadGame();
    // What was loaded later leans on the game scene, so it goes first.
    SceneManager& scenes = World::Get().scenes;
    std::vector<Scene> loaded = scenes.GetLoaded();
    std::erase(loaded, scenes.GetPersistent());
    for (size_t i = loaded.size(); i-- > 1;) scenes.Unload(loaded[i]);
    scenes.Load(0);
}

// The app comes and goes --------------------------------------------------------------------------------------------

void ManagerRunner::HandleBackKey() {
    if (_roomManager && _roomManager->IsInMainMenu()) World::Get().Quit();
    Debug::LogFramework("Pressed device back button.", this);
}

void ManagerRunner::OnPause(bool isPaused) {
    if (isPaused)
        OnUnfocus.TellAll("OnUnfocus failed");
    else if (CoreAppPopupLock::waitForCoreAppPopup)
        CoreAppPopupLock::OnFocusUnlocked.Add(this, &ManagerRunner::HandleFocusUnlocked);
    else
        OnFocus.TellAll("OnFocus failed");
}

void ManagerRunner::HandleFocusUnlocked() {
    CoreAppPopupLock::OnFocusUnlocked.Remove(this, &ManagerRunner::HandleFocusUnlocked);
    OnFocus.TellAll("OnFocus failed");
}

// Places of the user interface --------------------------------------------------------------------------------------

Transform* ManagerRunner::GetUIParent() const {
    const auto& roots = GetScene().GetRoots();
    const auto canvas = std::find_if(roots.begin(), roots.end(), [](const GameObject* root) {
        return root->GetName() == UI_CANVAS_NAME_ON_MAIN_SCENE;
    });
    if (Transform* parent = canvas != roots.end() ? (*canvas)->GetTransform().GetChild(2) : nullptr) return parent;
    Debug::LogErrorCat(GetType().fullName,
                       " UI Parent GameObject not found! Make sure UICanvas prefab is on the main scene!");
    return nullptr;
}

Transform* ManagerRunner::GetRightUpperButtonsParent() const {
    if (const Transform* parent = GetUIParent())
        for (Transform* child : parent->GetChildren())
            if (child->GetName() == UI_RIGHT_UPPER_BUTTONS_PARENT_NAME) return child;
    Debug::LogErrorCat(GetType().fullName,
                       " Right Corner Parent GameObject not found! Make sure UICanvas prefab is on the main scene!");
    return nullptr;
}

}  // namespace Framework::Core
