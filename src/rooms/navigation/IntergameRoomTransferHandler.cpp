#include "rooms/navigation/IntergameRoomTransferHandler.h"

#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/ClonesHandler.h"
#include "rooms/sharing/Shareable.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {

void IntergameRoomTransferHandler::OnCreate() {
    if (!shareable) {
        Debug::LogWarning(GetType().name + " No shareable set! Can not transfer items on " + ToText(), this);
        return;
    }
    if (auto* own = GetComponentInChildren<Shareable>(Include::Inactive)) own->shareableTag = shareable.Get();
    _roomManager = FindManager<Managers::RoomManager>();
    if (_roomManager) _roomManager->OnRoomLoaded.Add(this, &IntergameRoomTransferHandler::RoomManager_OnRoomLoaded);
}

void IntergameRoomTransferHandler::RoomManager_OnRoomLoaded(Room* room) {
    Transform* own = GetTransform().GetChild(0);
    // The power went while they were on their way. An empty one from the other room must not take their place.
    const bool holdsSomebody = own && own->GetComponentInChildren<Draggable>(Include::Inactive);
    const Ref<GameObject> arrived = holdsSomebody ? nullptr : room->GetRoomSaver().LoadShareable(*shareable);
    // Whoever came along may have been here already.
    if (arrived) ClonesHandler::HandleClones();
    if (arrived && arrived->GetTransform().GetChildCount()) {
        if (own) Object::DestroyNow(&own->GetGameObject());
        arrived->GetTransform().SetParent(&GetTransform());
        arrived->GetTransform().SetLocalPosition({});
        OnShareableFound(arrived.Get());
    } else if (own) {
        OnShareableFound(&own->GetGameObject());
    }
}

}  // namespace Framework::Core::Rooms
