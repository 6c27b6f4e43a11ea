#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Scene.h"

namespace Engine {

/// A thing in a scene: a name, a place in the tree and components that make it what it is. It owns its components
/// and its children.
class GameObject final : public Object {
public:
    /// A new active object: below the parent, or at the root of the active scene.
    static GameObject& Create(std::string name = "New object", Transform* parent = nullptr);
    /// One that belongs to no scene yet and runs no hooks: a template, or something that is still being built.
    static GameObject& CreateTemplate(std::string name = "New object");
    GameObject();

    /// The first component, always there.
    Transform& GetTransform() const { return *_transform; }
    Scene GetScene() const { return _scene; }

    DESIGNED const std::string& GetTag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    /// 0 to 31: what the object meets in the physical world and which cameras see it.
    DESIGNED int GetLayer() const { return _layer; }
    void SetLayer(int layer);
    DESIGNED bool IsStatic() const { return _isStatic; }
    void SetStatic(bool isStatic) { _isStatic = isStatic; }

    /// Its own flag, whatever its parents say.
    bool IsActiveSelf() const { return _activeSelf; }
    bool IsActiveInHierarchy() const { return _activeInHierarchy; }
    WIRED void SetActive(bool active);

    // Components -------------------------------------------------------------------------------------------------

    /// On an active object the creation and enable hooks have run when it returns.
    template <class T>
    T& AddComponent() {
        return static_cast<T&>(*AddComponent(TypeOf<T>()));
    }
    /// None for an abstract class or one that is no component (logged).
    Component* AddComponent(const Type& type);
    const std::vector<Component*>& GetComponents() const { return _components; }
    /// The hooks that any component here overrides, past ones included: tells quickly that nobody listens. See `Hook`.
    uint32_t GetHooks() const { return _hooks; }

    // Look-ups by class, base class or interface. `enabled` is never asked; a component that is about to be
    // destroyed alone is skipped. Order: on the object, in the order of adding; below, depth first with its own
    // first; above, nearest first.

    template <class T>
    T* GetComponent() const {
        return Convert<T>(FindComponent(TypeOf<T>()));
    }
    template <class T>
    T* GetComponentInChildren(Include include = Include::ActiveOnly) const {
        return Convert<T>(FindComponentInChildren(TypeOf<T>(), include));
    }
    template <class T>
    T* GetComponentInParent(Include include = Include::ActiveOnly) const {
        return Convert<T>(FindComponentInParent(TypeOf<T>(), include));
    }
    Component* FindComponent(const Type& type) const;
    Component* FindComponentInChildren(const Type& type, Include include = Include::ActiveOnly) const;
    Component* FindComponentInParent(const Type& type, Include include = Include::ActiveOnly) const;

    /// All of them, added to the caller's list.
    template <class T>
    void GetComponents(std::vector<T*>& found) const {
        ForEachComponent(TypeOf<T>(), [&](Component& c) { found.push_back(Convert<T>(&c)); });
    }
    template <class T>
    void GetComponentsInChildren(std::vector<T*>& found, Include include = Include::ActiveOnly) const;
    template <class T>
    void GetComponentsInParent(std::vector<T*>& found, Include include = Include::ActiveOnly) const;
    template <class T>
    std::vector<T*> GetComponentsInChildren(Include include = Include::ActiveOnly) const {
        std::vector<T*> found;
        GetComponentsInChildren(found, include);
        return found;
    }

    // The same for a class known only at run time.
    void FindComponents(const Type& type, std::vector<Component*>& found) const;
    void FindComponentsInChildren(const Type& type, std::vector<Component*>& found,
                                  Include include = Include::ActiveOnly) const;

    /// Calls `visit(Component&)` for each component of the type on this object.
    template <class Visit>
    void ForEachComponent(const Type& type, const Visit& visit) const {
        for (size_t i = 0; i < _components.size(); ++i)
            if (_components[i]->GetType().Is(type) && !_components[i]->_dying) visit(*_components[i]);
    }
    template <class T>
    static T* Convert(Component* component) {
        if constexpr (std::is_base_of_v<Component, T>)
            return static_cast<T*>(component);
        else
            return dynamic_cast<T*>(component);
    }

protected:
    void Dispose() override;

private:
    friend class Component;
    friend class Lifecycle;
    friend class SceneManager;
    friend class Transform;

    /// Finds out anew, here and below, what is active; the components concerned are added to the list.
    void RefreshActive(std::vector<Component*>& concerned);
    void Remove(Component& component);

    std::vector<Component*> _components;
    Transform* _transform;
    Scene _scene;
    std::string _tag = "Untagged";
    int _layer = 0;
    uint32_t _hooks = 0;
    bool _isStatic = false;
    bool _activeSelf = true;
    bool _activeInHierarchy = false;
};

template <class T>
T* Component::GetComponent() const {
    return _gameObject->GetComponent<T>();
}
template <class T>
T* Component::GetComponentInChildren(Include include) const {
    return _gameObject->GetComponentInChildren<T>(include);
}
template <class T>
T* Component::GetComponentInParent(Include include) const {
    return _gameObject->GetComponentInParent<T>(include);
}

}  // namespace Engine

#include "engine/core/Transform.h"
