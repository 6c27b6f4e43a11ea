#include "gadgets/creatures/MouseHole.h"

#include "engine/graphics/OrderByHeight.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/sound/SoundManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void MouseHole::OnStart() {
    _jumpingAudioController = ReserveSoundAt(*this, jumpingAudioClip);
    if (!animator) animator = GetComponent<Animator>();
    if (!clickable) clickable = GetComponent<Clickable>();
    if (clickable) clickable->onPointerTap.Add(this, &MouseHole::Clickable_onPointerTap);
    if (!mouseSocket) return;
    mouseSocket->onReceivedHandlerBase.Add(this, &MouseHole::MouseSocket_onReceivedHandlerBase);
    mouseSocket->onRemovedHandlerBase.Add(this, &MouseHole::MouseSocket_onRemovedHandlerBase);
    if (mouseSocket->GetCount()) ListenTo(*mouseSocket->ElementAt(0));
}

void MouseHole::ListenTo(SocketHandlerBase& mouse) {
    if (auto* own = mouse.GetComponent<Animator>()) animator = own;
    auto* thing = mouse.GetComponent<Draggable>();
    if (!thing) return;
    thing->onPointerTap.Remove(this, &MouseHole::Clickable_onPointerTap);
    thing->onPointerTap.Add(this, &MouseHole::Clickable_onPointerTap);
}

void MouseHole::MouseSocket_onReceivedHandlerBase(SocketBase*, SocketHandlerBase* mouse) {
    if (mouse) ListenTo(*mouse);
    UpdateSocketSortingOrder();
    Play(goBackAnimationName);
}

void MouseHole::MouseSocket_onRemovedHandlerBase(SocketBase*, SocketHandlerBase* mouse) {
    auto* thing = mouse ? mouse->GetComponent<Draggable>() : nullptr;
    if (thing) thing->onPointerTap.Remove(this, &MouseHole::Clickable_onPointerTap);
    Play(defaultAnimationName);
}

void MouseHole::UpdateSocketSortingOrder() {
    auto* group = mouseSocket ? mouseSocket->GetComponent<SortingGroup>() : nullptr;
    const auto* box = mouseSocket ? mouseSocket->GetComponent<BoxCollider2D>() : nullptr;
    if (group && box) group->SetSortingOrder(OrderByHeight::GetOrder(box->GetBounds().Max().y));
}

void MouseHole::PlayJumpSound() {
    if (_jumpingAudioController) _jumpingAudioController->Play();
    UpdateSocketSortingOrder();
}

void MouseHole::SetMouseXScale(float scale) {
    Draggable* mouse = mouseSocket ? mouseSocket->GetComponentInChildren<Draggable>() : nullptr;
    if (mouse) mouse->GetTransform().SetLocalScale({scale, 1});
}

void MouseHole::Play(const std::string& animation) {
    if (animator) animator->Play(animation);
}

}  // namespace Framework::Custom
