#include "engine/content/ContentReader.h"
#include "engine/content/Resources.h"
#include "engine/content/TextAsset.h"
#include "engine/core/DataAsset.h"
#include "engine/core/Log.h"

namespace Engine {
namespace {

std::string NameOf(const std::string& file) { return std::filesystem::path(file).stem().string(); }

/// Templates whose files are being read, the innermost last.
struct Reading {
    std::string file;
    GameObject* object;
};
std::vector<Reading> reading;

Object* MakeAsset(const std::string& file, const JsonNode& node, const Type& type, std::string name) {
    Object* asset = Object::Create(type);
    asset->SetName(std::move(name));
    // Entered before its fields are read: assets may refer to each other in a circle.
    Resources::Get().Add(*asset);
    ContentReader(file).FillAsset(node, *asset);
    return asset;
}

}  // namespace

bool IsAssetClass(const Type* type) {
    return type && type->create && !type->Is(TypeOf<GameObject>()) && !type->Is(TypeOf<Component>());
}

bool IsUnfinished(const GameObject& object) {
    return std::any_of(reading.begin(), reading.end(), [&](const Reading& r) { return r.object == &object; });
}

const Type* FindObjectClass(std::string_view name) {
    static const auto& classes = *[] {
        auto* found = new std::unordered_map<std::string_view, const Type*>;
        for (const Type* type : Type::All()) {
            if (type->kind < TypeKind::Class) continue;
            found->emplace(type->fullName, type);
            const auto [entry, isNew] = found->emplace(type->name, type);
            if (!isNew && entry->second != type) entry->second = nullptr;
        }
        return found;
    }();
    const auto found = classes.find(name);
    return found != classes.end() ? found->second : nullptr;
}

Object* LoadAsset(const Type& wanted, const std::string& path) {
    const ContentFiles& files = Resources::Get().GetFiles();
    // A file of its own says its class.
    if (const std::string* file = files.Find("assets", path)) {
        if (const auto document = files.Parse(*file)) {
            const JsonNode& root = document->GetRoot();
            const JsonNode* named = root.Find("class");
            const Type* type = named ? FindObjectClass(named->text) : nullptr;
            if (IsAssetClass(type) && type->Is(wanted)) return MakeAsset(*file, root, *type, NameOf(*file));
            if (named && !IsAssetClass(type))
                ContentReader(*file).Report(*named, "There is no class of assets of that name");
            if (!named && !IsAssetClass(FindObjectClass(NameOf(*file))))
                ContentReader(*file).Report(root, "The file says no \"class\" and is not named like one");
        }
    }
    // Small ones of one class stand together in a file that is named like the class.
    const std::string name = NameOf(path);
    for (const Resources::ClassFile& file : Resources::Get().GetClassFiles())
        if (file.type->Is(wanted))
            if (const JsonNode* node = file.document->GetRoot().Find(name))
                return MakeAsset(file.file, *node, *file.type, name);
    return nullptr;
}

Object* LoadTemplate(const Type&, const std::string& path) {
    Resources& resources = Resources::Get();
    const std::string* file = resources.GetFiles().Find("templates", path);
    if (file && std::any_of(reading.begin(), reading.end(), [&](const Reading& r) { return r.file == *file; })) {
        Log::Error(*file + ": The template would be part of itself");
        return nullptr;
    }
    const auto document = file ? resources.GetFiles().Parse(*file) : nullptr;
    if (!document) return nullptr;
    reading.push_back({*file, nullptr});
    ContentReader reader(*file);
    GameObject* object = reader.Grow(document->GetRoot());
    if (object) {
        object->SetName(NameOf(*file));
        // Others may refer to it from now on, but not yet copy it.
        resources.Add(*object);
        reading.back().object = object;
        reader.Fill();
    }
    reading.pop_back();
    return object;
}

Object* LoadText(const Type&, const std::string& path) {
    const ContentFiles& files = Resources::Get().GetFiles();
    const std::string* file = files.Find("texts", path);
    std::optional<std::string> text = file ? files.Read(*file) : std::nullopt;
    if (!text) return nullptr;
    auto* asset = Object::Create<TextAsset>();
    asset->SetName(NameOf(*file));
    asset->text = std::move(*text);
    return asset;
}

}  // namespace Engine
