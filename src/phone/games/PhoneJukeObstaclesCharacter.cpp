#include "phone/games/PhoneJukeObstaclesCharacter.h"

#include "engine/physics/Collider2D.h"
#include "phone/games/PhoneJukeObstacles.h"
#include "phone/games/PhoneJukeObstaclesObstacleBlock.h"

namespace Framework::Custom {

void PhoneJukeObstaclesCharacter::OnStart() { _phoneJukeObstacles = GetComponentInParent<PhoneJukeObstacles>(); }

/// Several cacti at once end it only once.
void PhoneJukeObstaclesCharacter::OnTriggerEnter(Collider2D& other) {
    if (_phoneJukeObstacles && _phoneJukeObstacles->IsGameRunning() &&
        other.GetComponentInParent<PhoneJukeObstaclesObstacleBlock>())
        _phoneJukeObstacles->StopGame();
}

}  // namespace Framework::Custom
