#pragma once

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A mirror that shows the room where the device can afford it, and a painted shine elsewhere.
class MirrorHandler : public Behaviour {
public:
    static constexpr int kNeededMegabytes = 600;

    Ref<GameObject> reflection, dummyObject;

    void OnStart() override;
};

}  // namespace Framework::Custom
