#pragma once

#include <string>

#include "engine/device/DateTime.h"
#include "framework/core/Tags.h"
#include "rooms/Room.h"

namespace Framework::Core::Sharing {

/// One of several copies of a shared object: it remembers when it was saved last, so that the newest can stay.
class ShareableClone : public Behaviour {
public:
    /// The app in which it was loaded.
    const std::string& GetBundleId() const { return _bundleId; }
    DateTime GetLastSaved() const { return DateTime(_lastSaved); }
    /// Who it is; copies of one object have equal tags.
    virtual Framework::Core::ShareableTag* GetShareableTag() const = 0;
    void UpdateLastSaved();

    void OnCreate() override;

private:
    void RoomManager_OnRoomBeforeSave(Rooms::Room* room);

    SAVED std::string _bundleId;
    SAVED int64_t _lastSaved = 0;  // ticks
};

}  // namespace Framework::Core::Sharing
