#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Takes its object out of the town after a while, which goes on where it was when the room is entered again. It waits
/// for the child to let go, and what the object carries stays behind.
class SelfDestroyer : public Behaviour {
public:
    float secondsLeft = 0;

    /// Puts one on the object and starts it.
    static SelfDestroyer& Start(GameObject& object, float seconds);
    void StartAnew(float seconds);

    void OnBeforeSerialize() override;
    void OnCreate() override;

private:
    void End();
    void Vanish();

    float _due = -1;
};

}  // namespace Framework::Custom
