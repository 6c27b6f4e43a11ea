#pragma once

#include <unordered_map>

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "touch/InputData.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// A thing with a socket that takes other things while it is open. A tap opens and closes it. Everything in it jumps
/// when one more doesn't fit. The bin takes it as long as it holds nothing but litter.
class Bag : public Behaviour, public IComeToRest {
public:
    /// Which things lie in it turned by a quarter.
    enum class ForceVerticalItem { Never, Always, Dynamic /* those that are wider than high */ };

    ForceVerticalItem forceVerticalItems{};
    /// At 0 things must fit through the opening. Otherwise it takes things of any size.
    float shrinkFactor = 0;
    /// When its socket is of one of these kinds, a bag in it makes room for whatever comes in.
    std::vector<Ref<SocketTag>> socketTagsToDiscard;
    /// Kept for saves; without effect.
    bool openAndCloseOnTap = false;
    bool autoCloseWhenMoved = false;
    bool hideItemsWhenClosed = false;
    /// What is seen while it is open, and while it is closed. Without the second it is always open.
    Ref<GameObject> lidOpen, lidClosed;
    Ref<AudioClip> fullAudio, openSound, closeSound;

    bool IsOpen() const { return !lidClosed || !lidClosed->IsActiveSelf(); }
    WIRED virtual void OpenBag() { SetOpen(true); }
    WIRED virtual void CloseBag() { SetOpen(false); }

    void OnStart() override;
    void ComeToRest() override;

private:
    void SetOpen(bool isOpen);
    void Draggable_OnPointerTap(UpInputData);
    void Draggable_OnPointerDrag(DragInputData);

    bool Socket_ShouldReceiveInterogation(SocketHandlerBase* item, const ZoneEventData* zoneData,
                                          const DraggableEventData*);
    void Socket_OnReceiving(SocketBase*, SocketHandlerBase*, ReceiveData*);
    void Socket_OnReceived(SocketBase*, SocketHandlerBase* item);
    void Socket_OnRemoved(SocketBase*, SocketHandlerBase* item);
    void Zone_OnDraggableDrop(ZoneEventData&, DraggableEventData& dropped);

    bool IsTurned(Vector2 size) const;
    bool CheckForSize(Vector2 opening, Vector2 item) const;
    void DoLocalJumpAnimation();
    void UpdateTrashTag(const std::vector<SocketHandlerBase*>& items);
    std::vector<SocketHandlerBase*> GetItems() const;

    Ref<Draggable> _draggable;
    Ref<Socket> _socket;
    std::unordered_map<int32_t, Tween> _movements;  // of things in it, by their numbers
};

}  // namespace Framework::Custom
