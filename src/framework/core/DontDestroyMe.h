#pragma once

#include "engine/core/Component.h"

namespace Framework::Core {

/// Keeps its object when another scene is loaded.
class DontDestroyMe : public Behaviour {
public:
    void OnCreate() override;
};

}  // namespace Framework::Core
