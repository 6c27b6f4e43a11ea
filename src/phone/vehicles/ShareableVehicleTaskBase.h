#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/tween/Tween.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/sound/AudioController.h"
#include "online/games/AppManager.h"
#include "parts/DrivingMotion.h"
#include "phone/IShareableTask.h"
#include "phone/PhoneSystemManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

/// What all vehicles that the phone calls have in common: how they sound, shake and turn their wheels, where the street
/// begins and ends for them, and how they go over to another app. What they do when is told by `ShareableVehicleTask`.
class ShareableVehicleTaskBase : public Behaviour, public IShareableTask {
public:
    static constexpr float VEHICLE_TWEEN_SPEED = 20;  // units a second
    /// The people's drawer closes first, and the view is back where the vehicle stands.
    static constexpr float WAIT_IF_CHAR_MENU_OPENED = 0.5f;
    static constexpr float CAMERA_TWEEN_SPEED = 1;  // seconds

    // Both are stored.
    enum class State { Start = 0, Execute = 1, Wait = 2, LeaveForAnotherGame = 3, Left = 4, Cancel = 5 };
    enum class NavigateToOtherAppsMode { AfterSceneUI = 0, AfterSelected = 1, None = 2 };

    // Each happening is told in code first, then to designers: the vehicle begins something, waits, was stopped, drives
    // back, is back, and is done here.
    using VehicleEvent = Event<ShareableVehicleTaskBase*>;
    VehicleEvent OnExecuteStarted, OnExecuteEnded, OnStopped, OnRevertStarted, OnRevertEnded, OnTaskEnded;
    FrameworkEventTransform ExecuteStarted, ExecuteEnded, Stopped, RevertStarted, RevertEnded, TaskEnded;

    /// Where it stops to wait.
    float gotoPositionX = 0;
    /// How it goes to another app; with `None` it never does.
    NavigateToOtherAppsMode navigateToOtherAppsMode = NavigateToOtherAppsMode::AfterSceneUI;
    /// Shakes on the way, and these turn.
    Ref<GameObject> body, frontWheel, rearWheel;
    Ref<AudioClip> engineSound, hornSound, brakesSound;

    State GetVehicleState() const { return vehicleState; }
    bool IsDriving() const { return taskTween.IsActive(); }
    /// On its way, or waiting.
    bool IsUnderWay() const {
        return vehicleState == State::Execute || vehicleState == State::Wait ||
               vehicleState == State::LeaveForAnotherGame;
    }
    /// The app that it is for, by its number in the catalogue; 0 is this one.
    int32_t GetGameId() const { return gameId; }
    void SetGameId(int32_t newGameId) { gameId = newGameId; }
    ShareableTag* GetTaskId() const override;

    // Just outside of the street, on the left and on the right.
    float GetInitialPosition() const;
    float GetFinalPosition() const;

    /// Leaves the street, whatever has to happen first: the child has sent it away.
    virtual void StartLeaveTheSceneProcess() = 0;
    virtual void LeaveScene() = 0;
    /// Everybody gets out.
    virtual void DiscardSockets() = 0;
    virtual void SetupForLeavingScene();
    /// Beside the street, ready to come in. In any other room nothing happens.
    virtual void MoveToInitialPosition();
    /// On the other side, and done here.
    void MoveToEndPosition();

    virtual void StartMovingAnimation();
    virtual void StopMovingAnimation();
    void PlayEngineSound();
    void StopEngineSound();
    void PlayHornSound() { PlayClip(hornSound); }
    void PlayBrakeskSound() { PlayClip(brakesSound); }

    void OnCreate() override;

protected:
    static constexpr float SHAKE_STRENGTH = 0.025f;
    static constexpr int STREET_SORTING_ORDER = 30000;  // in front of everybody on the pavement

    bool IsInEntrance() const;
    bool IsTaskForCurrentGame() const;
    /// A waiting vehicle that this app finds becomes what the phone is busy with.
    virtual void SetupPhoneAfterLoad();
    /// Opens the other app, in its street.
    virtual void NavigateToApp(int32_t targetGameId);
    /// The other app will find the vehicle beside its street.
    virtual void AddTaskToJson();
    /// The view follows to the end of the street.
    virtual void TweenCamera(float gotoX);

    // The phone, as far as it is about this vehicle. Where there is none, nothing happens.
    void ShowNavigator();
    void HideNavigator();
    /// Its task in the common save has been done.
    void EndJsonTask();
    /// The phone is free again, if it was busy with this vehicle.
    void EndActiveTask();

    void DispatchOnExecuteStarted() { Dispatch(OnExecuteStarted, ExecuteStarted); }
    void DispatchOnExecuteEnded() { Dispatch(OnExecuteEnded, ExecuteEnded); }
    void DispatchOnStopped() { Dispatch(OnStopped, Stopped); }
    void DispatchOnRevertStarted() { Dispatch(OnRevertStarted, RevertStarted); }
    void DispatchOnRevertEnded() { Dispatch(OnRevertEnded, RevertEnded); }
    void DispatchOnTaskEnded() { Dispatch(OnTaskEnded, TaskEnded); }

    /// Heard everywhere alike, once or until it is stopped.
    AudioController* PlayClip(const Ref<AudioClip>& clip, bool loop = false, float volume = 1);

    Ref<RoomManager> roomManager;
    Ref<PhoneSystemManager> phoneSystemManager;
    Ref<AppManager> appManager;
    SAVED State vehicleState = State::Start;
    SAVED int32_t gameId = 0;
    Tween taskTween;  // the way that it is on

private:
    void Dispatch(const VehicleEvent& event, const FrameworkEventTransform& wired);
    float GetWidth() const;

    Ref<AudioController> _engineAudioController;
    DrivingMotion _motion;
};

}  // namespace Framework::Custom
