#pragma once

#include <unordered_set>

#include "framework/core/Interogation.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/IHoldGameObject.h"
#include "touch/Zone.h"
#include "touch/sockets/ReceiveData.h"

namespace Framework::Core::Sockets {

class SocketHandlerBase;

/// What every place that holds objects has: its settings, its events, and the list of what it holds.
class SocketBase : public Behaviour, public IHoldGameObject {
public:
    enum class RemoveItemOptions { First, Last, Random };
    /// Where a carried thing must be for the socket to take it. Several may be asked for.
    enum class ReceivingRestrictions {
        ItemIsInside = 1,
        PivotIsInside = 2,
        DontUseThis = 4,
        FitsInside = 8,
        FitsInsideOnX = 16,
        FitsInsideOnY = 32,
        BaseIsInside = 64,
        CenterIsInsideOnX = 128
    };

    /// Where carried things are noticed.
    Ref<Zone> zone;
    /// When there are any, only these of the zone's colliders count.
    std::vector<Ref<Collider2D>> colliders;
    /// Any number when negative.
    int32_t maxAcceptedItems = -1;
    /// A full socket lets its oldest item fall and takes the new one.
    bool discardOldestItem = false;
    ReceivingRestrictions receivingRestrictions{};
    bool snapSocketHandlers = true;
    /// A thing that is carried over the socket shows where it would sit.
    bool allowSnapPreview = true;
    /// What kind of place this is.
    std::vector<Ref<SocketTag>> tags;
    ReceiveData receiveData;

    /// Everyone must agree to a receive, and to a removal.
    Interogation<SocketHandlerBase*, const ZoneEventData*, const DraggableEventData*> shouldReceiveSocketHandler;
    Interogation<SocketHandlerBase*> shouldRemoveSocketHandler;

    // Before and after each try to put something in.
    Event<SocketBase*, SocketHandlerBase*> onBeforeRecevingTry, onAfterRecevingTry;
    /// The object is on its way; what the data says of its movement may still be changed.
    Event<SocketBase*, SocketHandlerBase*, ReceiveData*> onReceivingHandlerBase;
    /// The object has arrived.
    Event<SocketBase*, SocketHandlerBase*> onReceivedHandlerBase;
    Event<SocketBase*, SocketHandlerBase*> onRemovedHandlerBase;
    // Something that would fit is carried over the socket.
    Event<SocketBase*, SocketHandlerBase*, const ZoneEventData*, const DraggableEventData*> onEnteringOverSocket,
        onStayingOverSocket, onDraggingOverSocket, onExitingFromSocket;
    Event<SocketBase*> OnEnabled, OnDisabled;

    FrameworkEvent draggableEnter, draggableExit, draggableDrag, draggableStay, draggableDrop;
    FrameworkEvent handlerReceiving, handlerReceived, handlerRemoved;
    FrameworkEvent showContent, hideContent;
    // They tell where the object is.
    FrameworkEventTransform SendEnterExitTarget, SendReceiveRemoveTarget, SendSnapPreviewTarget;

    // What it holds, the oldest first -----------------------------------------------------------------------------

    int GetCount() const { return static_cast<int>(elements.size()); }
    /// Never for a socket without a limit.
    bool IsFull() const { return maxAcceptedItems >= 1 && GetCount() >= maxAcceptedItems; }
    /// None, with a warning, where there is no such place.
    SocketHandlerBase* ElementAt(int index);
    bool HasElement(const SocketHandlerBase* handler) const;
    const std::vector<Ref<SocketHandlerBase>>& GetElements() const { return elements; }

    // Whether the held things take part in the physical world; newcomers follow suit.
    void ToggleElement(SocketHandlerBase* handler, bool enable);
    WIRED void EnableAllElements();
    WIRED void DisableAllElements();
    WIRED void ToggleElements();

    // Switch the things themselves on and off.
    WIRED void ActivateAllElements() { SetElementsActive(true); }
    WIRED void DeactivateAllElements() { SetElementsActive(false); }
    void SetElementsActive(bool active, const std::vector<SocketHandlerBase*>& ignore = {});

    // All pictures of the socket and of what it holds.
    WIRED void ShowSprites();
    WIRED void HideSprites();

    /// Listens to another zone from now on, or to none, and answers it.
    virtual Zone* SwapZone(Zone* newZone);
    /// Newer things draw in front of older ones.
    virtual void UpdateSorting(const std::vector<Ref<SocketHandlerBase>>& list);
    /// Lower things draw in front of higher ones.
    virtual void UpdateSortingByYPosition();

    // Happenings of the zone ----------------------------------------------------------------------------------------

    virtual void OnDraggableEnter(ZoneEventData& zoneData, DraggableEventData& draggableData) = 0;
    virtual void OnDraggableExit(ZoneEventData& zoneData, DraggableEventData& draggableData) = 0;
    virtual void OnDraggableStay(ZoneEventData& zoneData, DraggableEventData& draggableData) = 0;
    virtual void OnDraggableDrag(ZoneEventData& zoneData, DraggableEventData& draggableData) = 0;
    virtual void OnDraggableDrop(ZoneEventData& zoneData, DraggableEventData& draggableData) = 0;

    void OnEnable() override;
    void OnDisable() override;
    void OnReset() override;

protected:
    void ListenToZone();
    void StopListeningToZone();

    SAVED std::vector<Ref<SocketHandlerBase>> elements;
    SAVED bool firstStart = true;                              // its children have not been taken in yet
    SAVED bool disableElements = false;                        // held things are out of the physical world
    SAVED std::vector<Ref<Rigidbody2D>> nonsimulatedElements;  // until the socket is switched on again

    /// The object that was accepted last.
    Ref<SocketHandlerBase> _currentReceivingHandlerBase;
    /// What has been announced as hovering.
    std::unordered_set<Ref<Draggable>> draggables;

private:
    void SetSpritesActive(bool active);
};

}  // namespace Framework::Core::Sockets
