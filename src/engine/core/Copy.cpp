#include "engine/core/Copy.h"

#include "engine/core/DataAsset.h"
#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/reflection/FieldCopier.h"

namespace Engine {
namespace {

/// One act of copying: who became whom.
class Copying : public Counterparts {
public:
    Copying() : _pairs(std::exchange(sparePairs, {})), _places(std::exchange(sparePlaces, {})) {}
    ~Copying() override {
        _pairs.clear();
        sparePairs = std::move(_pairs);
        sparePlaces = std::move(_places);
    }

    GameObject& CopyTree(const GameObject& original) {
        GameObject& copy = Grow(original, original.GetName() + "(Clone)");
        IndexPairs();
        for (const Pair& pair : _pairs)
            if (pair.isComponent) CopyFields(*pair.from, *pair.to);
        for (const Pair& pair : _pairs)
            if (pair.isComponent) FinishReading(*pair.to);
        return copy;
    }

    Object& CopySingle(const Object& original) {
        Object* copy = Object::Create(original.GetType());
        if (!copy) throw std::invalid_argument(original.ToText() + " can't be copied");
        copy->SetName(original.GetName() + "(Clone)");
        _pairs.push_back({&original, copy, false});
        IndexPairs();
        CopyFields(original, *copy);
        FinishReading(*copy);
        if (auto* asset = Cast<DataAsset>(copy)) asset->BeginLife();
        return *copy;
    }

    void CopyInto(const Component& original, Component& copy) {
        IndexPairs();  // there are none: every reference stays
        CopyFields(original, copy);
        FinishReading(copy);
    }

    Object* Find(Object* target) const override {
        for (size_t place = Hash(target);; ++place) {
            const int32_t index = _places[place & (_places.size() - 1)];
            if (index < 0) return target;
            if (_pairs[index].from == target) return _pairs[index].to;
        }
    }

private:
    struct Pair {
        const Object* from;
        Object* to;
        bool isComponent;
    };

    GameObject& Grow(const GameObject& original, std::string name) {
        GameObject& copy = GameObject::CreateTemplate(std::move(name));
        copy.SetTag(original.GetTag());
        copy.SetLayer(original.GetLayer());
        copy.SetStatic(original.IsStatic());
        copy.SetActive(original.IsActiveSelf());
        _pairs.push_back({&original, &copy, false});
        for (const Component* component : original.GetComponents()) {
            const Type& type = component->GetType();
            Component* own = &type == &TypeOf<Transform>() ? &copy.GetTransform() : copy.AddComponent(type);
            if (own) _pairs.push_back({component, own, true});
        }
        for (const Transform* child : original.GetTransform().GetChildren()) {
            GameObject& part = Grow(child->GetGameObject(), child->GetName());
            part.hideFlags = child->GetGameObject().hideFlags;
            part.GetTransform().SetParent(&copy.GetTransform(), Keep::LocalPlacement);
        }
        return copy;
    }

    /// A table of places in the list of pairs, by the original's address; at most half full, -1 where empty.
    void IndexPairs() {
        size_t size = 16;
        while (size < _pairs.size() * 2) size *= 2;
        _places.assign(size, -1);
        for (size_t i = 0; i < _pairs.size(); ++i) {
            size_t place = Hash(_pairs[i].from);
            while (_places[place & (size - 1)] >= 0) ++place;
            _places[place & (size - 1)] = static_cast<int32_t>(i);
        }
    }
    static size_t Hash(const Object* object) {
        return static_cast<size_t>(object->GetInstanceId()) * 0x9E3779B97F4A7C15u >> 32;
    }

    void CopyFields(const Object& from, Object& to) const {
        Guarded(&from, "OnBeforeSerialize failed", [&] { const_cast<Object&>(from).OnBeforeSerialize(); });
        FieldCopier::Of(from.GetType()).Copy(&to, &from, *this);
    }
    static void FinishReading(Object& copy) {
        Guarded(&copy, "OnAfterDeserialize failed", [&] { copy.OnAfterDeserialize(); });
    }

    std::vector<Pair> _pairs;
    std::vector<int32_t> _places;
    // Kept for the next copy, so that copying the same things again needs no memory for them.
    static inline std::vector<Pair> sparePairs;
    static inline std::vector<int32_t> sparePlaces;
};

void Place(GameObject& copy, const GameObject& original, const CopyPlace& place) {
    Transform& transform = copy.GetTransform();
    if (place.kind == CopyPlace::World) {
        const Transform& from = original.GetTransform();
        transform.SetLocalPosition(from.GetPosition());
        transform.SetLocalRotation(from.GetRotation());
        transform.SetLocalScale(from.GetWorldScale());
    } else if (place.kind == CopyPlace::At) {
        transform.SetLocalPosition(place.parent ? place.parent->InverseTransformPoint(place.position) : place.position);
        transform.SetLocalRotation(place.parent ? place.parent->InverseTransformRotation(place.rotation)
                                                : place.rotation);
    }
    if (place.parent)
        transform.SetParent(place.parent, place.kind == CopyPlace::World ? Keep::WorldPlacement : Keep::LocalPlacement);
    else if (place.kind != CopyPlace::Nowhere)
        World::Get().scenes.MoveToScene(copy, World::Get().scenes.GetActive());
}

}  // namespace

Object& CopyObject(const Object& original, const CopyPlace& place) {
    const auto* component = Cast<Component>(&original);
    const auto* object = component ? &component->GetGameObject() : Cast<GameObject>(&original);
    GameObject* copy = nullptr;
    Object* counterpart = nullptr;
    {
        Copying copying;
        if (!object) return copying.CopySingle(original);
        copy = &copying.CopyTree(*object);
        counterpart = copying.Find(const_cast<Object*>(&original));
    }
    // Hooks may copy other things.
    Place(*copy, *object, place);
    return *counterpart;
}

Component& CopyComponent(const Component& original, GameObject& owner) {
    Component* copy = owner.AddComponent(original.GetType());
    if (!copy) throw std::invalid_argument(original.ToText() + " can't be copied");
    Copying().CopyInto(original, *copy);
    return *copy;
}

}  // namespace Engine
