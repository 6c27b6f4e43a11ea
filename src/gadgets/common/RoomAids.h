#pragma once

#include "rooms/RoomManager.h"
#include "touch/Clickable.h"

// Small components that tie a scene to its room, or to what the device remembers.

namespace Framework::Custom {

/// Tells when the child comes to one room, and when to another one.
class SceneChangeDetector : public Behaviour {
public:
    Ref<Room> triggerRoom;
    FrameworkEvent LoadedDesiredRoom, LoadedDifferentRoom;

    void OnStart() override;

private:
    void HandleRoomLoaded(Room* room);
};

/// Puts one object at each end of the room.
class RoomEffectorHandler : public Behaviour {
public:
    Ref<Transform> leftEffector, rightEffector;

    void OnCreate() override;

private:
    void HandleRoomLoaded(Room* room);
};

/// Hides what is only there for those who build the room.
class DeactivateGameObject : public Behaviour {
public:
    std::vector<Ref<GameObject>> objectToSetActiveFalse;

    void OnStart() override;
};

/// Draws all lines below it at one place in the order.
class Karrow21PhoneSortingOrderChanger : public Behaviour {
public:
    int32_t sortingOrder = 0;

    void OnStart() override;
};

/// Remembers a text and a number on the device, for as long as the app is installed. A press of the `Clickable` beside
/// it writes them.
class PreferenceSettings : public Behaviour {
public:
    std::string key, value;
    std::string keyInt;
    int32_t valueInt = 0;
    /// Answered where nothing is remembered.
    int32_t defaultValue = 0;
    bool setOnPointerDown = true;
    // What a press writes.
    bool isString = true, isInt = false;

    WIRED void SetValue(const std::string& text);
    WIRED std::string GetValue() const;
    WIRED void SetValueInt(int number);
    WIRED int GetValueInt() const;

    void OnStart() override;

private:
    void HandleDown(DownInputData);
};

}  // namespace Framework::Custom
