#pragma once

#include "engine/ui/Graphic.h"
#include "lighting/FlatLightColor.h"

namespace Framework::Core::FlatLight {

/// Lights widgets that belong to a room.
class FlatLightReceiverUI : public FlatLightColor<Graphic> {};

}  // namespace Framework::Core::FlatLight
