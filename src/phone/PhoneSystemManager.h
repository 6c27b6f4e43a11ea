#pragma once

#include <map>

#include "framework/managers/PhoneSystemManagerBase.h"
#include "phone/IShareableTask.h"
#include "phone/PhoneSystemManagerData.h"
#include "rooms/Room.h"

namespace Framework::Custom {

class PhoneUI;
class ShareableVehicleTask;
class ShareableVehicleTaskBase;

/// Owns what the toy phone has called. One task runs at a time: a vehicle in the street, or a game on the phone.
///
/// The main menu publishes this app's tasks as files that the phones of all apps of the group read. In the street the
/// first of these begins: a vehicle that still waits there, one that another app has sent, what the child has chosen in
/// another room. Whatever ends lets the next one begin.
class PhoneSystemManager : public PhoneSystemManagerBase {
public:
    /// Of the icons' sprites.
    static constexpr float CreteSpritesPivot = 0.5f;

    Ref<PhoneSystemManagerData> data;
    /// The phone button has a dot when the app is played for the first time.
    bool showMainMenuPhoneNotification = false;
    /// Lists the shared folder with each vehicle that comes from there.
    bool showFrameworkLogs = true;

    Event<ShareableVehicleTask*> OnVehicleTaskStarted, OnVehicleTaskBecameActive;
    Event<> OnVehicleTaskEnded;

    /// None until the game scene is there, and where it has no phone.
    PhoneUI* GetPhoneUI() const { return _phoneUI.Get(); }
    IShareableTask* GetCurrentlyStartedTask() const { return _currentlyStartedTask.Get(); }
    /// The same, if it is a vehicle.
    ShareableVehicleTask* GetActiveVehicle() const;

    // Tasks by their ids; apps by their bundle identifiers. -----------------------------------------------------------

    /// Begins it in this room, for that app. None, and no change, where nobody has published it; none also for a vehicle
    /// that waits until the road is free.
    IShareableTask* StartTask(const std::string& taskId, const std::string& bundleId);
    /// It begins when the child comes to the street.
    void PrepareTask(const std::string& taskId, const std::string& bundleId);
    /// It runs already.
    void SetActiveTask(IShareableTask* task);
    /// The phone is free for another one. The vehicle or game stays as it is.
    void EndActiveTask();
    /// The same, but the end of the vehicle is still heard.
    void CancelActiveTask();
    /// A vehicle that another app has sent here has arrived.
    void EndJsonTask(const std::string& taskId, const std::string& bundleId);
    /// Sends a vehicle to another app.
    void AddTaskInfoToJsonQueue(const std::string& taskId, const std::string& bundleId);
    /// Off while something else drives through the street: vehicles that are called meanwhile come after it.
    void SetRoadFree(bool isFree);
    /// A vehicle that stands in the street, on its way or waiting, becomes the active task.
    void SearchVehicleTaskOnSaveScene();

    bool HasScheduledTask() const override;
    bool IsTaskOnDisk(const std::string& taskId) const;
    /// Whether it is on its way to this app.
    bool IsTaskActiveInJson(const std::string& taskId) const;
    /// The same for any app.
    bool IsTaskUnderWay(const std::string& taskId) const;
    bool IsTaskActiveInCurrentGame(const std::string& taskId) const;

    const std::vector<PhoneTaskInfo>& GetDataTasks() const;
    std::vector<ShareableVehicleTaskInfoJSON> GetJsonTasks() const;
    /// None without a file.
    GameObject* LoadTaskGameObject(const std::string& taskId);
    /// The task's icon, as its own app has published it; or none.
    Sprite* LoadTaskSprite(const std::string& taskId);
    /// Those of all tasks that any app has published, made anew at each call.
    std::vector<Sprite*> LoadTasksSprites();

    // The phone and its button in the menus.
    bool IsPhoneVisible() const override;
    WIRED void ShowPhoneUI() override;
    WIRED void HidePhoneUI() override;
    const std::vector<std::string>& GetNotificationTaskIds() const override;
    void EnablePhoneButton();
    void DisablePhoneButton();

    void HandleStart(ManagerRunner& runner) override;
    void HandleReloadGame() override;

private:
    void RoomLoaded(Room* room);
    void BeforeReset();
    void CheckIfAnyTaskShouldStart();
    void StartNextJsonTask();
    void CheckForQueuedTasks();
    void ListenToEnd(ShareableVehicleTask& vehicle);
    void VehicleEnded(ShareableVehicleTaskBase* vehicle);
    void StartWhatWaits();
    void EndSaving();
    /// The one of that task that stands in the street, or none.
    ShareableVehicleTask* FindVehicle(const std::string& taskId) const;

    Ref<PhoneUI> _phoneUI;
    Ref<IShareableTask> _currentlyStartedTask;
    std::map<std::string, Ref<Sprite>> _icons;  // by task
    bool _isRoadFree = true;
    bool _isSaving = false;  // until the room is played in again
    bool _hasEndedMeanwhile = false;
};

}  // namespace Framework::Custom
