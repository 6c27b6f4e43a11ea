#pragma once

#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// Pushes what comes into its trigger, or stays there: a fan, a current. Things in sockets and piles are left alone.
/// The events tell of everything.
class TriggerZone : public Behaviour {
public:
    enum class TriggerType { OnTriggerStay = 0, OnTriggerEnter = 1 };

    float forceX = 5, forceY = 0;
    TriggerType triggerType = TriggerType::OnTriggerStay;
    std::vector<Ref<KeyTag>> draggablesToIgnore;
    Event<Transform*> OnEntered, OnStayed;
    FrameworkEventTransform triggerEnter, triggerStay;

    WIRED void SetXForce(float force) { forceX = force; }
    WIRED void SetYForce(float force) { forceY = force; }

    void OnTriggerEnter(Collider2D& other) override;
    void OnTriggerStay(Collider2D& other) override;

private:
    void Push(GameObject& object) const;
};

}  // namespace Framework::Custom
