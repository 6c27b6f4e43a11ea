#pragma once

#include "phone/vehicles/ShareableVehicleTaskBase.h"

namespace Framework::Custom {

/// A vehicle that the phone has called: it comes in from the left, waits while the child plays with it, and leaves on
/// the right. There its task ends, or goes over to another app with all who sit in it.
///
/// `vehicleState` tells how far it is, also in saves. One that is on its way when the room is saved arrives at once.
/// Each kind of vehicle says where it stops and what opens then, and calls the operations of this class for the rest.
class ShareableVehicleTask : public ShareableVehicleTaskBase {
public:
    void Execute(int32_t newGameId) override;
    void Revert() override;
    void Stop(bool playBrakesSound) override;
    void End() override;
    /// Something of it may be seen there: it comes, waits or leaves.
    virtual bool IsInStreet() const { return IsUnderWay() || _isDrivingOut; }
    /// It leaves for good.
    void Cancel() { vehicleState = State::Cancel; }

    /// Drives out for that app.
    virtual void GoToEndPosition(int32_t newGameId);
    /// Drives out now; the view may follow one that goes to another app.
    virtual void GoToEndPosition(bool tweenCamera);
    /// Closes the people's drawer, and leaves when the view is back.
    void StartLeaveTheSceneProcess() override;

    void OnCreate() override;
    void OnStart() override;

protected:
    virtual void TransitionFromStartToExecute();
    virtual void TransitionFromWait();
    virtual void TransitionFromLeftAndCancelToStart();
    /// It stands where it waits; where it drove back to; outside of the street.
    virtual void Tweener_ExecuteTaskComplete();
    virtual void Tweener_RevertTaskComplete();
    virtual void Tweener_GoToEndPositionComplete();
    /// What the latter does for vehicles that lead to other apps: it opens the one that this task is for.
    void LeaveForApp();
    virtual void RoomManager_OnRoomLoaded(Room* room);
    virtual void RoomManager_OnRoomBeforeSave(Room* room);

    /// It will stop where the child looks.
    void StopInView();
    /// Begins the way out. A save ends it early.
    virtual void TweenVehicle(float gotoX);
    /// The same without the view, for those who leave on either side.
    void DriveOut(float gotoX);
    void StopVehicleTween();
    /// The people's drawer. False if it was not open.
    static bool CloseDrawer();
    /// Who comes with the vehicle is not in the street as well.
    void DestroyDuplicateCharacters();

private:
    Tween Drive(float gotoX);
    void ComeIntoView();

    bool _isDrivingOut = false;
};

}  // namespace Framework::Custom
