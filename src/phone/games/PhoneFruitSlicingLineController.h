#pragma once

#include "engine/physics/Collider2D.h"
#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {

class PhoneFruitSlicing;
class PhoneFruitSlicingItem;

/// The blade behind the finger. It slices what it touches on its way, as long as it is fast. One stroke ends where the
/// finger turns, rests or leaves.
class PhoneFruitSlicingLineController final : public Behaviour {
public:
    /// Emits by distance.
    Ref<ParticleSystemEntity> psEntity;
    /// In units a frame of a sixtieth of a second, divided by 60.
    float minCuttingVelocity = 0.0015f;

    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override { Slice(other); }

private:
    void GameStarted();
    void PlayingGame();
    void PointerDown(Vector2 pointer);
    void PointerHold(Vector2 pointer);
    void PointerUp();
    void SetTrail(float particlesPerUnit);
    void Slice(const Collider2D& other);
    void EndStroke();

    Ref<PhoneFruitSlicing> _phoneFruitSlicing;
    Ref<Collider2D> _lineCollider;
    std::vector<int32_t> _itemsInCombo;  // their scores
    float _oldDirection = 0, _newDirection = 0, _oldXPos = 0;
    Vector2 _previousPosition;
    bool _isStaticAfterMoving = false;
};

}  // namespace Framework::Custom
