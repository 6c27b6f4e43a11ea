#include "engine/core/GameObject.h"

#include "engine/core/Guard.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/World.h"

namespace Engine {

GameObject::GameObject() { _transform = static_cast<Transform*>(AddComponent(TypeOf<Transform>())); }

GameObject& GameObject::CreateTemplate(std::string name) {
    GameObject& object = *Object::Create<GameObject>();
    object.SetName(std::move(name));
    return object;
}

GameObject& GameObject::Create(std::string name, Transform* parent) {
    GameObject& object = CreateTemplate(std::move(name));
    if (parent)
        object._transform->SetParent(parent, Keep::LocalPlacement);
    else
        World::Get().scenes.MoveToScene(object, World::Get().scenes.GetActive());
    return object;
}

void GameObject::SetLayer(int layer) {
    if (_layer == (layer & 31)) return;
    _layer = layer & 31;
    _transform->TellWatchers();
}

void GameObject::SetActive(bool active) {
    if (_activeSelf == active) return;
    _activeSelf = active;
    std::vector<Component*> concerned;
    RefreshActive(concerned);
    if (!concerned.empty()) World::Get().GetSystem<Lifecycle>().Refresh(std::move(concerned));
}

void GameObject::RefreshActive(std::vector<Component*>& concerned) {
    const Transform* parent = _transform->GetParent();
    const bool active = _activeSelf && _scene.IsValid() && (!parent || parent->GetGameObject()._activeInHierarchy);
    if (active == _activeInHierarchy) return;
    _activeInHierarchy = active;
    concerned.insert(concerned.end(), _components.begin(), _components.end());
    for (Transform* child : _transform->GetChildren()) child->GetGameObject().RefreshActive(concerned);
}

Component* GameObject::AddComponent(const Type& type) {
    Component* component = type.Is(TypeOf<Component>()) ? static_cast<Component*>(Object::Create(type)) : nullptr;
    if (!component) {
        Log::Error("A " + type.fullName + " can't be added to " + ToText(), this);
        return nullptr;
    }
    component->_gameObject = this;
    if (type.Is(TypeOf<Transform>()) && !_components.empty()) {
        // Another kind of transform takes the place of the one that is there, links and all.
        auto* next = static_cast<Transform*>(component);
        next->TakeOver(*_transform);
        Transform* old = std::exchange(_transform, next);
        _components[0] = next;
        old->_disposing = true;
        old->Bury();
        World::Get().GetSystem<Lifecycle>().KeepUntilSafe(old);
    } else {
        _components.push_back(component);
    }
    _hooks |= type.hooks;
    if (_activeInHierarchy) World::Get().GetSystem<Lifecycle>().Refresh({component});
    return component;
}

void GameObject::Remove(Component& component) {
    if (!_disposing) std::erase(_components, &component);
}

Component* GameObject::FindComponent(const Type& type) const {
    for (Component* component : _components)
        if (component->GetType().Is(type) && !component->_dying) return component;
    return nullptr;
}

Component* GameObject::FindComponentInChildren(const Type& type, Include include) const {
    if (include == Include::ActiveOnly && !_activeInHierarchy) return nullptr;
    if (Component* own = FindComponent(type)) return own;
    for (const Transform* child : _transform->GetChildren())
        if (Component* found = child->GetGameObject().FindComponentInChildren(type, include)) return found;
    return nullptr;
}

Component* GameObject::FindComponentInParent(const Type& type, Include include) const {
    for (const Transform* t = _transform; t; t = t->GetParent()) {
        const GameObject& object = t->GetGameObject();
        if (include == Include::ActiveOnly && !object._activeInHierarchy) continue;
        if (Component* found = object.FindComponent(type)) return found;
    }
    return nullptr;
}

void GameObject::FindComponents(const Type& type, std::vector<Component*>& found) const {
    ForEachComponent(type, [&](Component& component) { found.push_back(&component); });
}

void GameObject::FindComponentsInChildren(const Type& type, std::vector<Component*>& found, Include include) const {
    if (include == Include::ActiveOnly && !_activeInHierarchy) return;
    FindComponents(type, found);
    for (const Transform* child : _transform->GetChildren())
        child->GetGameObject().FindComponentsInChildren(type, found, include);
}

void GameObject::Dispose() {
    // First everything below stops, then every destroy hook runs, then all of it goes: hooks still see their
    // neighbours, and whatever they add below the dying object goes with it.
    std::vector<Component*> components;
    const std::vector<Transform*> dying = _transform->GetHierarchy();
    for (Transform* transform : dying) {
        GameObject& object = transform->GetGameObject();
        object._disposing = true;
        components.insert(components.end(), object._components.begin(), object._components.end());
    }
    for (Component* component : components) component->Stop();
    for (Component* component : components) component->EndLife();
    // What a hook has taken out has ended its life too.
    for (Transform* transform : dying)
        if (!transform->IsBelow(*_transform)) transform->SetParent(_transform);

    Transform* parent = _transform->GetParent();
    _transform->Unlink();
    if (parent) parent->TellChildrenChanged();

    auto keep = [](Object* object) {
        object->Bury();
        if (World::Exists())
            World::Get().GetSystem<Lifecycle>().KeepUntilSafe(object);
        else
            delete object;
    };
    for (Transform* transform : _transform->GetHierarchy()) {
        GameObject& object = transform->GetGameObject();
        object._activeInHierarchy = false;
        object._scene = {};
        const auto own = object._components;
        for (Component* component : own) {
            // A destroy hook may have brought it here, alive and at work.
            component->Stop();
            component->EndLife();
            keep(component);
        }
        if (&object != this) keep(&object);
    }
}

}  // namespace Engine
