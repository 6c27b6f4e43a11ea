#pragma once

#include <string>

#include "engine/math/Rect.h"
#include "framework/managers/RoomManagerBase.h"

namespace Engine {
class GameObject;
}
namespace FastSerializer {
class RuntimeAssetDatabase;
}

namespace Framework::Core::Managers {

/// What carried things ask of the manager that shows the rooms.
class RoomsOfDraggables : public RoomManagerBase {
public:
    /// Finds what stored references point to.
    virtual FastSerializer::RuntimeAssetDatabase* GetAssetDatabase() const = 0;
    /// Empty while no room is shown.
    virtual std::string GetCurrentRoomName() const = 0;
    /// All that can be seen of the current room. Without width where there is none.
    virtual Rect GetRoomArea() const { return {}; }
    /// How far a menu has moved the view for as long as it is open.
    virtual Vector2 GetViewOffset() const { return {}; }

    // Things from other rooms that were lost here are sent home when this room is saved. Only while a room is shown.

    virtual bool IsInDestroyList(const GameObject& object) const = 0;
    virtual void AddToDestroyList(int32_t runtimeIdentifier, GameObject& object) = 0;
};

}  // namespace Framework::Core::Managers
