#include "framework/managers/SlideManager.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"
#include "framework/managers/ManagerRunner.h"

namespace Framework::Core::Managers {

void SlideManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    runner.FillManager(_roomManager);
    if (!runner.FillManager(_inputManager)) return;
    _inputManager->pointerBackground.Remove(this, &SlideManager::PointerDrag);
    _inputManager->pointerBackground.Add(this, &SlideManager::PointerDrag);
}

void SlideManager::PointerDrag(Vector2 worldPosition, int32_t pointerId, int32_t) {
    const bool isKnown = std::any_of(_positions.begin(), _positions.end(),
                                     [=](const Drag& drag) { return drag.pointerId == pointerId; });
    if (worldPosition.y > 0 && !isKnown) _positions.push_back({pointerId, worldPosition});
}

void SlideManager::HandleUpdate(ManagerRunner& runner) {
    if (!_roomManager || !_roomManager->IsCameraHeld()) {
        if (_positions.empty() || (_roomManager && _roomManager->IsSlideDisabled()))
            Coast();
        else
            Follow();
    }
    _positions.clear();
    ManagerBase::HandleUpdate(runner);
}

void SlideManager::Coast() {
    _lastPosition = {};
    if (std::abs(_velocity.x) <= velocityMinLimit && std::abs(_velocity.y) <= velocityMinLimit) return;
    MoveCamera();
    Approach({}, VelocitySlow);
}

void SlideManager::Follow() {
    auto drag =
        std::find_if(_positions.begin(), _positions.end(), [this](const Drag& d) { return d.pointerId == _lastId; });
    if (drag == _positions.end()) {
        drag = _positions.begin();
        _lastId = drag->pointerId;
        _lastPosition = drag->position;
        _velocity = {};
    }
    const Vector2 current = drag->position;
    Vector2 delta = _lastPosition == Vector2() ? Vector2() : _lastPosition - current;
    if (!_roomManager || !_roomManager->IsVerticalSlideEnabled()) delta.y = 0;
    // The room moves below the finger: what is left next time is the finger's own movement.
    _lastPosition = current + MoveCamera();
    Approach(delta, VelocityRise);
}

Vector2 SlideManager::MoveCamera() {
    if (!_roomManager || !_inputManager || !_inputManager->GetInputCamera()) return {};
    const Transform& camera = _inputManager->GetInputCamera()->GetTransform();
    const Vector3 before = camera.GetPosition();
    _roomManager->MoveCamera(before.x + _velocity.x, before.y + _velocity.y);
    const Vector3 moved = camera.GetPosition() - before;
    return {moved.x, moved.y};
}

void SlideManager::Approach(Vector2 velocity, float rate) {
    _velocity = Lerp(_velocity, velocity, rate * Time::Delta());
}

}  // namespace Framework::Core::Managers
