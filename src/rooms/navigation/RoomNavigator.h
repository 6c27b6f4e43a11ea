#pragma once

#include "rooms/RoomManager.h"
#include "rooms/navigation/NavigatorBase.h"
#include "touch/Clickable.h"
#include "touch/Zone.h"

namespace Framework::Core::Rooms {

/// A door to another room. A tap opens it, and so does a thing that is held in it for a second. What the child holds
/// then comes along.
class RoomNavigator : public NavigatorBase {
public:
    static constexpr float clickDelayDuration = 0.25f;

    Ref<Room> goToRoom;
    /// Off: the other room chooses where the camera starts.
    bool overrideRoomStartLocation = true;
    /// From 0 at the other room's left to 1 at its right limit.
    float startLocation = 0;
    /// What else opens it at a tap: the whole door behind the arrow.
    Ref<Clickable> door;

    /// A door was used somewhere else than in the main menu. Whoever acts on it clears it.
    static inline bool NavigationHasBeenMade = false;

    /// Opens the door after the time that the tap takes to be seen.
    void LoadRoom();
    void LoadRoom(float customDelay);
    void CancelLoadRoom();
    virtual void Navigate();
    void GoToRoom();

    // What comes along, for doors that gather it themselves.
    virtual void AddToTransferList(IInput* input);
    virtual void RemoveFromTransferList(IInput* input);
    virtual void ClearItemsTransferList();

    void OnCreate() override;
    void OnStart() override;

protected:
    virtual void Zone_onDraggableEnter(ZoneEventData& zoneData, DraggableEventData& draggableData);
    virtual void Zone_onDraggableExit(ZoneEventData& zoneData, DraggableEventData& draggableData);
    /// Who stood before the door when the finger came is held in it once the finger is there, too.
    void Zone_onDraggableDrag(ZoneEventData& zoneData, DraggableEventData& draggableData);
    virtual void RoomManager_OnBeforeSave(Room* room);
    virtual void RoomManager_OnSimpleUnfocusFocus();
    virtual void TransferItems();
    virtual void Clickable_onPointerDown(DownInputData data);
    virtual Routine IE_PrepareRoomChange();

    Ref<Managers::RoomManager> RoomManager;
    Ref<SaveManager> saveManager;
    Ref<InputManager> inputManager;
    Ref<Zone> zone;
    Ref<Clickable> clickable;
    Ref<Room> currentRoom;  // in which the door stands
    std::vector<Ref<IInput>> savedInputs;
    std::string gotToRoomName;

private:
    void Door_onPointerDown(DownInputData data);
    void UnhookZone();
};

}  // namespace Framework::Core::Rooms
