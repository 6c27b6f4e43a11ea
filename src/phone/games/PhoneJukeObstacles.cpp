#include "phone/games/PhoneJukeObstacles.h"

#include "phone/games/PhoneJukeObstaclesObstacleBlock.h"

namespace Framework::Custom {

constexpr Vector3 kParkingPlace{100, 100, 0};
constexpr float kBlockOverlap = 0.1f;
constexpr float kPointsPerSecond = 10;

void PhoneJukeObstacles::OnStart() {
    PhoneMiniGameBase::OnStart();
    OnPlayingGame.Add(this, &PhoneJukeObstacles::PlayingGame);
    if (character) {
        _characterBoxCollider = character->GetComponent<BoxCollider2D>();
        _characterStartingLocalPosition = character->GetLocalPosition();
    }
    ResetGame();
}

void PhoneJukeObstacles::StartGame() {
    PhoneMiniGameBase::StartGame();
    ResetGame();
}

void PhoneJukeObstacles::StopGame() {
    PhoneMiniGameBase::StopGame();
    SetControlled(false);
}

// The row -------------------------------------------------------------------------------------------------------------

void PhoneJukeObstacles::ResetGame() {
    _activeTimePassed = 0;
    if (character) character->SetLocalPosition(_characterStartingLocalPosition);
    MakeEveryBlockInactive();
    if (!startingObstacleBlock) return;
    startingObstacleBlock->GetTransform().SetLocalPosition({});
    startingObstacleBlock->isActive = true;
    std::erase(_inactiveObstacleBlocks, startingObstacleBlock);
    _activeObstacleBlocks.push_back(startingObstacleBlock);
    if (auto* block = PickInactiveBlock()) MakeBlockActive(*block, true);
    while (static_cast<int>(_activeObstacleBlocks.size()) < maxNumberOfActiveBlocks) {
        auto* block = PickInactiveBlock();
        if (!block) return;
        MakeBlockActive(*block);
    }
}

void PhoneJukeObstacles::MakeEveryBlockInactive() {
    _activeObstacleBlocks.clear();
    _inactiveObstacleBlocks.clear();
    for (const auto& block : Live(obstacleBlocks)) {
        _inactiveObstacleBlocks.push_back(block);
        block->Park(kParkingPlace);
    }
}

PhoneJukeObstaclesObstacleBlock* PhoneJukeObstacles::PickInactiveBlock() const {
    return _inactiveObstacleBlocks.empty() ? nullptr : World::Get().random.Pick(_inactiveObstacleBlocks).Get();
}

void PhoneJukeObstacles::MakeBlockActive(PhoneJukeObstaclesObstacleBlock& block, bool putInFirstPosition) {
    auto& row = _activeObstacleBlocks;
    const auto& neighbour = putInFirstPosition ? row.front() : row.back();
    const float distance = neighbour->GetHalfWidth() + block.GetHalfWidth() - kBlockOverlap;
    const float x = neighbour->GetTransform().GetLocalPosition().x + (putInFirstPosition ? -distance : distance);
    row.insert(putInFirstPosition ? row.begin() : row.end(), &block);
    block.GetTransform().SetLocalPosition({x, 0, 0});
    block.isActive = true;
    std::erase(_inactiveObstacleBlocks, &block);
}

void PhoneJukeObstacles::MakeBlockInactiveAndReplace(PhoneJukeObstaclesObstacleBlock& block) {
    block.Park(kParkingPlace);
    if (!std::erase(_activeObstacleBlocks, &block)) return;  // it was parked, and has drifted here
    _inactiveObstacleBlocks.push_back(&block);
    MakeBlockActive(*PickInactiveBlock());
}

// Play ----------------------------------------------------------------------------------------------------------------

void PhoneJukeObstacles::SetControlled(bool isControlled) {
    _controlCharacter = isControlled;
    if (holdingRing) holdingRing->SetActive(isControlled);
}

void PhoneJukeObstacles::PlayingGame() {
    const PrimaryPointer pointer = GetPointer();
    if (pointer.state == PrimaryPointer::Pressed) {
        if (_characterBoxCollider && _characterBoxCollider->ContainsPoint(pointer.position)) SetControlled(true);
    } else if (pointer.state == PrimaryPointer::Held) {
        if (_controlCharacter) PointerHold(pointer.position);
    } else if (_controlCharacter) {
        SetControlled(false);
    }
}

void PhoneJukeObstacles::PointerHold(Vector2 position) {
    character->SetPosition(position);
    _activeTimePassed += Time::Delta();
    SetScore(static_cast<int32_t>(_activeTimePassed * kPointsPerSecond));
    OnCharacterMoving();
}

}  // namespace Framework::Custom
