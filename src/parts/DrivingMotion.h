#pragma once

#include <initializer_list>
#include <vector>

#include "engine/tween/Tween.h"

namespace Engine {
class GameObject;
}

namespace Framework::Custom {

/// How one sees that a vehicle drives: its body shakes up and down, and its wheels turn.
class DrivingMotion {
public:
    /// Parts that are none are left out.
    void Start(const GameObject* body, float strength, std::initializer_list<const GameObject*> wheels);
    void Stop();

private:
    std::vector<Tween> _tweens;
};

}  // namespace Framework::Custom
