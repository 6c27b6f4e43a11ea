#pragma once

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "framework/managers/RoomManagerBase.h"
#include "touch/InputData.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {
class Draggable;
class DraggableSnap;
}  // namespace Framework::Core

namespace Framework::Core::Sockets {

/// Lets a carried thing be received by sockets: it moves into its place, shows beforehand where that is, and comes out
/// again with the finger.
class DraggableSocketHandler : public SocketHandlerBase, public IComeToRest {
public:
    /// A part of the thing's picture that moves ahead to where the thing would sit.
    struct RECORD SnapModule {
        Ref<Transform> transform;
        float rate = 1;  // how far it goes: 1 is all the way
    };
    /// Says where the thing sits in a socket, given the place that was found for it.
    using OverrideSnappingOffset = Callback<Vector2(Socket*, Vector2)>;

    Ref<Draggable> draggable;
    bool allowSnapPreview = true;
    std::vector<SnapModule> snapModules;
    /// Its touch area is a circle, otherwise a box. Found out when the thing is made.
    bool originalColliderIsCircle = false;
    OverrideSnappingOffset overrideSnappingOffset;

    // The preview sits in its place, or has left it.
    Event<Transform*> onSnappedToSocket, onUnsnappedFromSocket;
    FrameworkEvent snappedToSocket, unsnappedFromSocket;

    /// Completes a receive: the thing has arrived.
    void ReceivedBySocketEnd();
    /// Falls out of its socket if that would no longer take it.
    WIRED void ReCheckIfCanReceiveInCurrentSocket();
    /// Gives the thing's colliders the shape that it has in such a socket, or takes that back.
    void CalculateDraggableCollidersSize(const SocketHandlerTagData* data, bool active);

    static bool HasSocketDistributor(const Socket* socket);
    static bool ShouldSnapOnEnter(ReceiveData::SnapAxisMode mode);

    bool OnlyHoverAndDontReceive(Socket* socket) override;
    bool ShouldBeReceivedBySocket(SocketBase* socket, const ZoneEventData* zoneData,
                                  const DraggableEventData* draggableData) override;
    void ReceivedBySocket(SocketBase* socket, const ZoneEventData* zoneData, ReceiveData* animationData) override;
    void RemovingFromSocket(Socket* socket) override;
    void RemovedFromSocket(SocketBase* socket, bool setNullParent) override;
    void OnOverSocketEnter(SocketBase* socket, const ZoneEventData* zoneData,
                           const DraggableEventData* draggableData) override;
    void OnOverSocketExit(SocketBase* socket, const ZoneEventData* zoneData,
                          const DraggableEventData* draggableData) override;
    void OnOverSocketStay(SocketBase* socket, const ZoneEventData* zoneData,
                          const DraggableEventData* draggableData) override;
    bool DiscardFromCurrentSocket(bool drop) override;
    void DropInFront(Zone* zone) override;
    /// The pictures are back where they belong.
    void ComeToRest() override;

    DraggableSocketHandler();
    ~DraggableSocketHandler() override;
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void Draggable_OnPointerDrag(DragInputData data);
    void Draggable_OnDestroyed(Draggable* destroyed);
    bool ShouldTryToDoPlacement(Vector2 position, int pointerIndex, bool discarded);
    void Snapper_OnLockEnd(const std::vector<SnapModule>& modules, Transform* anchor);
    void Snapper_OnUnlock(const std::vector<SnapModule>& modules, Transform* anchor);
    void RoomManager_OnRoomBeforeSave();
    void RememberColliders();
    Collider2D* FindReceivingCollider(const Socket& socket) const;
    /// Shows where it would sit, once a finger carries it.
    void Preview(Socket* socket, const ZoneEventData* zoneData);

    // The thing's colliders as they were before any socket changed them. A circle has its radius in x.
    SAVED Vector2 originalDraggableColliderSize, originalDraggableColliderOffset, originalSupportColliderOffset;
    SAVED bool originalColliderChanged = false;
    /// It sits in a socket, so there is nothing to preview until it has left.
    SAVED bool snapDisabled = false;

    std::unique_ptr<DraggableSnap> _snapper;
    // Of the receive that is under way: the movement into place, and all turning and resizing with it.
    bool _draggableIsTweening = false;
    std::vector<Tween> _receiveTweens;
    Ref<RoomManagerBase> _roomManager;
    // Of the receive that is under way, or of the last one.
    Ref<Socket> _socket;
    std::optional<ReceiveData> _receiveData;
    std::optional<ZoneEventData> _zoneEventData;
};

}  // namespace Framework::Core::Sockets
