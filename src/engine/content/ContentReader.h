#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/content/FieldReader.h"
#include "engine/core/GameObject.h"

namespace Engine {

/// Builds what a content file describes: the objects of a scene or template, or one data asset. First everything is
/// made, so that references find their targets wherever they stand in the file; then the fields are filled in.
/// content/README.md describes the form of the files.
class ContentReader : public FieldReader {
public:
    explicit ContentReader(std::string file) : FieldReader(std::move(file)) {}

    /// Makes one object with all below it; its fields are still as its class or template has them. None, and logged,
    /// where that is not possible.
    GameObject* Grow(const JsonNode& node);
    /// Fills in the fields of everything that was made.
    void Fill();

    void FillAsset(const JsonNode& node, Object& asset);

    Object* FindTarget(const JsonNode& node, std::string_view path, const Type& wanted) override;

private:
    /// One component that the file adds or changes.
    struct Part {
        const JsonNode* node;
        GameObject* object;
        Component* component;
        bool isNew;
    };
    /// Objects are numbered depth first, so everything below one has numbers up to its `end`.
    struct Place {
        int number, end, depth;
    };
    struct Named {
        std::string_view name;
        Place place;
        GameObject* object;
        bool operator<(const Named& other) const {
            return name != other.name ? name < other.name : place.number < other.place.number;
        }
    };

    // Growing
    GameObject* GrowObject(const JsonNode& node);
    void GrowParts(const JsonNode& node, GameObject& object);
    void GrowComponents(const JsonNode& node, GameObject& object);
    void GrowComponent(const JsonNode& node, const Type& type, int index, GameObject& object);
    void ChangeBelow(const JsonNode& node, GameObject& object);
    const Type* FindComponentClass(const JsonNode& node);

    // Filling
    void FillObject(const JsonNode& node, GameObject& object);
    bool FillOwn(const JsonNode& member, GameObject& object);
    void FillLoose(const JsonNode& member, GameObject& object);
    template <class T>
    bool ReadInto(const JsonNode& node, T& value) {
        return ReadValue(node, TypeOf<T>(), &value);
    }

    // References
    GameObject* FindObject(const JsonNode& node, std::string_view path);
    void IndexNames();
    int Number(GameObject& object, int number, int depth);

    std::vector<GameObject*> _roots;
    std::vector<std::pair<const JsonNode*, GameObject*>> _objects;
    std::vector<Part> _parts;
    std::unordered_map<std::string_view, const Type*> _classes;
    // Filled for the first reference.
    std::vector<Named> _names;  // sorted
    std::unordered_map<const GameObject*, Place> _places;
    GameObject* _current = nullptr;
};

/// The class of engine objects with exactly that name, short or full. None where there is none, or where several share
/// the short name.
const Type* FindObjectClass(std::string_view name);

/// A template for who copies it at once. Some seconds after its last copy it is let go, unless somebody has got it from
/// `Resources`, and so may refer to it.
GameObject* LoadToCopy(std::string_view path);

/// Whether the template's own file is still being read, so that it can't be copied yet.
bool IsUnfinished(const GameObject& object);

/// Classes that a file in assets/ can describe: data assets, materials, everything but the things in scenes.
bool IsAssetClass(const Type* type);

// How the resources store loads what stands in text files.
Object* LoadAsset(const Type& wanted, const std::string& path);
Object* LoadTemplate(const Type& wanted, const std::string& path);
Object* LoadText(const Type& wanted, const std::string& path);

}  // namespace Engine
