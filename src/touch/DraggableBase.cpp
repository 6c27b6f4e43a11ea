#include "touch/DraggableBase.h"

#include "engine/graphics/SpriteRenderer.h"
#include "framework/managers/ManagerRunner.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {

RoomsOfDraggables* DraggableBase::GetRoomManager() {
    if (!_roomManager) _roomManager = FindManager<RoomsOfDraggables>();
    return _roomManager.Get();
}

void DraggableBase::OnDestroy() {
    if (_roomManager) _roomManager->OnBeforeSave.Remove(this, &DraggableBase::RoomManager_OnRoomBeforeSave);
}

void DraggableBase::OnCreate() {
    if (RoomsOfDraggables* rooms = GetRoomManager(); rooms && originalRoom.empty())
        originalRoom = rooms->GetCurrentRoomName();
}

void DraggableBase::OnStart() {
    if (RoomsOfDraggables* rooms = GetRoomManager())
        rooms->OnBeforeSave.Add(this, &DraggableBase::RoomManager_OnRoomBeforeSave);
    if (draggableRigidbody2D) {
        draggableRigidbody2D->SetConstraints(draggableRigidbody2D->GetConstraints() | BodyConstraints::FreezeRotation);
        draggableRigidbody2D->SetGravityScale(gravityScale);
    }
}

void DraggableBase::RoomManager_OnRoomBeforeSave() {
    if (!isRespawning) {
        EndGrowingBack();
        // Nothing may be saved hanging in the air.
        const Transform* parent = GetTransform().GetParent();
        const bool isInSocket = parent && parent->GetComponent<Sockets::SocketBase>();
        if (draggableRigidbody2D && !draggableRigidbody2D->IsSimulated() && !isInSocket) {
            draggableRigidbody2D->SetSimulated(true);
            BeginFall();
        }
        return;
    }
    // It belongs to a thing that is on its way home itself, and travels along.
    const Component* holder = FindHolder(originalParent);
    const Draggable* carrier = holder ? holder->GetComponentInParent<Draggable>(Include::Inactive) : nullptr;
    if (carrier && _roomManager->IsInDestroyList(carrier->GetGameObject())) GoHomeWithNextSave();
}

void DraggableBase::GoHomeWithNextSave() {
    GameObject& object = GetGameObject();
    _roomManager->AddToDestroyList(_roomManager->GetAssetDatabase()->GetIdentifier(object.GetInstanceId()), object);
}

Component* DraggableBase::FindHolder(RComponent& holder) {
    const RoomsOfDraggables* rooms = GetRoomManager();
    return holder.HasIdentifier() ? holder.FindStoredComponent(rooms ? rooms->GetAssetDatabase() : nullptr) : nullptr;
}

bool DraggableBase::IsOriginallyFromThisRoom() {
    RoomsOfDraggables* rooms = GetRoomManager();
    return rooms && originalRoom == rooms->GetCurrentRoomName() && FindHolder(originalParent);
}

float DraggableBase::GetLowestPoint() const { return supportCollider->GetBounds().Min().y; }

float DraggableBase::GetHighestPoint() const {
    // Down from its place, not up: a tall thing would otherwise move the view as soon as it is lifted.
    return GetTransform().GetPosition().y - draggableCollider->GetBounds().extents.y;
}

void DraggableBase::SwapCollider(Collider2D* collider) {
    if (draggableCollider) draggableCollider->SetEnabled(false);
    draggableCollider = collider;
    if (collider) collider->SetEnabled(true);
}

void DraggableBase::SetSpritesActive(bool active) {
    for (SpriteRenderer* sprite : GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        sprite->GetGameObject().SetActive(active);
}

}  // namespace Framework::Core
