#pragma once

#include "engine/tween/Tween.h"
#include "phone/games/PhoneJumpingNinjaPlatform.h"

namespace Framework::Custom {

/// One floor of the two houses between which the frog climbs. It sinks with each jump, and comes back at the top as
/// another one.
class PhoneJumpingNinjaWallPair final : public Behaviour {
public:
    std::vector<Ref<SpriteRenderer>> windowSpriteRenderers;
    /// What the windows may show.
    std::vector<Ref<Sprite>> windowSprites;
    /// The left one and the right one.
    std::vector<Ref<PhoneJumpingNinjaPlatform>> platforms;
    /// Which of the game's heights it stands at.
    int32_t currentPositionIndex = 0;

    void MoveToNextPosition();
    void ChangePlatformsToNormal();
    void CharacterLanded(bool onLeftSide);

    void OnStart() override;

private:
    void ChooseWindows();
    /// One of the two always carries the frog.
    void RandomizePlatforms();
    void ResetAndPutOnTop();
    bool IsAtLastPosition() const;
    void Arrive();

    Tween _positionTween;
    Ref<PhoneJumpingNinja> _phoneJumpingNinja;
};

}  // namespace Framework::Custom
