#pragma once

#include "engine/core/Component.h"

namespace Framework::Custom {

/// Hides what is only there for those who build the room.
class DeactivateGameObject : public Behaviour {
public:
    std::vector<Ref<GameObject>> objectToSetActiveFalse;

    void OnStart() override;
};

}  // namespace Framework::Custom
