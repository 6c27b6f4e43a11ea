#include "engine/content/ResourcesContainer.h"

#include <unordered_map>
#include <unordered_set>

#include "engine/content/ContentScenes.h"
#include "engine/core/GameObject.h"
#include "engine/core/Log.h"
#include "engine/reflection/Temporary.h"

namespace Engine {
namespace {

/// Walks along all stored references, from the objects of some scenes to whatever can be reached.
class Collector {
public:
    explicit Collector(std::vector<ContainerEntry>& entries) : _entries(entries) {
        for (const ContainerEntry& entry : entries) _seen.insert(entry.Asset.Get());
    }

    void VisitTree(GameObject& root) {
        const std::vector<Transform*> all = root.GetTransform().GetHierarchy();
        for (Transform* transform : all) {
            _inTrees.insert(&transform->GetGameObject());
            for (Component* component : transform->GetGameObject().GetComponents()) _inTrees.insert(component);
        }
        _trees.push_back(&root);
    }

    void Run() {
        for (size_t i = 0; i < _trees.size(); ++i)
            for (Transform* transform : _trees[i]->GetTransform().GetHierarchy())
                for (Component* component : transform->GetGameObject().GetComponents())
                    VisitFields(component->GetType(), component);
    }

private:
    void VisitFields(const Type& type, void* owner) {
        type.ForEachField([&](const Field& field) {
            if (!(field.use & (Field::Designed | Field::Saved)) || !MayRefer(*field.type)) return;
            if (!field.IsProperty()) return VisitValue(*field.type, field.At(owner));
            const Temporary value(*field.type);
            field.read(owner, value.Get());
            VisitValue(*field.type, value.Get());
        });
    }
    static bool MayRefer(const Type& type) {
        return type.kind == TypeKind::Reference || type.kind == TypeKind::Record ||
               (HoldsOthers(type) && MayRefer(*type.element));
    }
    static bool HoldsOthers(const Type& type) { return type.kind == TypeKind::List || type.kind == TypeKind::Optional; }
    void VisitValue(const Type& type, void* value) {
        if (type.kind == TypeKind::Reference) {
            if (Object* target = type.target(value)) VisitTarget(*target);
        } else if (type.kind == TypeKind::Record) {
            VisitFields(type, value);
        } else if (HoldsOthers(type) && MayRefer(*type.element)) {
            for (size_t i = 0; i < type.count(value); ++i) VisitValue(*type.element, type.at(value, i));
        }
    }

    void VisitTarget(Object& target) {
        if (!_seen.insert(&target).second) return;
        auto* component = Cast<Component>(&target);
        auto* object = component ? &component->GetGameObject() : Cast<GameObject>(&target);
        if (object) {
            GameObject& root = object->GetTransform().GetRoot().GetGameObject();
            const bool isKnown = _inTrees.contains(&root);
            if (!isKnown) {
                _templates.insert(&root);
                VisitTree(root);
            }
            // Things of the scenes themselves are saved with the room.
            if (!_templates.contains(&root)) return;
        }
        _entries.push_back({&target, 0});
        if (!object) VisitFields(target.GetType(), &target);
    }

    std::vector<ContainerEntry>& _entries;
    std::unordered_set<const Object*> _seen, _inTrees, _templates;
    std::vector<GameObject*> _trees;  // those whose fields are to be visited; grows meanwhile
};

/// Where it stands among those of its kind that a name alone does not tell apart.
template <class List, class Test>
std::string NumberIn(const List& list, const void* wanted, const Test& isAlike) {
    int number = 0;
    for (const auto* item : list) {
        if (item == wanted) break;
        number += isAlike(*item);
    }
    return number ? "#" + std::to_string(number) : "";
}

}  // namespace

std::string ResourcesContainer::GetIdentity(const Object& asset) {
    const auto* component = Cast<Component>(&asset);
    const auto* object = component ? &component->GetGameObject() : Cast<GameObject>(&asset);
    std::string path = object ? "" : asset.GetName();
    for (const Transform* t = object ? &object->GetTransform() : nullptr; t; t = t->GetParent()) {
        const Transform* parent = t->GetParent();
        const std::string number =
            parent ? NumberIn(parent->GetChildren(), t, [&](const Transform& c) { return c.GetName() == t->GetName(); })
                   : "";
        path = t->GetName() + number + (path.empty() ? "" : "/" + path);
    }
    if (component)
        path += NumberIn(object->GetComponents(), component,
                         [&](const Component& other) { return &other.GetType() == &asset.GetType(); });
    return asset.GetType().name + ":" + path;
}

void ResourcesContainer::OnCreate() {
    std::vector<GameObject*> roots;
    for (const std::string& scene : scenes) ContentScenes().Read(scene, roots);
    Collector collector(Entries);
    for (GameObject* root : roots) collector.VisitTree(*root);
    collector.Run();
    for (GameObject* root : roots) Object::DestroyNow(root);

    std::unordered_map<int32_t, const Object*> known;
    for (ContainerEntry& entry : Entries) {
        const Object* asset = entry.Asset.Get();
        if (!asset) continue;
        if (!entry.Hash) entry.Hash = GetInt32Hash(GetIdentity(*asset));
        const auto [other, isNew] = known.emplace(entry.Hash, asset);
        if (!isNew || !entry.Hash)
            Log::Error("In " + ToText() + ", " + asset->ToText() + " has the same identity as " +
                           other->second->ToText() + ": saves can't tell them apart",
                       this);
    }
}

}  // namespace Engine
