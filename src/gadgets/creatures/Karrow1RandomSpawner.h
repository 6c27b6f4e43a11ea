#pragma once

#include "gadgets/common/SimpleSpawner.h"

namespace Framework::Custom {

/// Lets a spawner put out something every few seconds, each time at any of several places: apples fall from a tree.
class Karrow1RandomSpawner final : public Behaviour {
public:
    std::vector<Ref<Transform>> positions;
    /// Seconds.
    float timeToWait = 0;
    Ref<SimpleSpawner> spawner;

    void OnStart() override;

private:
    void Spawn();
};

}  // namespace Framework::Custom
