#include "touch/DraggablePointerTapOnColliderEventHandler.h"

#include "touch/Draggable.h"

namespace Framework::Core {

void DraggablePointerTapOnColliderEventHandler::OnStart() {
    DraggableInsideColliderChecker::OnStart();
    ToggleColliderToTest(false);
    if (!draggable) return;
    draggable->onPointerTap.Add(this, &DraggablePointerTapOnColliderEventHandler::Draggable_OnPointerTap);
    draggable->onPointerMoved.Add(this, &DraggablePointerTapOnColliderEventHandler::Draggable_OnPointerMoved);
}

void DraggablePointerTapOnColliderEventHandler::Draggable_OnPointerTap(UpInputData) {
    ToggleColliderToTest(true);
    if (!CheckIfInsideOrOnCollider()) return;
    OnTapped();
    Tapped.Invoke();
}

void DraggablePointerTapOnColliderEventHandler::Draggable_OnPointerMoved(DragInputData) {
    OnLeftCollider();
    LeftCollider.Invoke();
    ToggleColliderToTest(false);
}

void DraggablePointerTapOnColliderEventHandler::ToggleColliderToTest(bool active) {
    if (toggleColliderToTest && colliderToTest) colliderToTest->GetGameObject().SetActive(active);
}

}  // namespace Framework::Core
