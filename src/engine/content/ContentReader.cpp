#include "engine/content/ContentReader.h"

#include <algorithm>

#include "engine/content/GuidComponent.h"
#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/core/DataAsset.h"
#include "engine/core/Guard.h"
#include "engine/physics/Layers.h"
#include "engine/ui/RectTransform.h"

namespace Engine {
namespace {

// What an object says about itself; every other small word is a field of one of its components.
constexpr std::string_view kOwnWords[] = {"name",  "template", "children", "parts",  "id",  "at",    "angle",
                                          "scale", "rotation", "active",   "static", "tag", "layer", "saved"};

bool IsOwnWord(std::string_view word) {
    return std::find(std::begin(kOwnWords), std::end(kOwnWords), word) != std::end(kOwnWords);
}
bool IsClassName(std::string_view word) {
    // Full names may start with a small namespace, but they have dots.
    return !word.empty() && ((word[0] >= 'A' && word[0] <= 'Z') || word.find('.') != std::string_view::npos);
}

/// Whether the class holds a record that content writes in a form of its own.
bool HasOwnForms(const Type& type) {
    static std::unordered_map<const Type*, bool> known;
    const auto [entry, isNew] = known.emplace(&type, type.readContent != nullptr);
    if (!isNew || entry->second) return entry->second;
    bool found = false;
    type.ForEachField([&](const Field& field) {
        const Type* value = field.type;
        while (value->kind == TypeKind::List || value->kind == TypeKind::Optional) value = value->element;
        found = found || (value->kind == TypeKind::Record && HasOwnForms(*value));
    });
    return known[&type] = found;
}

}  // namespace

// Growing -----------------------------------------------------------------------------------------------------------

GameObject* ContentReader::Grow(const JsonNode& node) {
    GameObject* object = GrowObject(node);
    if (object) _roots.push_back(object);
    return object;
}

GameObject* ContentReader::GrowObject(const JsonNode& node) {
    if (node.kind != JsonNode::Object) {
        Report(node, "An object is written as {...}");
        return nullptr;
    }
    GameObject* object = nullptr;
    if (const JsonNode* source = node.Find("template")) {
        auto* original = source->kind == JsonNode::Text ? LoadToCopy(source->text) : nullptr;
        if (!original) {
            Report(*source, "There is no template \"" + std::string(source->text) + "\"");
            return nullptr;
        }
        if (IsUnfinished(*original)) {
            Report(*source, "The template would be part of itself");
            return nullptr;
        }
        object = &CopyAsTemplate(*original);
        object->SetName(original->GetName());
    } else {
        object = &GameObject::CreateTemplate("object");
        if (const JsonNode* sprite = node.Find("sprite")) object->SetName(std::string(sprite->text));
    }
    GrowParts(node, *object);
    return object;
}

void ContentReader::GrowParts(const JsonNode& node, GameObject& object) {
    _objects.emplace_back(&node, &object);
    bool needsPicture = false;
    for (const JsonNode& member : node) {
        if (IsClassName(member.key)) {
            GrowComponents(member, object);
        } else if (member.key == "name") {
            if (member.kind == JsonNode::Text)
                object.SetName(std::string(member.text));
            else
                Report(member, "A name is a text");
        } else if (member.key == "children") {
            if (member.kind != JsonNode::List) Report(member, "This has to be a list of objects");
            for (const JsonNode& child : member)
                if (GameObject* grown = GrowObject(child))
                    grown->GetTransform().SetParent(&object.GetTransform(), Keep::LocalPlacement);
        } else if (member.key == "parts") {
            ChangeBelow(member, object);
        } else if (member.key == "sprite") {
            needsPicture = true;
        }
    }
    if (!needsPicture) return;
    for (const Component* component : object.GetComponents())
        if (component->GetType().FindField("sprite")) return;
    static const Type* const renderer = FindObjectClass("SpriteRenderer");
    if (renderer) _parts.push_back({nullptr, &object, object.AddComponent(*renderer), true});
}

void ContentReader::ChangeBelow(const JsonNode& node, GameObject& object) {
    for (const JsonNode& change : node) {
        Transform* part = object.GetTransform().FindChild(change.key);
        if (!part)
            Report(change, object.GetName() + " has no part of that name");
        else if (change.kind == JsonNode::Null)
            Object::DestroyNow(&part->GetGameObject());
        else if (change.kind == JsonNode::Object)
            GrowParts(change, part->GetGameObject());
        else
            Report(change, "Changes to a part are written as {...}, and null removes it");
    }
}

const Type* ContentReader::FindComponentClass(const JsonNode& node) {
    const auto [known, isNew] = _classes.emplace(node.key, nullptr);
    if (isNew) {
        const Type* type = FindObjectClass(node.key);
        if (type && type->Is(TypeOf<Component>()) && type->create) known->second = type;
    }
    if (!known->second) Report(node, "There is no component class of that name, or several: then write the full name");
    return known->second;
}

void ContentReader::GrowComponents(const JsonNode& node, GameObject& object) {
    const Type* type = FindComponentClass(node);
    if (!type) return;
    int index = 0;
    if (node.kind == JsonNode::List)
        for (const JsonNode& item : node) GrowComponent(item, *type, index++, object);
    else
        GrowComponent(node, *type, 0, object);
}

void ContentReader::GrowComponent(const JsonNode& node, const Type& type, int index, GameObject& object) {
    Component* component = nullptr;
    for (Component* own : object.GetComponents())
        if (&own->GetType() == &type && index-- == 0) component = own;
    if (node.kind == JsonNode::Null) {
        if (component && component != &object.GetTransform())
            Object::DestroyNow(component);
        else
            Report(node, "There is nothing to remove");
        return;
    }
    if (node.kind != JsonNode::Object) return Report(node, "A component is written as {fields}");
    const bool isNew = !component;
    if (isNew) component = object.AddComponent(type);
    if (component) _parts.push_back({&node, &object, component, isNew});
}

// Filling -----------------------------------------------------------------------------------------------------------

void ContentReader::Fill() {
    for (const Part& part : _parts)
        if (part.isNew && part.component->IsAlive())
            Guarded(part.component, "OnReset failed", [&] { part.component->OnReset(); });
    // Records with a form of their own may ask what other components are like: those that have any come last.
    for (const bool hasOwnForms : {false, true})
        for (const Part& part : _parts) {
            if (!part.component->IsAlive() || HasOwnForms(part.component->GetType()) != hasOwnForms) continue;
            _current = part.object;
            Guarded(part.component, "Reading it from content failed", [&] {
                part.component->OnBeforeSerialize();
                if (part.node) ReadFields(*part.node, part.component->GetType(), part.component);
                part.component->OnAfterDeserialize();
            });
        }
    for (const auto& [node, object] : _objects)
        if (object->IsAlive())
            Guarded(object, "Reading it from content failed", [&, node = node, object = object] {
                _current = object;
                FillObject(*node, *object);
            });
}

void ContentReader::FillObject(const JsonNode& node, GameObject& object) {
    for (const JsonNode& member : node) {
        if (IsClassName(member.key)) continue;
        if (!IsOwnWord(member.key))
            FillLoose(member, object);
        else if (!FillOwn(member, object))
            Report(member, "This was left out");
    }
}

bool ContentReader::FillOwn(const JsonNode& member, GameObject& object) {
    Transform& transform = object.GetTransform();
    const std::string_view word = member.key;
    if (word == "at") {
        Vector3 position;
        if (!ReadInto(member, position)) return false;
        // A place on the picture leaves the depth as it is.
        if (member.GetCount() == 2) position.z = transform.GetLocalPosition().z;
        // Widgets hang on their anchors.
        if (auto* widget = Cast<RectTransform>(&transform))
            widget->SetAnchoredPosition3D(position);
        else
            transform.SetLocalPosition(position);
    } else if (word == "angle") {
        float angle = 0;
        if (!ReadInto(member, angle)) return false;
        transform.SetLocalAngle(angle);
    } else if (word == "rotation") {
        Quaternion rotation;
        if (!ReadInto(member, rotation)) return false;
        transform.SetLocalRotation(rotation);
    } else if (word == "scale") {
        Vector3 scale;
        if (member.IsNumber()) {
            const auto factor = static_cast<float>(member.number);
            scale = {factor, factor, 1};
        } else {
            if (!ReadInto(member, scale)) return false;
            if (member.GetCount() == 2) scale.z = 1;
        }
        transform.SetLocalScale(scale);
    } else if (word == "active") {
        bool isActive = true;
        if (!ReadInto(member, isActive)) return false;
        object.SetActive(isActive);
    } else if (word == "static") {
        bool isStatic = false;
        if (!ReadInto(member, isStatic)) return false;
        object.SetStatic(isStatic);
    } else if (word == "saved") {
        bool isSaved = true;
        if (!ReadInto(member, isSaved)) return false;
        object.hideFlags = isSaved ? HideFlags::None : HideFlags::DontSave;
    } else if (word == "tag") {
        std::string tag;
        if (!ReadInto(member, tag)) return false;
        object.SetTag(std::move(tag));
    } else if (word == "layer") {
        const int layer = member.kind == JsonNode::Text ? Layers::Find(member.text) : static_cast<int>(member.integer);
        if (layer < 0 || layer > 31) return false;
        object.SetLayer(layer);
    } else if (word == "id") {
        auto* identity = object.GetComponent<GuidComponent>();
        if (!identity) identity = &object.AddComponent<GuidComponent>();
        return ReadInto(member, identity->guid);
    }
    return true;
}

void ContentReader::FillLoose(const JsonNode& member, GameObject& object) {
    Component* owner = nullptr;
    const Field* field = nullptr;
    for (Component* component : object.GetComponents()) {
        const Field* own = component->GetType().FindField(member.key);
        if (!own || !(own->use & (Field::Designed | Field::Saved))) continue;
        if (owner)
            return Report(member, "Both " + owner->GetType().name + " and " + component->GetType().name +
                                      " have a field of that name: write it below its component");
        owner = component;
        field = own;
    }
    if (!owner) return Report(member, "No component of " + object.GetName() + " has a field of that name");
    owner->OnBeforeSerialize();
    ReadField(member, *field, owner);
    owner->OnAfterDeserialize();
}

void ContentReader::FillAsset(const JsonNode& node, Object& asset) {
    Guarded(&asset, "Reading it from content failed", [&] {
        asset.OnBeforeSerialize();
        ReadFields(node, asset.GetType(), &asset, "class");
        asset.OnAfterDeserialize();
    });
    if (auto* data = Cast<DataAsset>(&asset)) data->BeginLife();
}

// References --------------------------------------------------------------------------------------------------------

int ContentReader::Number(GameObject& object, int number, int depth) {
    int end = number + 1;
    for (Transform* child : object.GetTransform().GetChildren()) end = Number(child->GetGameObject(), end, depth + 1);
    const Place place{number, end, depth};
    _places[&object] = place;
    _names.push_back({object.GetName(), place, &object});
    return end;
}

void ContentReader::IndexNames() {
    int next = 0;
    for (GameObject* root : _roots)
        if (root->IsAlive()) next = Number(*root, next, 0);
    for (const auto& [node, object] : _objects)
        if (const JsonNode* id = node->Find("id"); id && object->IsAlive() && id->text != object->GetName())
            _names.push_back({id->text, _places[object], object});
    std::sort(_names.begin(), _names.end());
}

GameObject* ContentReader::FindObject(const JsonNode& node, std::string_view path) {
    if (!_current) {
        Report(node, "An asset refers to other assets and to templates only");
        return nullptr;
    }
    if (path.empty() || path == ".") return _current;
    if (_names.empty()) IndexNames();

    const size_t slash = path.find_last_of('/');
    const std::string_view name = path.substr(slash + 1);
    const std::string_view above = slash == std::string_view::npos ? std::string_view() : path.substr(0, slash);
    auto standsBelow = [](const Transform* parent, std::string_view names) {
        while (!names.empty()) {
            const size_t cut = names.find_last_of('/');
            if (!parent || parent->GetName() != names.substr(cut + 1)) return false;
            names = cut == std::string_view::npos ? std::string_view() : names.substr(0, cut);
            parent = parent->GetParent();
        }
        return true;
    };

    // The nearest one counts: first what stands below the object itself, then what stands around it, step by step
    // upwards; in the same surroundings, whoever has the shorter way down.
    for (const Transform* around = &_current->GetTransform();; around = around->GetParent()) {
        const Place area = around ? _places[&around->GetGameObject()] : Place{0, INT32_MAX, 0};
        const Named* best = nullptr;
        bool isAmbiguous = false;
        for (auto candidate = std::lower_bound(_names.begin(), _names.end(), Named{name, area, nullptr});
             candidate != _names.end() && candidate->name == name && candidate->place.number < area.end; ++candidate) {
            if (!standsBelow(candidate->object->GetTransform().GetParent(), above)) continue;
            if (best && candidate->place.depth > best->place.depth) continue;
            isAmbiguous = best && candidate->place.depth == best->place.depth && candidate->object != best->object;
            best = &*candidate;
        }
        if (isAmbiguous) {
            Report(node, "Several things are called \"" + std::string(path) + "\": write more of the path, or an id");
            return nullptr;
        }
        if (best) return best->object;
        if (!around) break;
    }
    Report(node, "There is nothing called \"" + std::string(path) + "\" in this file");
    return nullptr;
}

Object* ContentReader::FindTarget(const JsonNode& node, std::string_view path, const Type& wanted) {
    const Type* type = &wanted;
    int index = 0;
    if (const size_t colon = path.find_last_of(':'); colon != std::string_view::npos) {
        std::string_view name = path.substr(colon + 1);
        if (const size_t sign = name.find('#'); sign != std::string_view::npos) {
            index = std::atoi(std::string(name.substr(sign + 1)).c_str());
            name = name.substr(0, sign);
        }
        path = path.substr(0, colon);
        type = FindObjectClass(name);
        if (!type) {
            Report(node, "There is no class \"" + std::string(name) + "\"");
            return nullptr;
        }
    }

    const bool isGeneral = type == &TypeOf<Object>();
    const bool isObject = isGeneral || type->Is(TypeOf<GameObject>());
    const bool isComponent = type->kind == TypeKind::Interface || type->Is(TypeOf<Component>());
    Object* found = nullptr;
    if (isObject || isComponent) {
        GameObject* object = nullptr;
        if (constexpr std::string_view templates = "templates/"; path.starts_with(templates)) {
            object = Resources::Get().Load<GameObject>(path.substr(templates.size()));
            if (!object) Report(node, "There is no such template");
        } else {
            object = FindObject(node, path);
        }
        if (!object) return nullptr;
        found = object;
        if (isComponent) {
            found = nullptr;
            object->ForEachComponent(*type, [&](Component& component) {
                if (index-- == 0) found = &component;
            });
        }
    } else {
        found = Resources::Get().Load(*type, path);
    }
    if (found && found->GetType().Is(wanted)) return found;
    Report(node, found ? found->ToText() + " is no " + wanted.name
                       : "There is no " + type->name + " \"" + std::string(path) + "\"");
    return nullptr;
}

}  // namespace Engine
