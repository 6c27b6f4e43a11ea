#pragma once

#include <optional>

#include "engine/tween/Tween.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "parts/modules/Module.h"

namespace Framework::Core::Sockets {
class Socket;
}

namespace Framework::Custom {

/// Pulls a part of a carried object, usually its picture, onto an anchor and keeps it there while the object itself
/// goes on with the finger: a brush that stays on the canvas. Let go, the part slides back onto its parent.
///
/// The owner calls `Update` every frame while the object is held, and `PutBack` when it comes to rest.
struct RECORD ModuleDraggableSnap : Module {
    static constexpr float anchorDistance = 0.01f;
    static constexpr float speedOn = 10;
    static constexpr float durationOff = 0.15f;

    /// The pull begins, the part has arrived, it was let go. They tell the part and the anchor.
    Event<Transform*, Transform*> OnLockStart, OnLockEnd, OnUnlock;
    // Told before each of these happenings.
    FrameworkEventTransform SendLockTarget, SendAnchorTarget;
    FrameworkEvent LockStarted, LockEnded, Unlocked;

    /// An anchor that is a socket must be of one of these kinds.
    std::vector<Ref<SocketTag>> tags;
    /// Is taken off the anchor's place.
    UNSAVED Vector2 offset;
    /// It has arrived and follows the anchor.
    bool isAnchored = false;

    ModuleDraggableSnap() = default;
    ModuleDraggableSnap(std::vector<Ref<SocketTag>> tags, Vector2 offset) : tags(std::move(tags)), offset(offset) {}

    /// Takes over what is stored. Who listens stays.
    ModuleDraggableSnap& operator=(const ModuleDraggableSnap& other);

    /// Without tags, the module's own count. Nothing happens while another anchor has the part.
    void Lock(Transform& target, Sockets::Socket& anchor, const std::vector<Ref<SocketTag>>& tags = {},
              std::optional<Vector2> offset = {});
    void Lock(Transform& target, Transform& anchor, const std::vector<Ref<SocketTag>>& tags = {},
              std::optional<Vector2> offset = {});
    void Unlock();
    void LockEnd();
    void Update();
    /// Puts the part back at once, whether it is locked or on its way home.
    void PutBack();

    bool IsLocked() const { return static_cast<bool>(currentAnchor); }

    UNSAVED Vector3 lastPosition;
    UNSAVED Ref<Transform> currentTarget, currentAnchor;
    UNSAVED Tween tweener;  // back home
};

}  // namespace Framework::Custom
