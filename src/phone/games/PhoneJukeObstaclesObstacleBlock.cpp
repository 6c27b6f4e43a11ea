#include "phone/games/PhoneJukeObstaclesObstacleBlock.h"

#include "engine/graphics/SpriteRenderer.h"
#include "phone/games/PhoneJukeObstacles.h"

namespace Framework::Custom {

constexpr float kBlockSpeed = 1;  // units a second

void PhoneJukeObstaclesObstacleBlock::OnStart() {
    _phoneJukeObstacles = GetComponentInParent<PhoneJukeObstacles>();
    if (_phoneJukeObstacles)
        _phoneJukeObstacles->OnCharacterMoving.Add(this, &PhoneJukeObstaclesObstacleBlock::HandleCharacterMoving);
}

float PhoneJukeObstaclesObstacleBlock::GetHalfWidth() const {
    auto* look = GetComponent<SpriteRenderer>();
    return look ? look->GetBounds().extents.x : 0;
}

void PhoneJukeObstaclesObstacleBlock::Park(Vector3 place) {
    isActive = false;
    GetTransform().SetLocalPosition(place);
}

void PhoneJukeObstaclesObstacleBlock::HandleCharacterMoving() {
    const float x = GetTransform().GetLocalPosition().x - kBlockSpeed * Time::Delta();
    GetTransform().SetLocalX(x);
    if (x < _phoneJukeObstacles->blockXLocalPositionLimit) _phoneJukeObstacles->MakeBlockInactiveAndReplace(*this);
}

}  // namespace Framework::Custom
