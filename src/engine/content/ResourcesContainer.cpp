#include "engine/content/ResourcesContainer.h"

#include <chrono>
#include <fstream>
#include <unordered_map>
#include <unordered_set>

#include "engine/content/BakedContent.h"
#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"
#include "engine/core/GameObject.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/reflection/References.h"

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
                for (Component* component : transform->GetGameObject().GetComponents()) VisitFields(*component);
    }

private:
    void VisitFields(Object& owner) {
        _references.ForEach(owner.GetType(), &owner, [this](Object& target) { VisitTarget(target); });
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
        if (!object) VisitFields(target);
    }

    References _references{TypeOf<Object>()};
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

namespace {

Object* FindInTemplate(GameObject& root, const std::string& identity) {
    const std::string_view className = std::string_view(identity).substr(0, identity.find(':'));
    const std::string_view last = std::string_view(identity).substr(identity.find_last_of(":/") + 1);
    for (Transform* transform : root.GetTransform().GetHierarchy()) {
        if (!last.starts_with(transform->GetName())) continue;
        GameObject& object = transform->GetGameObject();
        if (object.GetType().name == className && ResourcesContainer::GetIdentity(object) == identity) return &object;
        for (Component* component : object.GetComponents())
            if (component->GetType().name == className && ResourcesContainer::GetIdentity(*component) == identity)
                return component;
    }
    return nullptr;
}

}  // namespace

Object* ResourcesContainer::FindAsset(const std::string& identity) {
    const size_t colon = identity.find(':');
    const std::string_view className = std::string_view(identity).substr(0, colon);
    const std::string path = identity.substr(colon + 1);
    for (const Type* type : Type::All()) {  // several classes may share a name
        if (type->name != className || type->kind < TypeKind::Class) continue;
        Object* found = nullptr;
        if (!type->Is(TypeOf<GameObject>()) && !type->Is(TypeOf<Component>()))
            found = Resources::Get().Load(*type, path);
        else if (auto* root = Resources::Get().Load<GameObject>(path.substr(0, path.find_first_of("/#"))))
            found = FindInTemplate(*root, identity);
        if (found) return found;
    }
    return nullptr;
}

namespace {

/// Going through the scenes of a whole town takes a while, so the build does it. What changed since then is followed at
/// the next start, and that list is kept too: beside the baked one, or where that is not allowed in the device's own
/// folder.
class KeptList {
public:
    explicit KeptList(const ResourcesContainer& container) {
        const ContentFiles& files = Resources::Get().GetFiles();
        if (files.GetFolder() != ContentFiles::DefaultFolder()) return;  // the few scenes of a test
        std::string sources;
        for (const std::string& scene : container.scenes) sources += scene + "\n";
        for (const Type* type : Type::All()) {
            sources += type->fullName;
            type->ForEachField([&](const Field& field) { sources += field.name; });
        }
        auto addDate = [&](const std::filesystem::path& file) {
            std::error_code error;
            sources += std::to_string(std::filesystem::last_write_time(file, error).time_since_epoch().count()) + "\n";
        };
        for (const char* kind : {"scenes", "templates", "assets"})
            for (const std::string& name : files.GetNames(kind)) {
                sources += name;
                addDate(files.GetFolder() / *files.Find(kind, name));
            }
        addDate(BakedContent::DefaultFolder() / "content.json");
        _key = std::to_string(GetInt64Hash(sources));
        const std::string name = "assets of " + container.GetName();
        _places = {BakedContent::DefaultFolder() / name, BakedContent::DefaultFolder() / (name + " since then")};
        if (Device::Exists()) _places.push_back(std::filesystem::path(Device::Get().GetPrivateFolder()) / name);
    }

    /// False where there is no list, or an old one.
    bool Read(std::vector<ContainerEntry>& entries) const {
        for (const std::filesystem::path& place : _places) {
            std::ifstream file(place, std::ios::binary);
            std::string line;
            if (!std::getline(file, line) || line != _key) continue;
            std::vector<ContainerEntry> found;
            while (std::getline(file, line) && line != kEnd) found.push_back({nullptr, GetInt32Hash(line), line});
            if (line != kEnd) continue;
            entries = std::move(found);
            return true;
        }
        return false;
    }

    /// False where that can't be done, or doesn't help: some asset is found in the scenes alone.
    bool Write(std::span<const ContainerEntry> entries) const {
        if (_places.empty()) return false;
        std::string text = _key + "\n";
        for (const ContainerEntry& entry : entries) {
            if (!entry.Asset || ResourcesContainer::FindAsset(entry.Identity) != entry.Asset.Get()) {
                Log::Info("\"" + entry.Identity + "\" is found in the scenes alone");
                return false;
            }
            text += entry.Identity + "\n";
        }
        text += std::string(kEnd) + "\n";
        for (const std::filesystem::path& place : _places) {
            std::error_code error;
            // The baked one stays: tests have other classes, and need another list of the same content.
            if (place == _places.front() && std::filesystem::exists(place, error)) continue;
            // Another start may write it at the same time.
            std::filesystem::path unfinished = place;
            unfinished += "." + std::to_string(std::chrono::steady_clock::now().time_since_epoch().count());
            std::ofstream file(unfinished, std::ios::binary);
            file << text;
            file.close();
            if (file) std::filesystem::rename(unfinished, place, error);
            if (file && !error) return true;
            std::filesystem::remove(unfinished, error);
        }
        return false;
    }

private:
    static constexpr const char* kEnd = "end";

    std::string _key;
    std::vector<std::filesystem::path> _places;
};

}  // namespace

void ResourcesContainer::OnCreate() {
    const std::optional<KeptList> kept =
        Entries.empty() && !scenes.empty() ? std::optional<KeptList>(*this) : std::nullopt;
    if (kept && kept->Read(Entries)) return;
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
        entry.Identity = GetIdentity(*asset);
        if (!entry.Hash) entry.Hash = GetInt32Hash(entry.Identity);
        const auto [other, isNew] = known.emplace(entry.Hash, asset);
        if (!isNew || !entry.Hash)
            Log::Error("In " + ToText() + ", " + asset->ToText() + " has the same identity as " +
                           other->second->ToText() + ": saves can't tell them apart",
                       this);
    }
    if (kept && kept->Write(Entries))
        for (ContainerEntry& entry : Entries) entry.Asset = nullptr;
}

}  // namespace Engine
