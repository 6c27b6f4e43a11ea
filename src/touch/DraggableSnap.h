#pragma once

#include "engine/tween/Tween.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core {

/// Shows where a carried thing would sit: parts of its picture slide ahead to the place in the socket, stay there while
/// the thing is near, and slide back when it leaves. What the thing carries goes along with the first part.
class DraggableSnap final {
public:
    using SnapModule = Sockets::DraggableSocketHandler::SnapModule;
    using Parts = std::vector<SnapModule>;

    DraggableSnap() = default;
    explicit DraggableSnap(std::vector<Ref<SocketTag>> tags, Vector2 offset = {})
        : tags(std::move(tags)), offset(offset) {}

    // Which axes follow the place.
    bool snapX = true;
    bool snapY = true;
    /// Sockets of other kinds show nothing.
    std::vector<Ref<SocketTag>> tags;
    /// Taken off the place.
    Vector2 offset;
    /// The next step goes all the way.
    bool nextSnapIsInstant = false;

    // They tell the parts and the place.
    Event<const Parts&, Transform*> OnLockStart, OnLockEnd, OnUnlock;
    FrameworkEvent LockStarted, LockEnded, Unlocked;

    /// The parts set out for the place. Nothing happens while they are under way to another one.
    void Lock(const Parts& parts, Transform* anchor, const std::vector<Ref<SocketTag>>* newTags = nullptr,
              std::optional<Vector2> newOffset = {});
    void Lock(const SnapModule& part, Transform* anchor, const std::vector<Ref<SocketTag>>* newTags = nullptr,
              std::optional<Vector2> newOffset = {}) {
        Lock(Parts{part}, anchor, newTags, newOffset);
    }
    /// Only onto a socket of one of the kinds.
    void Lock(const SnapModule& part, Sockets::Socket& socket, const std::vector<Ref<SocketTag>>* newTags = nullptr,
              std::optional<Vector2> newOffset = {});
    /// A step, each frame.
    void Update();
    void Unlock();
    /// The same, at once.
    void GoHome();

    bool IsLocked() const { return bool(_currentAnchor); }
    /// The parts have arrived.
    bool IsAnchored() const { return _isAnchored; }

private:
    /// A place on the thing that holds others: the dish of a plate.
    struct Carrier {
        Ref<Transform> transform;
        Vector3 home;
    };

    void LockEnd();
    void Step(SnapModule& part, Vector3& last);
    void FindCarriers();
    void MoveCarriers();

    bool _isAnchored = false;
    bool _firstFrame = false;
    std::vector<Vector3> _lastPosition;
    std::vector<Tween> _tweeners;
    Parts _currentTarget;
    std::vector<Carrier> _carriers;  // those that are not at home
    Ref<Transform> _currentAnchor, _currentParent;
};

}  // namespace Framework::Core
