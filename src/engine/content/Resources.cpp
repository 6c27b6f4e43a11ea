#include "engine/content/Resources.h"

#include <cmath>
#include <unordered_map>

#include "engine/content/ContentFiles.h"
#include "engine/content/ContentReader.h"
#include "engine/content/TextAsset.h"
#include "engine/core/DataAsset.h"
#include "engine/core/GameObject.h"
#include "engine/core/SpareTime.h"
#include "engine/reflection/Json.h"

namespace Engine {
namespace {

struct Entry {
    const Type* type;
    Resources::Loader load;
};
std::vector<Entry>& GetLoaders() {
    static std::vector<Entry> loaders;
    return loaders;
}

/// Lets go of templates that were only copied. Whoever refers to one has loaded it, and that one stays.
class CopiedTemplates : public FrameSystem {
public:
    CopiedTemplates() : FrameSystem({FramePhase::Tasks}) {}

    void KeepForGood(GameObject& original) { _keptUntil[&original] = HUGE_VAL; }
    void KeepForNow(GameObject& original) {
        double& until = _keptUntil[&original];
        until = std::max(until, World::Get().clock.now + kSeconds);
    }
    /// One in each frame: those of a whole room would hold it up.
    void Run(FramePhase) override {
        const double now = World::Get().clock.now;
        const auto old = std::ranges::find_if(_keptUntil, [&](const auto& entry) { return entry.second < now; });
        if (old == _keptUntil.end()) return;
        if (old->first) Resources::Get().Release(*old->first);
        _keptUntil.erase(old);
    }

private:
    /// A child who turns round at once finds all templates of the room before.
    static constexpr double kSeconds = 10;

    std::unordered_map<Ref<GameObject>, double> _keptUntil;
};

/// Records in JSON name the assets that they refer to.
Object* FindForJson(const Type& type, const std::string& name) {
    return World::Exists() ? Resources::Get().Load(type, name) : nullptr;
}
[[maybe_unused]] const bool servesJson = (Json::SetAssetFinder(&FindForJson), true);

}  // namespace

Resources::Resources() : FrameSystem({FramePhase::Tasks}), _files(std::make_shared<ContentFiles>()) {
    static bool isFirst = true;
    if (!std::exchange(isFirst, false)) return;
    SetLoader(TypeOf<GameObject>(), &LoadTemplate);
    SetLoader(TypeOf<TextAsset>(), &LoadText);
    SetMediaLoaders();
    SetLoader(TypeOf<Object>(), &LoadAsset);  // everything else that a file can describe
}
Resources::~Resources() = default;

void Resources::SetFolder(std::filesystem::path folder) {
    _files = std::make_shared<ContentFiles>(std::move(folder));
    _classFiles.reset();
}

const std::vector<Resources::ClassFile>& Resources::GetClassFiles() {
    if (_classFiles) return *_classFiles;
    _classFiles.emplace();
    for (const std::string& name : _files->GetNames("assets")) {
        const Type* type = FindObjectClass(name);
        if (!IsAssetClass(type)) continue;
        const std::string& file = *_files->Find("assets", name);
        auto document = _files->Parse(file);
        // A file that says its class is a single asset that happens to be named like one.
        if (document && !document->GetRoot().Find("class")) _classFiles->push_back({type, file, std::move(document)});
    }
    return *_classFiles;
}

void Resources::SetLoader(const Type& type, Loader loader) {
    std::vector<Entry>& loaders = GetLoaders();
    std::erase_if(loaders, [&](const Entry& entry) { return entry.type == &type; });
    // The one for a derived class comes before the one for its base.
    const auto place = std::find_if(loaders.begin(), loaders.end(), [&](const Entry& e) { return type.Is(*e.type); });
    loaders.insert(place, {&type, std::move(loader)});
}

Object* Resources::FindLoaded(const Type& type, std::string_view name) const {
    for (auto [entry, end] = _assets.equal_range(name); entry != end; ++entry) {
        Object* asset = entry->second.Get();
        if (asset && asset->GetType().Is(type)) return asset;
    }
    return nullptr;
}

static Object* FindOrLoad(Resources& resources, const Type& type, std::string_view path) {
    const std::string_view name = ContentFiles::BareName(path);
    if (Object* loaded = resources.FindLoaded(type, name)) return loaded;
    if (name.empty()) return nullptr;

    const Object::StoredContentScope stored;
    for (const Entry& entry : std::vector(GetLoaders())) {
        if (!type.Is(*entry.type) && !entry.type->Is(type)) continue;
        Object* asset = entry.load(type, std::string(path));
        if (!asset) continue;
        if (resources.FindLoaded(asset->GetType(), name) != asset) resources.Add(*asset);
        if (asset->GetType().Is(type)) return asset;
    }
    return nullptr;
}

Object* Resources::Load(const Type& type, std::string_view path) {
    if (type.Is(TypeOf<Component>())) {
        auto* object = static_cast<GameObject*>(Load(TypeOf<GameObject>(), path));
        return object ? object->FindComponent(type) : nullptr;
    }
    Object* asset = FindOrLoad(*this, type, path);
    if (auto* original = Cast<GameObject>(asset)) World::Get().GetSystem<CopiedTemplates>().KeepForGood(*original);
    return asset;
}

GameObject* LoadToCopy(std::string_view path) {
    auto* original = static_cast<GameObject*>(FindOrLoad(Resources::Get(), TypeOf<GameObject>(), path));
    if (original) World::Get().GetSystem<CopiedTemplates>().KeepForNow(*original);
    return original;
}

void Resources::Add(Object& asset) {
    auto [entry, end] = _assets.equal_range(asset.GetName());
    while (entry != end) entry = entry->second ? std::next(entry) : _assets.erase(entry);
    _assets.emplace(asset.GetName(), &asset);
}

void Resources::Release(Object& asset) { Object::DestroyNow(&asset); }

void Resources::Run(FramePhase) {
    // At least one in each frame, and more only while they are quick.
    const SpareTime time;
    while (!_waiting.empty()) {
        const auto load = std::move(_waiting.front());
        _waiting.erase(_waiting.begin());
        load();
        if (time.IsOver()) return;
    }
}

void Resources::OnWorldEnd() {
    _waiting.clear();
    while (!_assets.empty()) {
        Object* asset = _assets.begin()->second.Get();
        _assets.erase(_assets.begin());
        Object::DestroyNow(asset);
    }
}

}  // namespace Engine
