#pragma once

#include "engine/core/Component.h"
#include "engine/math/Color.h"

namespace Tests {

/// Writes down what animations call.
class Cat : public Behaviour {
public:
    UNSAVED std::string heard;
    DESIGNED Color fur = Color::white;
    DESIGNED int order = 0;

    WIRED void Purr() { heard += "purr "; }
    WIRED void Step(int paw) { heard += "step " + std::to_string(paw) + " "; }
    WIRED void Fall() { Object::DestroyNow(&GetGameObject()); }

private:
    WIRED void Say(const std::string& text) { heard += text + " "; }
};

}  // namespace Tests
