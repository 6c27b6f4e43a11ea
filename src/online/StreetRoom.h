#pragma once

#include "online/games/AppManager.h"
#include "rooms/Room.h"

namespace Framework::Core::Rooms {

/// One long street that the apps of the series share. Each has its own stretch, one behind the other, and a child sees
/// as far as the last app that is published or installed. Doors and saves know a place by the part of this app's own
/// stretch, so that it stays where it is when the street grows.
class StreetRoom : public Room {
public:
    struct RECORD RoomSettingOverride {
        int32_t gameId = 0;
        /// The street's left and right end where this app is the last one.
        Vector2 roomLimits;
        /// Where the camera starts in this app, from 0 at the left to 1 at the right limit.
        float cameraPositionInRoom = 0;
    };
    std::vector<RoomSettingOverride> roomSettingOverrides;

    void InitializeRoom(RoomManager& roomManager) override;

    /// From a part of this app's stretch to the part of the whole street, and from a place to the former.
    float CalculateRealPositionPercentage(float percentage) const override;
    float CalculateRealPercentageFromPosition(float worldX) const override;
    // The same without regard to apps.
    float CalculatePositionFromPercentage(Vector2 limits, float percentage) const {
        return LeftLimit + (limits.y - limits.x) * percentage;
    }
    float CalculatePercentageFromPosition(float worldX) const {
        return (worldX - LeftLimit) / (RightLimit - LeftLimit);
    }

private:
    /// Ends the street where its last app does.
    void RoomBeforeLoad(Room* room);
    const RoomSettingOverride* FindOwn() const;

    Ref<RoomManager> _roomManager;
    Ref<AppManager> _appManager;
};

}  // namespace Framework::Core::Rooms
