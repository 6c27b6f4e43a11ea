#pragma once

#include "engine/core/Component.h"

namespace Framework::Core {

/// Marks an object that saves have to tell apart.
class GameObjectIdentifier : public Behaviour {};

}  // namespace Framework::Core
