#pragma once

#include "engine/core/GameObject.h"
#include "gadgets/common/SimpleSpawner.h"

namespace Framework::Custom {

/// Puts each copy into the socket, or onto the board, that is its place.
class HoldingSimpleSpawner : public SimpleSpawner {
public:
    void OnStart() override;

private:
    void HandleSpawned(GameObject* spawned);
};

}  // namespace Framework::Custom
