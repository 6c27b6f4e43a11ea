#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Marks a picture that whoever builds a scene wants to find again. It has no effect.
class TextureViewer : public Behaviour {
public:
    Ref<SpriteRenderer> spriteRenderer;
};

}  // namespace Framework::UI
