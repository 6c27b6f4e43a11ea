#pragma once

#include "engine/core/World.h"
#include "framework/extensions/ComponentsIterator.h"

namespace Framework::Extensions {

// Searches over whole scenes, by root objects and then depth first. `World::scenes` has more of them.

/// The first accepted component of the class in all loaded scenes, inactive ones included.
template <class T, class Test>
T* FindComponent(const Test& isOk) {
    ComponentsIterator<T> found;
    for (const Scene scene : World::Get().scenes.GetLoaded())
        for (const GameObject* root : scene.GetRoots()) {
            found.Search(*root);
            for (T* component : found)
                if (isOk(*component)) return component;
        }
    return nullptr;
}

/// The first one in a scene, inactive ones included. None in a scene that is not loaded.
template <class T>
T* FindComponent(Scene scene) {
    if (scene.IsLoaded())
        for (const GameObject* root : scene.GetRoots())
            if (T* component = root->GetComponentInChildren<T>(Include::Inactive)) return component;
    return nullptr;
}

/// All of a scene. None in a scene that is not loaded.
template <class T>
ComponentsIterator<T> FindComponentsIterator(Scene scene, Include include = Include::Inactive) {
    ComponentsIterator<T> found;
    if (scene.IsLoaded())
        for (const GameObject* root : scene.GetRoots()) found.Insert(*root, include);
    return found;
}
/// All of all loaded scenes.
template <class T>
ComponentsIterator<T> FindComponentsIterator(Include include = Include::Inactive) {
    ComponentsIterator<T> found;
    for (const Scene scene : World::Get().scenes.GetLoaded())
        for (const GameObject* root : scene.GetRoots()) found.Insert(*root, include);
    return found;
}

/// Calls `onElement(T&)` for all of a scene, those of each root from the last to the first. It may destroy any of them.
template <class T, class Call>
void DoForeachOfType(Scene scene, const Call& onElement, Include include = Include::Inactive) {
    ComponentsIterator<T> found;
    const std::vector<GameObject*> roots = scene.GetRoots();
    for (const GameObject* root : roots) {
        if (!root->IsAlive()) continue;
        found.Search(*root, include);
        for (int i = found.GetCount(); i-- > 0;)
            if (found[i]->IsAlive()) onElement(*found[i]);
    }
}

}  // namespace Framework::Extensions
