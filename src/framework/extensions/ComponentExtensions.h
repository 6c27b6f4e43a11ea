#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/core/GameObject.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Collider2D.h"
#include "framework/Namespaces.h"

namespace Framework::Extensions {

// How large a thing is -----------------------------------------------------------------------------------------------

using ColliderFilter = std::function<bool(const Collider2D&)>;

/// The box around all colliders of the object and what is below it, as they would be if its own scale were 1. A tiny
/// box at its place where there are none.
Bounds GetPhysicsBounds(const Component& component, const ColliderFilter& isOk = {}, bool includeInactives = false);
/// The same for an object as it is scaled now, with everything that is switched off.
Bounds GetPhysicsBounds(const GameObject& gameObject, const ColliderFilter& isOk = {});

// The area that the sprites of an object cover, as it would be if its own scale were 1. Its x and y are the CENTRE:
// with them, width and height a collider can be laid over the picture. It always includes the places of the renderers.
// Without renderers all is 0; where none of them shows anything, x and y are no numbers.

/// With `customSpriteRenderer` only that one counts.
Rect CalculateBoundsFromRenderers(const Component& component, SpriteRenderer* customSpriteRenderer = nullptr);
/// Leaves out renderers that are switched off.
Rect CalculateBoundsFromRenderers(const GameObject& gameObject, SpriteRenderer* customSpriteRenderer = nullptr);
Rect CalculateBoundsFromRenderers(const Component& component, std::span<SpriteRenderer* const> renderers);

/// What the main camera shows, from its lower left corner.
Rect CalculateMainCameraBounds();

// Components ---------------------------------------------------------------------------------------------------------

inline const GameObject& ObjectOf(const GameObject& object) { return object; }
inline const GameObject& ObjectOf(const Component& component) { return component.GetGameObject(); }

/// The first component on the object that is accepted, or none.
template <class T, class Receiver, class Test>
T* GetComponentWhere(const Receiver& receiver, const Test& shouldAccept) {
    std::vector<T*> components;
    ObjectOf(receiver).GetComponents(components);
    for (T* component : components)
        if (shouldAccept(*component)) return component;
    return nullptr;
}

/// The nearest accepted one on the object or above it, also on inactive objects.
template <class T, class Test>
T* GetFirstComponentInParent(const Component& component, const Test& isOk) {
    std::vector<T*> components;
    component.GetGameObject().GetComponentsInParent(components, Include::Inactive);
    for (T* found : components)
        if (isOk(*found)) return found;
    return nullptr;
}

/// All on the object and below it, inactive ones included, that are accepted.
template <class T, class Receiver, class Test>
std::vector<T*> FindAllComponentsOfTypeRecursive(const Receiver& receiver, const Test& isOk) {
    std::vector<T*> components = ObjectOf(receiver).template GetComponentsInChildren<T>(Include::Inactive);
    std::erase_if(components, [&](T* component) { return !isOk(*component); });
    return components;
}

/// Switches the first behaviour of the class on or off, if the object has one.
template <class T, class Receiver>
void ComponentSetActive(const Receiver& receiver, bool enabled) {
    if (T* behaviour = ObjectOf(receiver).template GetComponent<T>()) behaviour->SetEnabled(enabled);
}
/// Switches all of the class that are chosen.
template <class T, class Receiver, class Test>
void ComponentsSetActive(const Receiver& receiver, bool enabled, const Test& shouldSet) {
    std::vector<T*> behaviours;
    ObjectOf(receiver).GetComponents(behaviours);
    for (T* behaviour : behaviours)
        if (shouldSet(*behaviour)) behaviour->SetEnabled(enabled);
}

template <class T>
T& GetOrAddComponent(GameObject& gameObject) {
    T* component = gameObject.GetComponent<T>();
    return component ? *component : gameObject.AddComponent<T>();
}

/// Its place among all components of its object.
int IndexOnGameObject(const Component& component);

/// Whether it is a stored template, and not a thing in a room.
bool IsPrefab(const GameObject& gameObject);

/// They are gone at the end of the frame.
void DestroyChildren(Transform& transform);

}  // namespace Framework::Extensions
