#pragma once

#include "engine/content/Guid.h"
#include "engine/physics/BoxCollider2D.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionTransform.h"
#include "rules/actions/ActionTransformCurves.h"
#include "touch/IKeepThings.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/Socket.h"
#include "travel/MetroStationStatic.h"

namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::Custom {

/// A metro station, from which a child sends people in a train to another town of the series, and where trains from
/// there arrive. It stands where the board is, and its box is what opens the map.
///
/// A station chosen on the map calls the train, which comes, opens its doors, waits and leaves; then the other app opens.
/// All apps share the room, so whoever sits in the train arrives there with it. Whenever it goes nowhere, its riders are
/// put onto the platform. Scenes open the doors when the train has come.
class MetroHandler final : public Behaviour, public IKeepThings {
public:
    /// Where the child looks in the other town's station, from 0 to 1.
    static constexpr float CONST_metroPercentigePosition = 0.5f;

    /// A station was chosen, and its app opens once the train has left.
    bool goToApp = false;
    /// The platform, which takes what the train leaves behind.
    Ref<PlacementCollider> placementCollider;
    /// Brings in the train, on which it stands.
    Ref<ActionTransform> metroCome;
    Ref<ActionTransformCurves> metroLeave;
    /// Has an `ActionTransform` that opens it. What moves along with it stands beside it, with an action of its own.
    Ref<Clickable> door;
    GuidReference metroStationStaticGuid;
    Ref<Clickable> clickable;
    Ref<ActionAudioControl> announcementSound;
    // Kept for saves; they have no effect.
    float goToStationTime = 5, leaveStationTimer = 30;
    /// Where the train waits out of sight.
    float metroDefaultXPosition = 48.68f;
    /// From where to where on the platform those stand who were put out.
    Vector2 draggablePosAfterDiscard{7, 18};
    /// The children of its first child are the places in the train.
    Ref<Transform> socketsParent;
    Ref<Clickable> ticketMachineClickable;

    /// Counts on the board, by one while the doors are open and by five until the train comes.
    WIRED void SetTimer(int32_t remainingTime, bool decrementOne, bool goToStation);
    WIRED void GoToStation();
    WIRED void LeaveTheStation();
    WIRED void PlayAnnouncementSound();
    void OnDestinationChecked(int32_t gameId, const std::string& metroRoomName);

    /// Riders are out of reach while their train is out of sight.
    bool IsKeeping(const Draggable& thing) const override;

    void OnCreate() override;
    void OnStart() override;

private:
    // The station.
    void CanvasTap();
    void TicketMachineClickable_onPointerTap();
    void DoorPointerTap();
    void TapBehaviour();
    Routine StartTimer();
    ActionTransform* GetDoorAction() const { return door ? door->GetComponent<ActionTransform>() : nullptr; }
    void SetDoorsTouchable(bool touchable);
    void CloseDoorsSilently();
    void SetMapOpensAtTap(bool opens);

    // The train.
    void GoToStationExecuteEnd();
    void LeaveStationExecuteEnd();
    void DoorExecuteEnd() { SetDoorsTouchable(true); }
    void DoorRevertEnd() { LeaveTheStation(); }
    void PutTrainAway();
    std::vector<Socket*> GetSockets() const;
    void RemoveFromSocketAndMoveToCollider();

    // Other towns.
    void GoToApplication();
    void GiveUpJourney();
    bool IsOnItsWay() const;

    void OnRoomLoad(Rooms::Room* room);
    void OnRoomBeforeSave(Rooms::Room* room);
    void OnRoomBeforeReset();

    int32_t _remainingTime = 0;
    bool _decrementOne = false;
    bool _goToStation = false;
    bool _leaveStation = false;  // somebody has touched the door
    RoutineHandle _countdown;
    Ref<MetroStationStatic> _station;
    int32_t _checkedGameId = 0;
    std::string _checkedGameMetroRoomName;
    Ref<BoxCollider2D> _boardBoxCollider;
};

}  // namespace Framework::Custom
