#include "phone/games/PhoneJukeObstaclesObstacleBlock.h"

#include "engine/graphics/SpriteRenderer.h"
#include "phone/games/PhoneJukeObstacles.h"

namespace Framework::Custom {

constexpr float kBlockSpeed = 1;  // units a second

void PhoneJukeObstaclesObstacleBlock::OnStart() {
    phoneJukeObstacles = GetComponentInParent<PhoneJukeObstacles>();
    if (phoneJukeObstacles)
        phoneJukeObstacles->OnCharacterMoving.Add(this, &PhoneJukeObstaclesObstacleBlock::HandleCharacterMoving);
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
    if (x < phoneJukeObstacles->blockXLocalPositionLimit) phoneJukeObstacles->MakeBlockInactiveAndReplace(*this);
}

}  // namespace Framework::Custom
