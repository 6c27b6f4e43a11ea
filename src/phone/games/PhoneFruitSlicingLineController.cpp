#include "phone/games/PhoneFruitSlicingLineController.h"

#include "engine/physics/PhysicsQueries.h"
#include "framework/core/Debug.h"
#include "phone/games/PhoneFruitSlicing.h"
#include "phone/games/PhoneFruitSlicingItem.h"

namespace Framework::Custom {

constexpr float kRestingWay = 0.01f;
constexpr float kTrailParticles = 10;
constexpr float kUsualFrames = 60;

void PhoneFruitSlicingLineController::OnStart() {
    _phoneFruitSlicing = GetComponentInParent<PhoneFruitSlicing>();
    _lineCollider = GetComponent<Collider2D>();
    if (!_lineCollider) Debug::LogError("You need to put a collider on the line GameObject", &GetGameObject());
    GameStarted();
    if (!_phoneFruitSlicing) return;
    _phoneFruitSlicing->OnGameStarted.Add(this, &PhoneFruitSlicingLineController::GameStarted);
    _phoneFruitSlicing->OnPlayingGame.Add(this, &PhoneFruitSlicingLineController::PlayingGame);
}

void PhoneFruitSlicingLineController::GameStarted() {
    SetTrail(0);
    if (_lineCollider) _lineCollider->SetEnabled(false);
}

void PhoneFruitSlicingLineController::PlayingGame() {
    if (!_phoneFruitSlicing->IsGameRunning()) return;
    const PrimaryPointer pointer = _phoneFruitSlicing->GetPointer();
    switch (pointer.state) {
        case PrimaryPointer::Pressed:
            return PointerDown(pointer.position);
        case PrimaryPointer::Held:
            return PointerHold(pointer.position);
        case PrimaryPointer::Released:
            return PointerUp();
        case PrimaryPointer::None:
            return;
    }
}

void PhoneFruitSlicingLineController::PointerDown(Vector2 pointer) {
    _previousPosition = pointer;
    GetTransform().SetPosition(pointer);
}

void PhoneFruitSlicingLineController::PointerHold(Vector2 pointer) {
    const Vector2 from = GetTransform().GetPosition();
    if (Distance(pointer, from) < kRestingWay) {
        if (!std::exchange(_isStaticAfterMoving, true)) EndStroke();
        return;
    }
    const float way = Distance(_previousPosition, pointer);
    const float speed = way / std::max(Time::Delta(), 0.001f) / (kUsualFrames * kUsualFrames);
    const bool isCutting = speed > minCuttingVelocity;
    if (isCutting) _isStaticAfterMoving = false;
    _oldDirection = from.x - _oldXPos;
    _newDirection = pointer.x - from.x;
    _oldXPos = from.x;
    if (way > 0 && _oldDirection * _newDirection <= 0) EndStroke();
    if (_lineCollider) {
        _lineCollider->SetEnabled(isCutting);
        // Also what it passed between two frames.
        if (isCutting)
            for (const PhysicsHit& hit : Physics::Cast(*_lineCollider, pointer - from, Distance(from, pointer)))
                Slice(*hit.collider);
    }
    GetTransform().SetPosition(pointer);
    _previousPosition = pointer;
    SetTrail(kTrailParticles);
}

void PhoneFruitSlicingLineController::PointerUp() {
    GameStarted();
    EndStroke();
}

void PhoneFruitSlicingLineController::SetTrail(float particlesPerUnit) {
    if (!psEntity) return;
    for (auto* system :
         psEntity->GetGeneratedParticleSystem().GetGameObject().GetComponentsInChildren<ParticleSystem>())
        system->rateOverDistance = particlesPerUnit;
}

void PhoneFruitSlicingLineController::Slice(const Collider2D& other) {
    auto* item = other.GetComponentInParent<PhoneFruitSlicingItem>();
    if (!item) return;
    const int32_t value = item->scoreValue;
    if (item->SliceItem()) _itemsInCombo.push_back(value);
}

void PhoneFruitSlicingLineController::EndStroke() {
    if (_phoneFruitSlicing) _phoneFruitSlicing->CalculateComboBonusScore(_itemsInCombo);
    _itemsInCombo.clear();
}

}  // namespace Framework::Custom
