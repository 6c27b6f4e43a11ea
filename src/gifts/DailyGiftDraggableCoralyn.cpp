/*
 * Plays the way of a gift out of a chest. `GiveGift` looks up the parts, opens the chest and plans
 * two delayed calls: one sends the bubble up and gives the gift, the other closes the chest.
 * `SafeRelease` ends it all when the bubble has risen or before the room is saved, whichever comes
 * first, and makes up for calls still pending.
 */
#include "gifts/DailyGiftDraggableCoralyn.h"

#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "parts/ParticleSystemEntity.h"
#include "rooms/RoomManager.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/ReceivingSetting.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

constexpr float kBurstHeight = 7, kRiseSeconds = 3;
// Counted from the opening: the bubble leaves at 0.5 seconds, the chest closes at 1, and the burst
// comes at 3.5.
constexpr float kReleaseDelay = 0.5f, kCloseDelay = 1;

void DailyGiftDraggableCoralyn::OnStart() {
    // Goes on only for a gift that was received earlier but still lies in its bubble here.
    if (!notReceivedYet || !IsGiftFromCurrentGame() || !WasReceived()) return;
    Init();
    // No calls are pending yet, so this frees the gift without raising its events again; the flag
    // is therefore set by hand.
    SafeRelease();
    notReceivedYet = false;
}

void DailyGiftDraggableCoralyn::GiveGift() {
    // Once it was given, it lies in a basket or on a shelf, and that is no bubble.
    if (!notReceivedYet) return DailyGiftDraggable::GiveGift();
    Init();
    if (_bubble) _bubble->SetLocalScale({1, 1});
    OpenChest();
}

void DailyGiftDraggableCoralyn::Init() {
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomBeforeSave.Add(this, &DailyGiftDraggableCoralyn::SafeRelease);
    const Transform* parent = GetTransform().GetParent();
    _socket = parent ? parent->GetComponent<Socket>() : nullptr;
    // Without a socket as its parent the gift has no bubble either, and the steps for both are
    // skipped.
    _bubble = _socket ? parent->GetParent() : nullptr;
    _clickable = GetComponentInParent<Clickable>(Include::Inactive);
    if (!_clickable) return;
    // A tween still running would overwrite the scale set next.
    KillTweens(_clickable->GetTransform());
    _clickable->GetTransform().SetLocalScale({1, 1});
    _chestAnimator = _clickable->GetComponentInChildren<Actions::ActionBaseAnimator>(Include::Inactive);
}

void DailyGiftDraggableCoralyn::OpenChest() {
    if (_chestAnimator) {
        _chestAnimator->ResetAnimation(true);
        _chestAnimator->Execute();
    }
    const auto* handler = GetComponent<DraggableSocketHandler>();
    if (_socket && handler && !handler->InSocket()) {
        // Kept and put back, so that being received into the socket doesn't alter the gift's size.
        const Vector3 scale = GetTransform().GetLocalScale();
        const auto atOnce = ReceivingSetting::DisableTweens();
        _socket->TryToReceive(&GetGameObject(), nullptr, nullptr, &atOnce);
        GetTransform().SetLocalScale(scale);
        GetTransform().SetLocalPosition({});
    }
    CallLater(&DailyGiftDraggableCoralyn::ReleaseBubble, kReleaseDelay);
    CallLater(&DailyGiftDraggableCoralyn::CloseChest, kCloseDelay);
}

void DailyGiftDraggableCoralyn::ReleaseBubble() {
    if (_bubble) TweenY(*_bubble, kBurstHeight, kRiseSeconds).OnComplete(this, &DailyGiftDraggableCoralyn::SafeRelease);
    // The gift counts as received when the bubble sets off, not when it bursts.
    DailyGiftDraggable::GiveGift();
}

void DailyGiftDraggableCoralyn::CloseChest() {
    if (_chestAnimator) _chestAnimator->Revert();
}

// Takes itself off the save event first, so a later save doesn't burst the bubble twice.
void DailyGiftDraggableCoralyn::SafeRelease() {
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomBeforeSave.Remove(this, &DailyGiftDraggableCoralyn::SafeRelease);
    // In time for the save, also where the bubble had not yet left the chest.
    if (IsCallPending(&DailyGiftDraggableCoralyn::ReleaseBubble)) {
        CancelCalls(&DailyGiftDraggableCoralyn::ReleaseBubble);
        // Calls the base version, as the override would open the chest again.
        DailyGiftDraggable::GiveGift();
    }
    if (IsCallPending(&DailyGiftDraggableCoralyn::CloseChest)) {
        CancelCalls(&DailyGiftDraggableCoralyn::CloseChest);
        CloseChest();
    }
    if (auto* thing = GetComponent<Draggable>(); thing && thing->draggableCollider)
        thing->draggableCollider->SetEnabled(true);
    // The gift must be out before the bubble is destroyed below, or it would go with it.
    if (_socket) _socket->TryToRemoveAll(true, false);
    PlaySoundAt(*this, bubbleBurst);
    if (_clickable && _bubble)
        if (auto* splash = _clickable->GetComponentInChildren<ParticleSystemEntity>(Include::Inactive)) {
            Transform& place = splash->GetTransform();
            place.SetLocalPosition({});
            // Hung beside the bubble, so the splash can play on after the bubble is destroyed.
            place.SetParent(_bubble->GetParent());
            splash->Play();
        }
    GetTransform().SetLocalScale({1, 1});
    if (_bubble) Object::DestroyNow(&_bubble->GetGameObject());
}

}  // namespace Framework::Custom
