#pragma once

#include "engine/core/Component.h"

namespace Framework::Core {

/// Marks what stands in front of a floor, such as a parked car: nothing can be put down behind it, where nobody would
/// see it. What is let go over its trigger collider falls down before it.
class StandsInFront : public Behaviour {};

}  // namespace Framework::Core
