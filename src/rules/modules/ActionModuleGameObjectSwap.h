#pragma once

#include "engine/core/Transform.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::ActionModules {

/// Hides one object and shows another in its place: a whole vase and a broken one. It ends within the call.
class RECORD ActionModuleGameObjectSwap {
public:
    /// The one that is there at first. The owner's object unless another is given.
    Ref<GameObject> targetGameObject;
    Ref<GameObject> swapTargetGameObject;

    Event<> OnExecuteStart, OnExecuteEnd, OnRevertStart, OnRevertEnd, OnToggleStart, OnToggleEnd;
    FrameworkEvent ExecuteStart, ExecuteEnd, RevertStart, RevertEnd, ToggleStart, ToggleEnd;

    void Init(const Transform* target);
    /// Objects that are given replace those that were set.
    void Execute(const Transform* target = nullptr, const Transform* swap = nullptr);
    void Revert(const Transform* target = nullptr, const Transform* swap = nullptr);
    /// By what is to be seen.
    void Toggle(const Transform* target = nullptr, const Transform* swap = nullptr);

private:
    bool TakeObjects(const Transform* target, const Transform* swap);
};

}  // namespace Framework::ActionModules
