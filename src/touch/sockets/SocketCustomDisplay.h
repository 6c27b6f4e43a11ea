#pragma once

#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core::Sockets {

/// Hands out what a socket holds, one thing a tap, straight into the finger: a stack of plates, a box of crayons.
class SocketCustomDisplay : public Behaviour {
public:
    /// Which things that come back the socket keeps.
    enum class ShouldReceiveOptions { ByDrop, ByRespawn, None, All };

    Ref<Socket> socket;
    /// It gives nothing more until all its things are back; otherwise each that comes back can be taken again.
    bool refillWhenAllDestroyed = true;
    ShouldReceiveOptions shouldReceive = ShouldReceiveOptions::ByDrop;
    /// A thing goes into the finger that tapped. Otherwise it goes to the transform.
    bool generateAtPointer = true;
    Ref<Transform> generateAtTransform;
    bool beginFallAfter = false;
    /// Any thing, not the last one.
    bool spawnRandom = false;

    Event<> OnSocketEmpty, OnSocketFull, OnItemGenerated, OnItemReceived;
    FrameworkEvent socketEmpty, socketFull, itemGenerated, itemReceived;

    bool CanSpawn() const;
    /// Hands out one thing without a touch. None where there is nothing to give.
    WIRED SocketHandlerBase* Spawn();
    /// Takes a thing out and leaves it as it is.
    SocketHandlerBase* GenerateSocketItem();
    Draggable* GenerateDraggable();

    void OnStart() override;
    /// Starts after the socket, which has taken in its things by then.
    int GetHookOrder() const override { return 100; }

protected:
    virtual void Clickable_OnPointerDown(DownInputData data);
    virtual void Socket_Received(SocketBase* from, SocketHandlerBase* handler);
    virtual void Socket_Removed(SocketBase* from, SocketHandlerBase* handler);

private:
    bool ShouldReceive(SocketHandlerBase* handler, const ZoneEventData* zoneData,
                       const DraggableEventData* draggableData);
    bool CheckIfShouldBeReceived(SocketHandlerBase& handler);
    /// Brings a thing that was taken out to where it belongs: into the finger that touched, if any.
    void Present(SocketHandlerBase& item, Clickable* touched);
    void TellWhenEmpty();
    Routine Hide(Ref<GameObject> item);

    SAVED int32_t initialItemsCount = -1;  // -1: not counted yet
    SAVED int32_t availableItemsCount = -1;
    Ref<Clickable> _clickable;
    bool _itemWasDropped = false;  // by a finger, at the latest try
    bool shouldSkipNextRemovedEvent = false;
};

}  // namespace Framework::Core::Sockets
