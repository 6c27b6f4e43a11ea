#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

/// A mesh in the scenery. Nothing in the town needs one drawn; its settings are kept.
class MeshRenderer : public Renderer {
protected:
    Bounds MeasureBounds() override { return {GetTransform().GetPosition(), {}}; }
};

}  // namespace Engine
