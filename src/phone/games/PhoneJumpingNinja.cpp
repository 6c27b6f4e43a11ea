#include "phone/games/PhoneJumpingNinja.h"

#include "phone/games/PhoneJumpingNinjaWallPair.h"

namespace Framework::Custom {

constexpr float kSecondsToFall = 1;  // until a weak platform breaks, and until nobody sees the frog any more

void PhoneJumpingNinja::OnStart() {
    PhoneMiniGameBase::OnStart();
    OnPlayingGame.Add(this, &PhoneJumpingNinja::PlayingGame);
    if (jumpToSideTransformCurves) {
        jumpToSideTransformCurves->curves.OnExecuteEnd.Add(this, &PhoneJumpingNinja::JumpEnded);
        jumpToSideTransformCurves->curves.OnRevertEnd.Add(this, &PhoneJumpingNinja::JumpEnded);
    }
    for (const auto& jump : Live(jumpUpOnLeftTransformCurves, jumpUpOnRightTransformCurves))
        jump->curves.OnExecuteEnd.Add(this, &PhoneJumpingNinja::JumpEnded);
    _currentWallPairIndex = static_cast<int32_t>(walls.size()) - 1;
    if (ninjaCharacter) {
        _ninjaStartingLocalPosition = ninjaCharacter->GetLocalPosition();
        _ninjaRigidbody2d = ninjaCharacter->GetComponent<Rigidbody2D>();
        if (auto* look = ninjaCharacter->GetComponentInChildren<SpriteRenderer>(Include::Inactive))
            _restingSprite = look->GetSprite();
    }
    if (PhoneJumpingNinjaWallPair* wall = GetWall()) wall->ChangePlatformsToNormal();
}

// Rounds --------------------------------------------------------------------------------------------------------------

void PhoneJumpingNinja::StartGame() {
    PhoneMiniGameBase::StartGame();
    ResetGame();
}

void PhoneJumpingNinja::StopGame() {
    CancelCalls(&PhoneJumpingNinja::CharacterFell);
    PhoneMiniGameBase::StopGame();
}

void PhoneJumpingNinja::ResetGame() {
    timeLeft = static_cast<float>(gamePlayDuration / 2);
    for (const auto& jump : Live(jumpToSideTransformCurves, jumpUpOnLeftTransformCurves, jumpUpOnRightTransformCurves))
        jump->Halt(false);
    _isOnCoolDown = false;
    StopFalling();
    if (ninjaCharacter) ninjaCharacter->SetLocalPosition(_ninjaStartingLocalPosition);
    if (jumpingSpriteAnimator) jumpingSpriteAnimator->Pause();
    ShowSprite(_restingSprite);
    if (PhoneJumpingNinjaWallPair* wall = GetWall()) wall->ChangePlatformsToNormal();
}

void PhoneJumpingNinja::ShowSprite(const Ref<Sprite>& sprite) {
    auto* look = ninjaCharacter ? ninjaCharacter->GetComponentInChildren<SpriteRenderer>(Include::Inactive) : nullptr;
    if (look && sprite) look->SetSprite(sprite);
}

// Jumps ---------------------------------------------------------------------------------------------------------------

PhoneJumpingNinjaWallPair* PhoneJumpingNinja::GetWall() const {
    return walls.empty() ? nullptr : walls[static_cast<size_t>(_currentWallPairIndex)].Get();
}
bool PhoneJumpingNinja::IsWallOnBottom(const PhoneJumpingNinjaWallPair& wall) const { return GetWall() == &wall; }

void PhoneJumpingNinja::PlayingGame() {
    const PrimaryPointer pointer = GetPointer();
    if (pointer.state == PrimaryPointer::Pressed) PointerDown(pointer.position);
}

void PhoneJumpingNinja::PointerDown(Vector2 position) {
    if (_isOnCoolDown || !ninjaCharacter) return;
    MoveEveryWallToNextPosition();
    CancelCalls();
    _isOnCoolDown = true;
    if (position.x < GetTransform().GetPosition().x)
        JumpToLeft();
    else
        JumpToRight();
    if (jumpingSpriteAnimator) jumpingSpriteAnimator->Execute();
}

void PhoneJumpingNinja::MoveEveryWallToNextPosition() {
    if (walls.empty()) return;
    if (--_currentWallPairIndex < 0) _currentWallPairIndex = static_cast<int32_t>(walls.size()) - 1;
    for (const auto& wall : walls) wall->MoveToNextPosition();
}

void PhoneJumpingNinja::JumpToLeft() {
    const bool isAcross = ninjaCharacter->GetPosition().x > GetTransform().GetPosition().x;
    (isAcross ? jumpToSideTransformCurves : jumpUpOnLeftTransformCurves)->Execute();
}
void PhoneJumpingNinja::JumpToRight() {
    if (ninjaCharacter->GetPosition().x < GetTransform().GetPosition().x)
        jumpToSideTransformCurves->Revert();
    else
        jumpUpOnRightTransformCurves->Execute();
}

void PhoneJumpingNinja::JumpEnded() {
    _isOnCoolDown = false;
    if (!IsGameRunning()) return;
    const bool isLeft = ninjaCharacter->GetPosition().x < GetTransform().GetPosition().x;
    if (PhoneJumpingNinjaWallPair* wall = GetWall()) wall->CharacterLanded(isLeft);
}

// Falls ---------------------------------------------------------------------------------------------------------------

void PhoneJumpingNinja::WillFallUnlessJumps() { CallLater(&PhoneJumpingNinja::CharacterFell, kSecondsToFall); }

void PhoneJumpingNinja::CharacterFell() {
    if (_ninjaRigidbody2d) _ninjaRigidbody2d->SetBodyType(BodyType::Dynamic);
    if (jumpingSpriteAnimator) jumpingSpriteAnimator->Pause();
    ShowSprite(fallingSprite);
    StopGame();
    CallLater(&PhoneJumpingNinja::StopFalling, kSecondsToFall);
}

void PhoneJumpingNinja::StopFalling() {
    CancelCalls();
    if (!_ninjaRigidbody2d) return;
    _ninjaRigidbody2d->SetBodyType(BodyType::Kinematic);
    _ninjaRigidbody2d->SetVelocity({});
}

}  // namespace Framework::Custom
