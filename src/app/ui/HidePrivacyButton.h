#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Saves and scenes of the series name it. It has no effect.
class HidePrivacyButton : public Behaviour {};

}  // namespace Framework::UI
