#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/input/InputManager.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/Socket.h"

// How a thing leaves the town and comes back to where it belongs.

namespace Framework::Core {

void Draggable::DestroyMe(bool forever, bool scaleDown, bool deactivate) {
    if (destroyOnlyIfActive && !GetGameObject().IsActiveInHierarchy()) return;
    if (forever || destroyForever) {
        Object::Destroy(&GetGameObject());
        return onDestroyed(this);
    }
    const ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    if (!runner) return;
    InputManager* input = runner->GetManager<InputManager>();
    const std::string type = GetType().fullName;
    if (!input)
        return Debug::LogError(type + " could not find input manager. Find a framework dev! Obj: " + GetName(), this);
    input->DropInput(this);
    // What it would have landed on may be its home: it would come back in the air above it.
    if (_isFalling) GetTransform().SetParent(nullptr);
    EndFall();
    EndGrowingBack();
    if (!originalParent.HasIdentifier()) {
        Debug::LogWarning(type + " can not respawn: no original parent for " + ToText(), this);
        return onDestroyed(this);
    }

    Transform* pictures = GetTransform().GetChild(0);
    if (scaleDown && pictures) pictures->SetLocalScale({});
    if (deactivate) GetGameObject().SetActive(false);
    if (draggableRigidbody2D) {
        draggableRigidbody2D->SetVelocity({});
        draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
        draggableRigidbody2D->SetSimulated(false);
    }
    _respawnModule.StopRespawnProcess();
    std::vector<RComponent>& others = alternateParentsIdentifiers;
    if (IsOriginallyFromThisRoom() ||
        std::any_of(others.begin(), others.end(), [&](RComponent& other) { return FindHolder(other); })) {
        isRespawning = true;
        _respawnModule.StartRespawnProcess(false);
    } else if (originalParent.GetRuntimeIdentifier() && GetRoomManager()) {
        GoHomeWithNextSave();
    } else {
        Debug::LogWarning(type + " can't respawn because it has no original parent: " + ToText(), this);
    }
    onDestroyed(this);
}

void Draggable::TryToRespawn(bool force) {
    if (!force && !isRespawning) return;
    isRespawning = true;
    _respawnModule.StartRespawnProcess(force);
}

void Draggable::RespawnInCurrentParent() {
    EnableAfterRespawn();
    _placementFallModule.SetInitialPlacement();
    onRespawned(this);
}

void Draggable::RespawnInNewParent() {
    GetTransform().SetLocalPosition(initialLocalPosition);
    GetTransform().SetLocalRotation(initialRotation);
    // The surface has ordered it by the place where it was lost.
    const Transform* parent = GetTransform().GetParent();
    if (auto* surface = parent ? parent->GetComponent<PlacementCollider>() : nullptr) surface->UpdateOrder(*this);
    _placementFallModule.SetInitialPlacement();
    EnableAfterRespawn();
}

Vector3 Draggable::FindGrownSize() const {
    const Transform* parent = GetTransform().GetParent();
    if (!parent || !parent->GetComponent<Sockets::Socket>()) return Vector3::one;
    Vector3 size = GetTransform().GetLocalScale();  // some sockets hold it smaller
    // What carries it may be small itself, since it is growing back, too.
    std::vector<Draggable*> carriers;
    parent->GetGameObject().GetComponentsInParent(carriers, Include::Inactive);
    for (const Draggable* carrier : carriers)
        if (carrier->_isGrowingBack) size *= carrier->GetTransform().GetLocalScale().x / carrier->_grownSize.x;
    return size;
}

void Draggable::EnableAfterRespawn() {
    _respawnModule.StopRespawnProcess();
    SetEnabled(true);
    _grownSize = FindGrownSize();
    _isGrowingBack = true;
    GetGameObject().SetActive(true);
    onBeforeRespawned(this);
    TransformScale(_grownSize, respawnScaleDuration, 0, nullptr, [this] { EndGrowingBack(); });
    if (Transform* pictures = GetTransform().GetChild(0)) {
        pictures->GetGameObject().SetActive(true);
        _picturesTweener = TweenScale(*pictures, 1, respawnScaleDuration);
    }
}

void Draggable::EndGrowingBack() {
    if (!std::exchange(_isGrowingBack, false)) return;
    _scaleTweener.Kill(KillMode::Complete);
    _picturesTweener.Kill(KillMode::Complete);
    // A finger that has already taken it keeps it.
    if (draggableRigidbody2D && !(_isInHand && _wasDragged)) {
        draggableRigidbody2D->SetSimulated(true);
        LetRoll();
    }
    RefreshColliders();
    onRespawned(this);
}

}  // namespace Framework::Core
