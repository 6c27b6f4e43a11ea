#include "minigames/UFOBot.h"

#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "minigames/ArcadeUFOGame.h"
#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {
namespace {

constexpr float kTumbleSeconds = 0.1f;
constexpr int kTumbles = 4;

bool IsHeads() { return World::Get().random.Integer(0, 2) == 1; }

}  // namespace

void UFOBot::OnStart() { _ufoAudioController = ReserveSoundAt(*this, shootUfoAudioClip); }

float UFOBot::GetRandomXPosition() {
    _isInLeftPart = !IsHeads();
    return _isInLeftPart ? ufoStartingXPosition.x : ufoStartingXPosition.y;
}

void UFOBot::SetUfoStartingPosition() {
    const float x = GetRandomXPosition();
    GetTransform().SetLocalPosition({x, ufoStartingYPosition, GetTransform().GetLocalPosition().z});
}

void UFOBot::MoveUfoRandomly() {
    _isUsed = true;
    const Vector3 end(IsHeads() ? limitsOnX.y : limitsOnX.x, GetLowestPosition(), GetTransform().GetLocalPosition().z);
    _ufoMovingTween = TweenLocalPosition(GetTransform(), end, flyingDuration).OnComplete(this, &UFOBot::ResetUfo);
}

void UFOBot::UfoStartMoving() {
    SetUfoStartingPosition();
    MoveUfoRandomly();
}

void UFOBot::OnTriggerEnter(Collider2D& other) {
    if (&other == leftRightDelimiterCollider.Get()) _isInLeftPart = !_isInLeftPart;
}

void UFOBot::ShootUfo() {
    if (_ufoAudioController) _ufoAudioController->Play();
    ++_hitPoints;
    if (auto* bubbles = GetComponent<ParticleSystemEntity>()) bubbles->Play();
    CollapseUfo();
}

void UFOBot::CollapseUfo() {
    if (std::exchange(_isCollapsing, true)) return;
    _ufoMovingTween.Kill();
    TweenLocalY(GetTransform(), GetLowestPosition(), collapsingDuration).OnComplete(this, &UFOBot::ResetUfo);
    _ufoMovingTween =
        TweenLocalRotation(GetTransform(), {0, 0, 180}, kTumbleSeconds).SetLoops(kTumbles, LoopMode::BackAndForth);
}

void UFOBot::ResetUfo() {
    _hitPoints = 0;
    const bool wasHit = std::exchange(_isCollapsing, false);
    _isUsed = false;
    if (!wasHit && ufoOwner) ufoOwner->IncrementMissedPoints(1);
}

void UFOBot::Hide() {
    _isUsed = _isCollapsing = false;
    KillTweens(GetTransform());
    GetTransform().SetLocalAngle(0);
    GetTransform().SetLocalY(ufoStartingYPosition);
}

}  // namespace Framework::Custom
