#include "gadgets/creatures/CleaningRobot.h"

#include "framework/sound/SoundManager.h"
#include "gadgets/creatures/DraggableKiller.h"

namespace Framework::Custom {

void CleaningRobot::OnStart() {
    PathFollow::OnStart();
    _draggableKiller = GetComponentInChildren<DraggableKiller>(Include::Inactive);
    _hum = ReserveSoundAt(*target, loopSound, true);
}

void CleaningRobot::StartSetup() {
    PathFollow::StartSetup();
    GetPolygonPoints();
    SetPathPoint(target->GetPosition(), GetPoint(currentPositionIndex));
}

void CleaningRobot::GetPolygonPoints() {
    if (polygonCollider) pathPoints = polygonCollider->GetPoints();
}

Vector3 CleaningRobot::GetPoint(int index) const {
    if (pathPoints.empty() || !polygonCollider) return initialPoint;
    const bool isPoint = index >= 0 && index < static_cast<int>(pathPoints.size());
    const Vector3 point = polygonCollider->GetTransform().TransformPoint(pathPoints[isPoint ? index : 0]);
    return {point.x, point.y, 0};
}

void CleaningRobot::SetPathPoint(Vector3 start, Vector3 stop) {
    startPoint = start;
    endPoint = stop;
}

void CleaningRobot::StartMovement() {
    if (_isOnRound || !_draggableKiller) return;
    _isOnRound = true;
    _draggableKiller->StartKilling();
    PlayLoopSound();
    roundStarted.Invoke();
    DriveNextLeg();
}

void CleaningRobot::DriveNextLeg() {
    SetNextMovementPath();
    PathFollow::StartMovement();
}

void CleaningRobot::SetNextMovementPath() {
    ++currentPositionIndex;
    isOn = currentPositionIndex < static_cast<int>(pathPoints.size());
    SetPathPoint(target->GetPosition(), isOn ? GetPoint(currentPositionIndex) : initialPoint);
}

void CleaningRobot::MovementEnded() {
    if (isOn) return DriveNextLeg();
    PathFollow::MovementEnded();
    EndRound();
}

void CleaningRobot::ResetPosition() {
    if (isOn) GoHome();
}

void CleaningRobot::GoHome() {
    if (!_isOnRound) return;
    StopMovement();
    target->SetPosition(initialPoint);
    EndRound();
}

void CleaningRobot::EndRound() {
    _isOnRound = isOn = false;
    if (_draggableKiller) _draggableKiller->StopKilling();
    StopLoopSound();
    ResetTimer();
    currentPositionIndex = 0;
    SetPathPoint(target->GetPosition(), GetPoint(0));
    roundEnded.Invoke();
}

void CleaningRobot::PlayLoopSound() {
    if (_hum) _hum->Play();
}

void CleaningRobot::StopLoopSound() {
    if (_hum) _hum->Stop();
}

}  // namespace Framework::Custom
