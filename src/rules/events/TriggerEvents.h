#pragma once

#include "engine/physics/Layers.h"
#include "framework/events/FrameworkEvent.h"
#include "rules/conditions/RawConditions.h"

namespace Framework::Actions {

/// Notices what touches its object, and tells of it where the conditions hold. It hears of it from the physical world,
/// or looks for itself in a circle or box around it. What a finger carries touches nothing until it is let go.
class TriggerEvents final : public Behaviour {
public:
    // The numbers of both are stored.
    enum class TriggerType {
        Collider2D = 0,  // through its own trigger collider
        Raycast2D = 1    // it looks, every `raycastCooldown` seconds
    };
    enum class RaycastType { Circle = 0, Rectangle = 1 };
    struct RECORD FrameworkEventGO : FrameworkEventOf<GameObject*> {};

    struct RECORD Module {
        bool enabled = true;
        /// The target is what touches; there is no source.
        RawConditions::Block conditions;
        FrameworkEventGO enterEvents, exitEvents;
        FrameworkEventTransform enterSendTarget, exitSendTarget;
        Event<GameObject*> onEnter, onExit;
    };

    TriggerType triggerType = TriggerType::Collider2D;
    RaycastType raycastType = RaycastType::Circle;
    LayerMask raycastMask;
    /// A circle's radius is its x.
    Vector2 raycastSize{1, 1};
    float raycastCooldown = 0.1f;
    /// From where the object stands.
    Vector2 raycastOffset;
    std::vector<Module> modules;

    // Modules by their place; one that doesn't exist is ignored.
    WIRED void ActivateModule(int32_t index, bool active);
    WIRED void ToggleModule(int32_t index);
    /// Notices everything anew that it finds when it looks.
    WIRED void Clear() { _touching.clear(); }

    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override;
    void OnTriggerExit(Collider2D& other) override;

private:
    void Look();
    std::vector<Ref<GameObject>> FindTouching() const;
    /// Answers whether any module has let it in.
    bool TellEnter(GameObject& object);
    static void TellExit(const Module& module, GameObject& object);

    std::vector<Ref<GameObject>> _touching;  // when it last looked
    std::vector<Ref<GameObject>> _admitted;  // those of them that were told
};

}  // namespace Framework::Actions
