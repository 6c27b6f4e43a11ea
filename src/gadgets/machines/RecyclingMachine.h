#pragma once

#include "framework/events/FrameworkEvent.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Makes something new of what it is fed, if it knows that. It spits out the rest.
class RecyclingMachine : public Behaviour {
public:
    struct RECORD RecyclePack {
        /// A part of its picture's name, in small letters.
        std::string recyclableName;
        /// What becomes of it: a template.
        Ref<GameObject> result;
    };

    /// The first one that fits counts.
    std::vector<RecyclePack> recyclePacks;
    /// Its mouth, and where the new things come.
    Ref<Socket> recyclableItemsSocket, socketToSpawn;
    FrameworkEvent OnRecyclableItemReceived, OnRecyclableItemRemoved, OnItemRecycled;

    /// Swallows what is still in its mouth. That comes back to where it belongs.
    WIRED void TyToDestroyRecycledItem();

    void OnStart() override;

private:
    void ItemReceived(SocketBase*, SocketHandlerBase* item);
    void ItemRemoved(SocketBase*, SocketHandlerBase* item);
    GameObject* FindProduct(const GameObject& item) const;

    SAVED Ref<Draggable> _currentItemDraggable;
};

}  // namespace Framework::Custom
