#include "parts/modules/ModuleDraggableSnap.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

ModuleDraggableSnap& ModuleDraggableSnap::operator=(const ModuleDraggableSnap& other) {
    SendLockTarget = other.SendLockTarget;
    SendAnchorTarget = other.SendAnchorTarget;
    LockStarted = other.LockStarted;
    LockEnded = other.LockEnded;
    Unlocked = other.Unlocked;
    tags = other.tags;
    isAnchored = other.isAnchored;
    return *this;
}

void ModuleDraggableSnap::Lock(Transform& target, Sockets::Socket& anchor, const std::vector<Ref<SocketTag>>& given,
                               std::optional<Vector2> newOffset) {
    const auto& wanted = given.empty() ? tags : given;
    if (anchor.HasTag(wanted)) Lock(target, anchor.GetTransform(), wanted, newOffset);
}

void ModuleDraggableSnap::Lock(Transform& target, Transform& anchor, const std::vector<Ref<SocketTag>>& newTags,
                               std::optional<Vector2> newOffset) {
    if (currentAnchor) return;
    if (!newTags.empty()) tags = std::vector(newTags);
    if (newOffset) offset = *newOffset;
    tweener.Kill();
    currentTarget = &target;
    lastPosition = target.GetPosition();
    currentAnchor = &anchor;
    isAnchored = false;
    SendLockTarget.Invoke(&target);
    SendAnchorTarget.Invoke(&anchor);
    OnLockStart(&target, &anchor);
    LockStarted.Invoke();
}

void ModuleDraggableSnap::Update() {
    if (!currentAnchor || !currentTarget) return;
    const Vector3 anchor = currentAnchor->GetPosition();
    const Vector2 rest = Vector2(anchor.x, anchor.y) - offset;
    Vector3 place(rest.x, rest.y, anchor.z);
    if (!isAnchored) {
        const Vector2 last(lastPosition.x, lastPosition.y);
        const Vector2 next = Lerp(last, rest, Time::Delta() * speedOn);
        place = {next.x, next.y, 0};
        if ((lastPosition - place).Length() < anchorDistance) {
            isAnchored = true;
            LockEnd();
        }
    }
    // Who was told may have let it go.
    if (!currentAnchor || !currentTarget) return;
    currentTarget->SetPosition(place);
    lastPosition = place;
}

void ModuleDraggableSnap::LockEnd() {
    Transform *const target = currentTarget.Get(), *const anchor = currentAnchor.Get();
    SendLockTarget.Invoke(target);
    SendAnchorTarget.Invoke(anchor);
    OnLockEnd(target, anchor);
    LockEnded.Invoke();
}

void ModuleDraggableSnap::Unlock() {
    const Ref<Transform> target = std::exchange(currentTarget, {}), anchor = std::exchange(currentAnchor, {});
    isAnchored = false;
    if (!target || !anchor) return;
    tweener.Kill();
    tweener = TweenLocalPosition(*target, {}, durationOff);
    SendLockTarget.Invoke(target.Get());
    SendAnchorTarget.Invoke(anchor.Get());
    OnUnlock(target.Get(), anchor.Get());
    Unlocked.Invoke();
}

void ModuleDraggableSnap::PutBack() {
    Unlock();
    tweener.Kill(KillMode::Complete);
}

}  // namespace Framework::Custom
