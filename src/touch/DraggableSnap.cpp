#include "touch/DraggableSnap.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"

namespace Framework::Core {
namespace {
constexpr float kAnchorSnapDistance = 0.01f;
constexpr float kSpeedOn = 10;  // a second
constexpr float kDurationOff = 0.15f;
}  // namespace

void DraggableSnap::Lock(const SnapModule& part, Sockets::Socket& socket, const std::vector<Ref<SocketTag>>* newTags,
                         std::optional<Vector2> newOffset) {
    if (socket.HasTag(newTags ? *newTags : tags)) Lock(part, &socket.GetTransform(), newTags, newOffset);
}

void DraggableSnap::Lock(const Parts& parts, Transform* anchor, const std::vector<Ref<SocketTag>>* newTags,
                         std::optional<Vector2> newOffset) {
    if (_currentAnchor) return;
    _firstFrame = true;
    if (newTags) tags = *newTags;
    if (newOffset) offset = *newOffset;
    for (const Tween& tween : _tweeners) tween.Kill();
    _tweeners.assign(parts.size(), {});
    _lastPosition.assign(parts.size(), {});
    for (size_t i = 0; i < parts.size(); ++i)
        if (parts[i].transform)
            _lastPosition[i] = parts[i].transform->GetPosition();
        else
            Debug::LogWarning(
                "Framework.Core.DraggableSnap Snap preview is checked but no transform is defined: you should either "
                "set snap modules to 0 or set specific transforms!");
    if (parts.empty() || !parts[0].transform) return;
    const auto* owner = parts[0].transform->GetComponentInParent<Sockets::DraggableSocketHandler>(Include::Inactive);
    if (!owner) return;
    _currentParent = &owner->GetTransform();
    _currentTarget = parts;
    FindCarriers();
    _currentAnchor = anchor;
    _isAnchored = false;
    OnLockStart(parts, anchor);
    LockStarted.Invoke();
}

void DraggableSnap::Update() {
    if (!_currentAnchor || !_currentParent) return;
    for (size_t i = 0; i < _currentTarget.size(); ++i)
        if (_currentTarget[i].transform) Step(_currentTarget[i], _lastPosition[i]);
    MoveCarriers();
    nextSnapIsInstant = false;
}

void DraggableSnap::FindCarriers() {
    for (Transform* child : _currentParent->GetChildren()) {
        const bool isPart = std::any_of(_currentTarget.begin(), _currentTarget.end(),
                                        [&](const SnapModule& part) { return part.transform == child; });
        const bool isKnown = std::any_of(_carriers.begin(), _carriers.end(),
                                         [&](const Carrier& carrier) { return carrier.transform == child; });
        if (isPart || isKnown || !child->GetComponent<IHoldGameObject>()) continue;
        _carriers.push_back({child, child->GetLocalPosition()});
    }
}

void DraggableSnap::MoveCarriers() {
    const Vector3 way = _currentTarget[0].transform ? _currentTarget[0].transform->GetLocalPosition() : Vector3();
    for (const Carrier& carrier : _carriers)
        if (carrier.transform) carrier.transform->SetLocalPosition(carrier.home + Vector3(way.x, way.y, 0));
}

void DraggableSnap::Step(SnapModule& part, Vector3& last) {
    Vector3 place = _currentParent->GetPosition();
    const Vector2 goal = Vector2(_currentAnchor->GetPosition()) - offset;
    const float rate = Clamp01(part.rate);
    if (snapX) place.x += (goal.x - place.x) * rate;
    if (snapY) place.y += (goal.y - place.y) * rate;
    if (!_isAnchored) {
        const float share = nextSnapIsInstant ? 1 : Clamp01(Time::Delta() * kSpeedOn);
        place = Vector2(last) + (Vector2(place) - Vector2(last)) * share;
        if (Distance(last, place) < kAnchorSnapDistance || nextSnapIsInstant) {
            _isAnchored = true;
            if (!_firstFrame) LockEnd();
        }
    }
    _firstFrame = false;
    part.transform->SetPosition(place);
    last = place;
}

void DraggableSnap::Unlock() {
    if (!_currentAnchor) return;
    for (size_t i = 0; i < _currentTarget.size(); ++i) {
        _tweeners[i].Kill();
        if (Transform* part = _currentTarget[i].transform.Get())
            _tweeners[i] = TweenLocalPosition(*part, {}, kDurationOff);
    }
    for (const Carrier& carrier : _carriers)
        if (carrier.transform) _tweeners.push_back(TweenLocalPosition(*carrier.transform, carrier.home, kDurationOff));
    OnUnlock(_currentTarget, _currentAnchor.Get());
    Unlocked.Invoke();
    _currentTarget.clear();
    _currentAnchor = nullptr;
    _isAnchored = false;
}

void DraggableSnap::GoHome() {
    Unlock();
    for (const Tween& tween : _tweeners) tween.Kill(KillMode::Complete);
    _tweeners.clear();
    _carriers.clear();
}

void DraggableSnap::LockEnd() {
    OnLockEnd(_currentTarget, _currentAnchor.Get());
    LockEnded.Invoke();
}

}  // namespace Framework::Core
