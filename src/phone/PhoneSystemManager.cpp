#include "phone/PhoneSystemManager.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "framework/managers/MenuManagerBase.h"
#include "online/games/AppManager.h"
#include "phone/PhoneRecords.h"
#include "phone/PhoneTaskPublisher.h"
#include "phone/PhoneUI.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {
namespace {

std::string GetOwnBundle() { return Device::Get().GetPackage().identifier; }
PhoneRecords GetPhoneRecords() { return PhoneRecords(GetManager<SaveManager>()); }
Room* GetCurrentRoom() {
    auto* rooms = FindManager<RoomManager>();
    return rooms ? rooms->GetCurrentRoom() : nullptr;
}

}  // namespace

void PhoneSystemManager::HandleStart(ManagerRunner& runner) {
    PhoneSystemManagerBase::HandleStart(runner);
    _phoneUI = FindComponent<PhoneUI>([](const PhoneUI&) { return true; });
    if (auto* rooms = runner.GetManager<RoomManager>()) {
        rooms->OnRoomLoaded.Add(this, &PhoneSystemManager::RoomLoaded);
        rooms->OnBeforeReset.Add(this, &PhoneSystemManager::BeforeReset);
        rooms->OnBeforeSave.Add(this, [this] { _isSaving = true; });
        rooms->OnSimpleUnfocusFocus.Add(this, &PhoneSystemManager::EndSaving);
    }
    if (auto* gifts = runner.GetManager<DailyGiftManagerBase>())
        gifts->OnWindowShow.Add(this, &PhoneSystemManager::HidePhoneUI);
    HidePhoneUI();
    // Last of all: the disk may be full. The next start tries it again.
    Preferences& preferences = Device::Get().GetPreferences();
    if (preferences.Has(GetOwnBundle())) return;
    GetPhoneRecords().SetShowMainMenuPhoneNotification(showMainMenuPhoneNotification);
    preferences.SetText(GetOwnBundle(), "started");
}

void PhoneSystemManager::HandleReloadGame() {
    OnVehicleTaskStarted.Clear();
    OnVehicleTaskBecameActive.Clear();
    OnVehicleTaskEnded.Clear();
}

void PhoneSystemManager::BeforeReset() {
    EndActiveTask();
    GetPhoneRecords().DeletePhoneTasks();
    GetPhoneRecords().RemoveQueuedTaskId();
}

// What begins when ----------------------------------------------------------------------------------------------------

void PhoneSystemManager::RoomLoaded(Room* room) {
    _isSaving = _hasEndedMeanwhile = false;
    _isRoadFree = true;
    EndActiveTask();
    EnablePhoneButton();
    if (room->RoomType == Room::RoomTypes::MainMenu) PhoneTaskPublisher(*room).Publish(data.Get());
    if (_phoneUI) _phoneUI->HideOnSceneNavigationUI();
    if (room->RoomType == Room::RoomTypes::Entrance) CheckIfAnyTaskShouldStart();
}

void PhoneSystemManager::CheckIfAnyTaskShouldStart() {
    SearchVehicleTaskOnSaveScene();
    if (!_currentlyStartedTask) StartWhatWaits();
}

void PhoneSystemManager::SearchVehicleTaskOnSaveScene() {
    _currentlyStartedTask = nullptr;
    for (ShareableVehicleTask* vehicle : World::Get().scenes.FindAll<ShareableVehicleTask>()) {
        if (!vehicle->IsUnderWay()) continue;
        SetActiveTask(vehicle);
        if (_phoneUI)
            _phoneUI->ShowOnSceneNavigationUI(vehicle->navigateToOtherAppsMode !=
                                              ShareableVehicleTask::NavigateToOtherAppsMode::None);
        return DisablePhoneButton();
    }
}

/// Vehicles that this version of the app lacks are forgotten, or nothing would ever begin again.
void PhoneSystemManager::StartNextJsonTask() {
    PhoneRecords records = GetPhoneRecords();
    while (const auto next = records.GetNextTaskForCurrentGame()) {
        if (FindVehicle(next->taskId) || IsTaskOnDisk(next->taskId)) {
            const auto* apps = FindManager<AppManager>();
            if (IShareableTask* running = _currentlyStartedTask.Get(); running && apps) {
                CancelActiveTask();
                running->Execute(apps->GetGameIdFromIdentifier(GetOwnBundle()));
            }
            if (StartTask(next->taskId, next->bundleId)) return;
        }
        records.EndShareableTask(next->taskId, next->bundleId);
    }
}

void PhoneSystemManager::CheckForQueuedTasks() {
    PhoneRecords records = GetPhoneRecords();
    const std::string taskId = records.GetQueuedTaskId();
    if (taskId.empty()) return;
    records.RemoveQueuedTaskId();
    StartTask(taskId, GetOwnBundle());
}

void PhoneSystemManager::StartWhatWaits() {
    if (!_isRoadFree) return;
    // What begins now would be saved in the middle of its way.
    if (_isSaving) {
        _hasEndedMeanwhile = true;
        return;
    }
    if (_currentlyStartedTask && !GetActiveVehicle()) return;  // a game goes on
    if (HasScheduledTask()) StartNextJsonTask();
    if (!_currentlyStartedTask) CheckForQueuedTasks();
}

void PhoneSystemManager::ListenToEnd(ShareableVehicleTask& vehicle) {
    vehicle.OnTaskEnded.Remove(this, &PhoneSystemManager::VehicleEnded);
    vehicle.OnTaskEnded.Add(this, &PhoneSystemManager::VehicleEnded);
}

void PhoneSystemManager::VehicleEnded(ShareableVehicleTaskBase* vehicle) {
    vehicle->OnTaskEnded.Remove(this, &PhoneSystemManager::VehicleEnded);
    OnVehicleTaskEnded();
    if (!_currentlyStartedTask || GetActiveVehicle() == vehicle) EnablePhoneButton();
    StartWhatWaits();
}

void PhoneSystemManager::SetRoadFree(bool isFree) {
    if (std::exchange(_isRoadFree, isFree) != isFree) StartWhatWaits();
}

void PhoneSystemManager::EndSaving() {
    _isSaving = false;
    if (std::exchange(_hasEndedMeanwhile, false)) StartWhatWaits();
}

// Tasks ---------------------------------------------------------------------------------------------------------------

ShareableVehicleTask* PhoneSystemManager::GetActiveVehicle() const {
    return dynamic_cast<ShareableVehicleTask*>(_currentlyStartedTask.Get());
}

ShareableVehicleTask* PhoneSystemManager::FindVehicle(const std::string& taskId) const {
    for (ShareableVehicleTask* vehicle : World::Get().scenes.FindAll<ShareableVehicleTask>())
        if (vehicle->GetTaskName() == taskId) return vehicle;
    return nullptr;
}

IShareableTask* PhoneSystemManager::StartTask(const std::string& taskId, const std::string& bundleId) {
    ShareableVehicleTask* vehicle = FindVehicle(taskId);
    IShareableTask* task = vehicle;
    if (!vehicle) {
        GameObject* object = LoadTaskGameObject(taskId);
        if (!object) return nullptr;
        task = object->GetComponent<IShareableTask>();
        if (!task) {
            Object::DestroyNow(object);
            return nullptr;
        }
        // Games have a place of their own.
        const bool isLoose = !object->GetTransform().GetParent();
        if (const Room* room = GetCurrentRoom(); room && room->IsLoaded() && isLoose)
            World::Get().scenes.MoveToScene(*object, room->GetSaveScene());
        vehicle = dynamic_cast<ShareableVehicleTask*>(task);
    }
    DisablePhoneButton();
    HidePhoneUI();
    if (vehicle && !_isRoadFree) {
        // Noted like one that was called in another room: it comes also where the child leaves, or the power goes.
        PrepareTask(taskId, bundleId);
        return nullptr;
    }
    if (vehicle) vehicle->MoveToInitialPosition();
    _currentlyStartedTask = task;
    const auto* apps = FindManager<AppManager>();
    task->Execute(apps ? apps->GetGameIdFromIdentifier(bundleId) : 0);
    if (_phoneUI) _phoneUI->SetActiveTask(task);
    if (vehicle) {
        OnVehicleTaskStarted(vehicle);
        ListenToEnd(*vehicle);
    }
    DisablePhoneButton();
    return task;
}

void PhoneSystemManager::PrepareTask(const std::string& taskId, const std::string&) {
    GetPhoneRecords().SetQueuedTaskId(taskId);
}

void PhoneSystemManager::SetActiveTask(IShareableTask* task) {
    _currentlyStartedTask = task;
    if (_phoneUI) _phoneUI->SetActiveTask(task);
    ShareableVehicleTask* vehicle = GetActiveVehicle();
    if (!vehicle) return;
    OnVehicleTaskBecameActive(vehicle);
    ListenToEnd(*vehicle);
}

void PhoneSystemManager::EndActiveTask() { _currentlyStartedTask = nullptr; }

void PhoneSystemManager::CancelActiveTask() {
    if (ShareableVehicleTask* vehicle = GetActiveVehicle()) ListenToEnd(*vehicle);
    EndActiveTask();
}

void PhoneSystemManager::EndJsonTask(const std::string& taskId, const std::string& bundleId) {
    GetPhoneRecords().EndShareableTask(taskId, bundleId);
}
void PhoneSystemManager::AddTaskInfoToJsonQueue(const std::string& taskId, const std::string& bundleId) {
    GetPhoneRecords().SaveVehicleTaskInfo(taskId, bundleId);
}

bool PhoneSystemManager::HasScheduledTask() const {
    const PhoneRecords records = GetPhoneRecords();
    return records.GetNextTaskForCurrentGame() || !records.GetQueuedTaskId().empty();
}
bool PhoneSystemManager::IsTaskOnDisk(const std::string& taskId) const {
    return GetPhoneRecords().PhoneTaskExistsOnDisk(taskId);
}
bool PhoneSystemManager::IsTaskActiveInJson(const std::string& taskId) const {
    const auto infos = GetPhoneRecords().GetShareableVehicleTasksInfos();
    return std::any_of(infos.begin(), infos.end(), [&](const auto& info) { return info.taskId == taskId; });
}
bool PhoneSystemManager::IsTaskUnderWay(const std::string& taskId) const {
    return GetPhoneRecords().IsTaskUnderWay(taskId);
}
bool PhoneSystemManager::IsTaskActiveInCurrentGame(const std::string& taskId) const {
    return _currentlyStartedTask && _currentlyStartedTask->GetTaskName() == taskId;
}

const std::vector<PhoneTaskInfo>& PhoneSystemManager::GetDataTasks() const {
    static const std::vector<PhoneTaskInfo> none;
    return data ? data->tasks : none;
}
std::vector<ShareableVehicleTaskInfoJSON> PhoneSystemManager::GetJsonTasks() const {
    return GetPhoneRecords().GetPhoneTasks();
}

GameObject* PhoneSystemManager::LoadTaskGameObject(const std::string& taskId) {
    const Room* room = GetCurrentRoom();
    return room ? room->GetRoomSaver().LoadShareableTask(taskId, showFrameworkLogs) : nullptr;
}

Sprite* PhoneSystemManager::LoadTaskSprite(const std::string& taskId) {
    Ref<Sprite>& icon = _icons[taskId];
    if (icon) return icon.Get();
    const Room* room = GetCurrentRoom();
    if (Texture2D* picture = room ? room->GetRoomSaver().LoadShareableTaskTexture(taskId) : nullptr) {
        icon = Sprite::Create(picture, Vector2(CreteSpritesPivot, CreteSpritesPivot));
        return icon.Get();
    }
    Sprite* own = nullptr;
    for (const PhoneTaskInfo& task : GetDataTasks()) {
        if (task.taskId != taskId) continue;
        if (task.Icon)
            own = task.Icon.Get();
        else
            Debug::LogWarningCat("Missing texture for ", taskId);
    }
    return own;
}

std::vector<Sprite*> PhoneSystemManager::LoadTasksSprites() {
    std::vector<Sprite*> icons;
    if (const Room* room = GetCurrentRoom())
        for (Texture2D* picture : room->GetRoomSaver().LoadShareableTasksTextures())
            icons.push_back(Sprite::Create(picture, Vector2(CreteSpritesPivot, CreteSpritesPivot)));
    return icons;
}

// The phone -----------------------------------------------------------------------------------------------------------

bool PhoneSystemManager::IsPhoneVisible() const { return _phoneUI && _phoneUI->IsVisible(); }
void PhoneSystemManager::ShowPhoneUI() {
    if (_phoneUI) _phoneUI->Show();
}
void PhoneSystemManager::HidePhoneUI() {
    if (_phoneUI) _phoneUI->Hide();
}
const std::vector<std::string>& PhoneSystemManager::GetNotificationTaskIds() const {
    static const std::vector<std::string> none;
    return _phoneUI ? _phoneUI->notificationTaskIds : none;
}
void PhoneSystemManager::EnablePhoneButton() {
    if (auto* menus = FindManager<MenuManagerBase>()) menus->EnablePhoneButton();
}
void PhoneSystemManager::DisablePhoneButton() {
    if (auto* menus = FindManager<MenuManagerBase>()) menus->DisablePhoneButton();
}

}  // namespace Framework::Custom
