#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Layers.h"
#include "framework/input/IBlockerExtensions.h"

namespace Framework::Core {

class Draggable;

/// Lets the carried thing beside it look for zones under one point of its own: the tip of a spoon.
class DraggableTransformCast : public Behaviour {
public:
    /// The middle of the thing when unset.
    Ref<Transform> targetTransform;

    void OnCreate() override;

private:
    BlockerHits ZoneCastOvveride(Vector2, int, int, bool, Vector2, LayerMask layers);

    Ref<Draggable> draggable;
};

}  // namespace Framework::Core
