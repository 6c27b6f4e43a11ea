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
constexpr float kReleaseDelay = 0.5f, kCloseDelay = 1;

void DailyGiftDraggableCoralyn::OnStart() {
    if (!notReceivedYet || !IsGiftFromCurrentGame() || !WasReceived()) return;
    Init();
    SafeRelease();
    notReceivedYet = false;
}

void DailyGiftDraggableCoralyn::GiveGift() {
    // Once it was given, it lies in a basket or on a shelf, and that is no bubble.
    if (!notReceivedYet) return DailyGiftDraggable::GiveGift();
    Init();
    if (bubble) bubble->SetLocalScale({1, 1});
    OpenChest();
}

void DailyGiftDraggableCoralyn::Init() {
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomBeforeSave.Add(this, &DailyGiftDraggableCoralyn::SafeRelease);
    const Transform* parent = GetTransform().GetParent();
    socket = parent ? parent->GetComponent<Socket>() : nullptr;
    bubble = socket ? parent->GetParent() : nullptr;
    clickable = GetComponentInParent<Clickable>(Include::Inactive);
    if (!clickable) return;
    KillTweens(clickable->GetTransform());
    clickable->GetTransform().SetLocalScale({1, 1});
    chestAnimator = clickable->GetComponentInChildren<Actions::ActionBaseAnimator>(Include::Inactive);
}

void DailyGiftDraggableCoralyn::OpenChest() {
    if (chestAnimator) {
        chestAnimator->ResetAnimation(true);
        chestAnimator->Execute();
    }
    const auto* handler = GetComponent<DraggableSocketHandler>();
    if (socket && handler && !handler->InSocket()) {
        const Vector3 scale = GetTransform().GetLocalScale();
        const auto atOnce = ReceivingSetting::DisableTweens();
        socket->TryToReceive(&GetGameObject(), nullptr, nullptr, &atOnce);
        GetTransform().SetLocalScale(scale);
        GetTransform().SetLocalPosition({});
    }
    CallLater(&DailyGiftDraggableCoralyn::ReleaseBubble, kReleaseDelay);
    CallLater(&DailyGiftDraggableCoralyn::CloseChest, kCloseDelay);
}

void DailyGiftDraggableCoralyn::ReleaseBubble() {
    if (bubble) TweenY(*bubble, kBurstHeight, kRiseSeconds).OnComplete(this, &DailyGiftDraggableCoralyn::SafeRelease);
    DailyGiftDraggable::GiveGift();
}

void DailyGiftDraggableCoralyn::CloseChest() {
    if (chestAnimator) chestAnimator->Revert();
}

void DailyGiftDraggableCoralyn::SafeRelease() {
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomBeforeSave.Remove(this, &DailyGiftDraggableCoralyn::SafeRelease);
    // In time for the save, also where the bubble had not yet left the chest.
    if (IsCallPending(&DailyGiftDraggableCoralyn::ReleaseBubble)) {
        CancelCalls(&DailyGiftDraggableCoralyn::ReleaseBubble);
        DailyGiftDraggable::GiveGift();
    }
    if (IsCallPending(&DailyGiftDraggableCoralyn::CloseChest)) {
        CancelCalls(&DailyGiftDraggableCoralyn::CloseChest);
        CloseChest();
    }
    if (auto* thing = GetComponent<Draggable>(); thing && thing->draggableCollider)
        thing->draggableCollider->SetEnabled(true);
    if (socket) socket->TryToRemoveAll(true, false);
    PlaySoundAt(*this, bubbleBurst);
    if (clickable && bubble)
        if (auto* splash = clickable->GetComponentInChildren<ParticleSystemEntity>(Include::Inactive)) {
            Transform& place = splash->GetTransform();
            place.SetLocalPosition({});
            place.SetParent(bubble->GetParent());
            splash->Play();
        }
    GetTransform().SetLocalScale({1, 1});
    if (bubble) Object::DestroyNow(&bubble->GetGameObject());
}

}  // namespace Framework::Custom
