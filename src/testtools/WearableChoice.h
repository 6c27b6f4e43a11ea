#pragma once

#include <vector>

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::FrameworkTests {

/// Things to wear of one kind, gone through in a circle. Each step hands out a copy, which nobody wears yet, in place of
/// the last one.
class WearableChoice {
public:
    void Fill(std::vector<Ref<GameObject>> items);
    // None where there is nothing to choose from.
    GameObject* GetNext() { return Step(1); }
    GameObject* GetPrevious() { return Step(-1); }
    /// Somebody in the room may wear it by now: no room must be saved with two of a thing.
    void DestroyCopy();

private:
    GameObject* Step(int by);

    std::vector<Ref<GameObject>> _items;
    size_t _index = 0;
    Ref<GameObject> _copy;
};

}  // namespace Framework::FrameworkTests
