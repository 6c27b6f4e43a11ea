#pragma once

#include "engine/core/Component.h"

namespace Engine {

/// What a widget asks of the group that it stands in.
class LayoutElement : public Behaviour {
public:
    /// Below 0 the widget keeps the size that it has.
    float preferredWidth = -1, preferredHeight = -1;
    /// The group passes it over.
    bool ignoresLayout = false;
};

}  // namespace Engine
