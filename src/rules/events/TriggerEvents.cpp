/*
 * Follows which objects touch its own and tells the modules that let them in. In collider mode the
 * physical world calls OnTriggerEnter and OnTriggerExit, and nothing is remembered between them.
 * In raycast mode OnStart sets Look going, which compares what FindTouching sees now with
 * `_touching` from the look before and tells the difference. `_admitted` remembers which of those
 * some module let in, so that something refused on entering isn't told of when it leaves.
 */
#include "rules/events/TriggerEvents.h"

#include "engine/physics/Collider2D.h"
#include "engine/physics/PhysicsQueries.h"

namespace Framework::Actions {

static bool IsAmong(const std::vector<Ref<GameObject>>& objects, const GameObject* object) {
    return std::find(objects.begin(), objects.end(), object) != objects.end();
}

// Tells nobody. When it looks for itself, what is already in `_touching` isn't offered to a module
// that is turned on later.
void TriggerEvents::ActivateModule(int32_t index, bool active) {
    if (index >= 0 && index < static_cast<int32_t>(modules.size())) modules[index].enabled = active;
}

void TriggerEvents::ToggleModule(int32_t index) {
    if (index >= 0 && index < static_cast<int32_t>(modules.size())) modules[index].enabled = !modules[index].enabled;
}

// What it hears ------------------------------------------------------------------------------------------------------

void TriggerEvents::OnTriggerEnter(Collider2D& other) {
    if (IsEnabled() && triggerType == TriggerType::Collider2D) TellEnter(other.GetGameObject());
}

// The conditions are asked again here, so a thing is told of only by modules that would let it in
// at the moment it leaves.
void TriggerEvents::OnTriggerExit(Collider2D& other) {
    if (!IsEnabled() || triggerType != TriggerType::Collider2D) return;
    GameObject& object = other.GetGameObject();
    for (size_t i = 0; i < modules.size(); ++i)
        if (modules[i].enabled && modules[i].conditions.Check(nullptr, &object)) TellExit(modules[i], object);
}

bool TriggerEvents::TellEnter(GameObject& object) {
    bool isAdmitted = false;
    for (size_t i = 0; i < modules.size(); ++i) {
        if (!modules[i].enabled || !modules[i].conditions.Check(nullptr, &object)) continue;
        // A module that lets it in counts even when nobody listens to its events.
        isAdmitted = true;
        modules[i].enterEvents.Invoke(&object);
        modules[i].enterSendTarget.Invoke(&object.GetTransform());
        modules[i].onEnter(&object);
    }
    return isAdmitted;
}

void TriggerEvents::TellExit(const Module& module, GameObject& object) {
    module.exitEvents.Invoke(&object);
    module.exitSendTarget.Invoke(&object.GetTransform());
    module.onExit(&object);
}

// What it sees -------------------------------------------------------------------------------------------------------

void TriggerEvents::OnStart() {
    // Looking starts only if the type is Raycast2D by now. A negative cooldown counts as 0.
    if (triggerType == TriggerType::Raycast2D) CallRepeatedly(&TriggerEvents::Look, 0, std::max(raycastCooldown, 0.f));
}

std::vector<Ref<GameObject>> TriggerEvents::FindTouching() const {
    // The offset is added along the world's axes and doesn't turn with the object, while the box
    // does.
    const Vector2 center = Vector2(GetTransform().GetPosition()) + raycastOffset;
    const PhysicsHits hits =
        raycastType == RaycastType::Rectangle
            ? Physics::FindInBox(center, raycastSize, GetTransform().GetEulerAngles().z, raycastMask)
            : Physics::FindInCircle(center, raycastSize.x, raycastMask);
    std::vector<Ref<GameObject>> found;
    for (const PhysicsHit& hit : hits) {
        GameObject* object = &hit.collider->GetGameObject();
        // An object with several colliders gives several hits but is listed once.
        if (object != &GetGameObject() && !IsAmong(found, object)) found.push_back(object);
    }
    return found;
}

// If A and B touched before and B and C are found now, A is told to leave, C to enter, and B
// causes nothing.
void TriggerEvents::Look() {
    if (!IsActiveAndEnabled() || triggerType != TriggerType::Raycast2D) return;
    const auto isGone = [](const Ref<GameObject>& object) { return !object; };
    // Destroyed objects drop out first, without an exit being told.
    std::erase_if(_touching, isGone);
    std::erase_if(_admitted, isGone);
    const std::vector<Ref<GameObject>> found = FindTouching();
    // Whoever is told may call `Clear`, or destroy what comes next.
    for (const Ref<GameObject>& object : Live(std::vector(_touching))) {
        if (IsAmong(found, object.Get())) continue;
        // It is struck off before anyone hears of it, so listeners meet lists that no longer hold
        // it.
        std::erase(_touching, object);
        // Whoever has let it in, the first module tells that it leaves.
        if (std::erase(_admitted, object) && !modules.empty()) TellExit(modules.front(), *object);
    }
    for (const Ref<GameObject>& object : Live(found)) {
        if (IsAmong(_touching, object.Get())) continue;
        // `Clear` empties `_touching` but not `_admitted`, so something noticed anew may already
        // stand there.
        if (TellEnter(*object) && !IsAmong(_admitted, object.Get())) _admitted.push_back(object);
        // Refused objects are kept too, so the conditions are asked once per stay and not at each
        // look.
        _touching.push_back(object);
    }
}

}  // namespace Framework::Actions
