#pragma once

#include "engine/physics/Rigidbody2D.h"
#include "phone/games/PhoneJumpingNinjaPlatform.h"
#include "phone/games/PhoneMiniGameBase.h"
#include "rules/actions/ActionTransformCurves.h"
#include "rules/animators/ActionSpriteAnimator.h"

namespace Framework::Custom {

class PhoneJumpingNinjaWallPair;

/// A frog climbs between two houses: a tap on the left or on the right brings it one floor higher on that side. Each safe
/// landing counts and gives a little more time.
class PhoneJumpingNinja final : public PhoneMiniGameBase {
public:
    /// What a platform of that type looks like.
    struct RECORD Platform {
        PhoneJumpingNinjaPlatform::PlatformType type = PhoneJumpingNinjaPlatform::PlatformType::Normal;
        Ref<Sprite> platformSprite;
    };

    /// The heights of the floors, from the top down; the last one is out of sight.
    std::vector<float> wallsYLocalPositions;
    /// From the top down. After a jump the frog stands on the one before.
    std::vector<Ref<PhoneJumpingNinjaWallPair>> walls;
    std::vector<Platform> platforms;
    Ref<Transform> ninjaCharacter;
    /// Forward from right to left, backward from left to right.
    Ref<Actions::ActionTransformCurves> jumpToSideTransformCurves;
    Ref<Actions::ActionTransformCurves> jumpUpOnLeftTransformCurves, jumpUpOnRightTransformCurves;
    Ref<Actions::ActionSpriteAnimator> jumpingSpriteAnimator;
    /// What the frog looks like while it falls.
    Ref<Sprite> fallingSprite;

    bool IsWallOnBottom(const PhoneJumpingNinjaWallPair& wall) const;
    void AddToTimeLeft(float value) { timeLeft += value; }
    /// The platform below the frog breaks in a moment.
    void WillFallUnlessJumps();
    void CharacterFell();

    void OnStart() override;
    void StartGame() override;
    void StopGame() override;

private:
    void ResetGame();
    void StopFalling();
    void PlayingGame();
    void PointerDown(Vector2 position);
    void JumpToLeft();
    void JumpToRight();
    void JumpEnded();
    void MoveEveryWallToNextPosition();
    /// On the frog's floor.
    PhoneJumpingNinjaWallPair* GetWall() const;
    void ShowSprite(const Ref<Sprite>& sprite);

    int32_t _currentWallPairIndex = 0;
    bool _isOnCoolDown = false;  // the frog is in the air
    Ref<Rigidbody2D> _ninjaRigidbody2d;
    Vector2 _ninjaStartingLocalPosition;
    Ref<Sprite> _restingSprite;
};

}  // namespace Framework::Custom
