#pragma once

#include "rules/ActionBase.h"

namespace Framework::Custom {

/// A shelf that opens a secret door when its things have been put there in the right order. Scenes give each place a
/// number, and wire what comes and goes.
class Karrow21SecretShelf : public Behaviour {
public:
    std::vector<int32_t> goodList;
    /// What is there, in the order of coming.
    std::vector<int32_t> currentList;
    Ref<ActionBase> secretDoorAnimation;

    /// One that is there already keeps its place.
    WIRED void AddInList(int32_t number);
    WIRED void Remove(int32_t number) { std::erase(currentList, number); }
    bool AreListEqual() const { return currentList == goodList; }
};

}  // namespace Framework::Custom
