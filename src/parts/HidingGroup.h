#pragma once

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Hides objects while anything is registered in it: the hair under a hat.
class HidingGroup : public Behaviour {
public:
    /// Its own object where there are none.
    std::vector<Ref<GameObject>> targets;
    std::vector<Ref<Transform>> members;
    /// It goes with its last member.
    bool autoDestroy = true;

    void Add(Transform* member);
    void Remove(Transform* member);
    /// Forgets the targets too: nothing is shown again.
    void RemoveAll();
    void Refresh();

    /// Registers the member in the target's group, which is made where there is none.
    static HidingGroup& AddTransformToHidingGroup(GameObject& groupTarget, Transform* memberTarget);

    void OnCreate() override;
};

}  // namespace Framework::Custom
