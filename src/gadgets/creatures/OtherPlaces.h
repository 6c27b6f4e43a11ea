#pragma once

#include <vector>

#include "engine/core/World.h"

namespace Framework::Custom {

/// The number of one of so many places, each that is free as likely as the others; -1 where none is.
template <class Test>
int DrawOther(int count, const Test& isFree) {
    std::vector<int> free;
    for (int i = 0; i < count; ++i)
        if (isFree(i)) free.push_back(i);
    return free.empty() ? -1 : Engine::World::Get().random.Pick(free);
}

}  // namespace Framework::Custom
