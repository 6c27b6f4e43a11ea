#include "rules/actions/ActionPhysics2D.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"

namespace Framework::Actions {

Rigidbody2D* ActionPhysics2D::FindBody() {
    if (!target) target = &GetTransform();
    if (!rb || !rb->GetTransform().IsBelow(*target)) rb = target->GetComponentInChildren<Rigidbody2D>();
    if (!rb) {
        Debug::LogError("No Rigidbody2D found on " + target->GetName() + " on on its children.", this);
        SetEnabled(false);
    }
    return rb.Get();
}

void ActionPhysics2D::Execute() {
    if (!FindBody() || !IsEnabled()) return;
    for (size_t i = 0; i < modules.size(); ++i) ExecuteModule(static_cast<int32_t>(i));
}

void ActionPhysics2D::ExecuteModule(int32_t index) {
    Rigidbody2D* body = FindBody();
    if (!body || !IsEnabled() || index < 0 || index >= static_cast<int32_t>(modules.size()) || !modules[index].enabled)
        return;
    const Module& module = modules[index];
    Random& random = World::Get().random;
    Vector2 value(random.Between(module.value1.x, module.value2.x), random.Between(module.value1.y, module.value2.y));
    if (module.randomXDirection && random.Share() < 0.5f) value.x = -value.x;
    if (module.randomYDirection && random.Share() < 0.5f) value.y = -value.y;

    const bool isImpulse = module.mode == ForceMode::Impulse;
    body->SetBodyType(BodyType::Dynamic);
    switch (module.type) {
        case Type::AddForce:
            isImpulse ? body->AddImpulse(value) : body->AddForce(value);
            break;
        case Type::AddTorque:
            body->AddTorque(isImpulse ? value.x / Clock::kFixedStep : value.x);
            break;
        case Type::AddVelocity:
            body->SetVelocity(body->GetVelocity() + value);
            break;
        case Type::SetVelocity:
            body->SetVelocity(value);
            break;
    }
    const FrameworkEvent events = module.events;
    events.Invoke();
}

void ActionPhysics2D::Revert() { Debug::LogWarning("Revert doesn't do anything in " + GetType().name, this); }

}  // namespace Framework::Actions
