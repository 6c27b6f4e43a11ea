#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Once a day an animal has left something at one of several places, unless the last one still lies there.
class PoopGenerator final : public Behaviour {
public:
    /// The day of the year when it looked last.
    int32_t lastDay = -1;
    std::vector<Ref<GameObject>> gameObjectToSpawn;
    std::vector<Ref<Transform>> transformToSpawnArray;

    /// Looks whether a new day has come.
    WIRED void UpdateDate();

    void OnStart() override { UpdateDate(); }

private:
    bool IsNewDay();
    void GeneratePoop();
    bool CheckIfThereIsAnySpawnedItem() const;
};

}  // namespace Framework::Custom
