#pragma once

#include "engine/core/Component.h"

namespace Framework::Core::Sharing {

/// Marks a thing that an old copy of somebody held, on its way to the entrance of the town.
class CloneRespawnDummy : public Behaviour {};

}  // namespace Framework::Core::Sharing
