#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Layers.h"
#include "framework/input/IBlockerExtensions.h"

namespace Framework::Core {

class Draggable;

/// Lets the carried thing beside it look for zones under the finger, and not under itself.
class DraggablePointerCast : public Behaviour {
public:
    void OnCreate() override;

private:
    BlockerHits ZoneCastOvveride(Vector2 worldPosition, int, int, bool, Vector2, LayerMask layers);

    Ref<Draggable> draggable;
};

}  // namespace Framework::Core
