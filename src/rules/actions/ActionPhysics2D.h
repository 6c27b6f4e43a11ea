#pragma once

#include "engine/physics/Rigidbody2D.h"
#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"

namespace Framework::Actions {

/// Pushes, turns or throws the body of its target, each time a little differently.
class ActionPhysics2D final : public ActionBase {
public:
    // The numbers of both are stored.
    enum class Type { AddForce = 0, AddTorque = 1, AddVelocity = 2, SetVelocity = 3 };
    enum class ForceMode { Force = 0, Impulse = 1 };

    struct RECORD Module {
        Type type = Type::AddForce;
        bool enabled = true;
        ForceMode mode = ForceMode::Force;
        /// Anything between the two, on each axis. Turning takes x alone.
        Vector2 value1, value2;
        // As often to the other side.
        bool randomXDirection = false, randomYDirection = false;
        FrameworkEvent events;
    };

    std::vector<Module> modules;

    void Execute() override;
    WIRED void ExecuteModule(int32_t index);
    /// Can't be taken back: only a warning.
    void Revert() override;

private:
    /// Disables itself where there is no body.
    Rigidbody2D* FindBody();

    Ref<Rigidbody2D> rb;
};

}  // namespace Framework::Actions
