#pragma once

#include "engine/physics/BoxCollider2D.h"
#include "phone/games/PhoneMiniGameBase.h"

namespace Framework::Custom {

class PhoneJukeObstaclesObstacleBlock;

/// A finger carries a bee past cacti. The way moves on only while the bee is held; each tenth of a second counts, and a
/// touch ends the game.
class PhoneJukeObstacles final : public PhoneMiniGameBase {
public:
    /// The bee is on its way.
    Event<> OnCharacterMoving;

    /// Farther left a block leaves the row, and another one joins it on the right.
    float blockXLocalPositionLimit = -20;
    Ref<Transform> character;
    /// Seen while a finger holds the character.
    Ref<GameObject> holdingRing;
    /// All that the row is made of; the first one has to leave room for the character. Besides it there must be as many
    /// as are in the row.
    std::vector<Ref<PhoneJukeObstaclesObstacleBlock>> obstacleBlocks;
    Ref<PhoneJukeObstaclesObstacleBlock> startingObstacleBlock;
    int32_t maxNumberOfActiveBlocks = 5;

    void MakeBlockInactiveAndReplace(PhoneJukeObstaclesObstacleBlock& block);

    void OnStart() override;
    void StartGame() override;
    void StopGame() override;

private:
    using Blocks = std::vector<Ref<PhoneJukeObstaclesObstacleBlock>>;

    void ResetGame();
    void MakeEveryBlockInactive();
    void MakeBlockActive(PhoneJukeObstaclesObstacleBlock& block, bool putInFirstPosition = false);
    PhoneJukeObstaclesObstacleBlock* PickInactiveBlock() const;
    void PlayingGame();
    void PointerHold(Vector2 position);
    void SetControlled(bool isControlled);

    Ref<BoxCollider2D> _characterBoxCollider;
    bool _controlCharacter = false;
    Vector3 _characterStartingLocalPosition;
    Blocks _activeObstacleBlocks, _inactiveObstacleBlocks;  // the row from left to right; those that are parked
    float _activeTimePassed = 0;
};

}  // namespace Framework::Custom
