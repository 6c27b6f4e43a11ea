#include "phone/games/PhoneJumpingNinjaWallPair.h"

#include "engine/tween/TransformTweens.h"
#include "phone/games/PhoneJumpingNinja.h"

namespace Framework::Custom {

constexpr float kFloorSeconds = 0.2f;

void PhoneJumpingNinjaWallPair::OnStart() {
    _phoneJumpingNinja = GetComponentInParent<PhoneJumpingNinja>();
    ChooseWindows();
    RandomizePlatforms();
    if (_phoneJumpingNinja && _phoneJumpingNinja->IsWallOnBottom(*this)) ChangePlatformsToNormal();
}

void PhoneJumpingNinjaWallPair::ChooseWindows() {
    if (windowSprites.empty()) return;
    for (const auto& window : Live(windowSpriteRenderers)) window->SetSprite(World::Get().random.Pick(windowSprites));
}

void PhoneJumpingNinjaWallPair::RandomizePlatforms() {
    if (platforms.size() < 2 || !platforms[0] || !platforms[1]) return;
    using Type = PhoneJumpingNinjaPlatform::PlatformType;
    platforms[1]->RandomizePlatform(platforms[0]->RandomizePlatform(false) == Type::Prohibited);
}

void PhoneJumpingNinjaWallPair::ChangePlatformsToNormal() {
    for (const auto& platform : Live(platforms)) platform->ForceChangeToNormal();
}

void PhoneJumpingNinjaWallPair::CharacterLanded(bool onLeftSide) {
    const size_t side = onLeftSide ? 0 : 1;
    if (side < platforms.size() && platforms[side]) platforms[side]->CharacterLandedOnMe();
}

// The way down --------------------------------------------------------------------------------------------------------

bool PhoneJumpingNinjaWallPair::IsAtLastPosition() const {
    const size_t next = static_cast<size_t>(currentPositionIndex) + 1;  // saves may hold any number
    return next >= _phoneJumpingNinja->wallsYLocalPositions.size();
}

void PhoneJumpingNinjaWallPair::MoveToNextPosition() {
    if (!_phoneJumpingNinja || _phoneJumpingNinja->wallsYLocalPositions.size() < 2) return;
    _positionTween.Kill();
    if (IsAtLastPosition()) ResetAndPutOnTop();
    const float height = _phoneJumpingNinja->wallsYLocalPositions[static_cast<size_t>(++currentPositionIndex)];
    _positionTween =
        TweenLocalY(GetTransform(), height, kFloorSeconds).OnComplete(this, &PhoneJumpingNinjaWallPair::Arrive);
}

void PhoneJumpingNinjaWallPair::Arrive() {
    if (IsAtLastPosition()) ResetAndPutOnTop();
}

void PhoneJumpingNinjaWallPair::ResetAndPutOnTop() {
    currentPositionIndex = 0;
    ChooseWindows();
    RandomizePlatforms();
    GetTransform().SetLocalY(_phoneJumpingNinja->wallsYLocalPositions[0]);
}

}  // namespace Framework::Custom
