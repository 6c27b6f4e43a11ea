#pragma once

#include "engine/core/GameObject.h"
#include "engine/math/Quaternion.h"

namespace Engine {

// Copies of objects, live ones and templates alike. A scene object is copied with everything below it: places, active
// and enabled flags, and every field that designers set or rooms save, in depth. References inside the tree point into
// the copy, others stay. What lives only in memory is not copied: subscriptions, routines, delayed calls, tweens. Parts
// that rooms never save stay so; the copy itself is saved.
//
// The copy is named like the original with "(Clone)" behind. Its hooks have run when the call returns, unless it was
// put where nothing is active. Given a component, its whole object is copied and the answer is the counterpart.

/// Puts the copy at the root of the active scene, where the original's own placement says.
template <class T>
T& Copy(const T& original);
/// Puts the copy below a parent: with the original's placement relative to its own, or where the original stands in
/// the world.
template <class T>
T& Copy(const T& original, Transform& parent, Keep keep = Keep::LocalPlacement);
/// Puts the copy at a place in the world, below the parent if there is one.
template <class T>
T& Copy(const T& original, Vector3 position, Quaternion rotation, Transform* parent = nullptr);

/// Copies an object without placing it anywhere: a template, of which other copies can be made, or a data asset.
template <class T>
T& CopyAsTemplate(const T& original);

/// Gives another object a component with the same fields. All references point where the original's do. As with any
/// component that is added to an active object, `OnCreate` and `OnEnable` have run before the fields are filled.
Component& CopyComponent(const Component& original, GameObject& owner);

/// The same for callers who know the class only at run time.
struct CopyPlace {
    enum Kind { Nowhere, Local, World, At } kind = Local;
    Transform* parent = nullptr;
    Vector3 position;
    Quaternion rotation;
};
Object& CopyObject(const Object& original, const CopyPlace& place);

template <class T>
T& Copy(const T& original) {
    return static_cast<T&>(CopyObject(original, {}));
}
template <class T>
T& Copy(const T& original, Transform& parent, Keep keep) {
    return static_cast<T&>(
        CopyObject(original, {keep == Keep::LocalPlacement ? CopyPlace::Local : CopyPlace::World, &parent}));
}
template <class T>
T& Copy(const T& original, Vector3 position, Quaternion rotation, Transform* parent) {
    return static_cast<T&>(CopyObject(original, {CopyPlace::At, parent, position, rotation}));
}
template <class T>
T& CopyAsTemplate(const T& original) {
    return static_cast<T&>(CopyObject(original, {CopyPlace::Nowhere}));
}

}  // namespace Engine
