#include "engine/core/SceneManager.h"

#include "engine/core/Guard.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/World.h"

namespace Engine {

// Scene -------------------------------------------------------------------------------------------------------------

bool Scene::IsValid() const { return _number && World::Exists() && World::Get().scenes.Find(*this); }
bool Scene::IsLoaded() const { return IsValid() && World::Get().scenes.Find(*this)->loaded; }
const std::string& Scene::GetName() const {
    static const std::string none;
    return IsValid() ? World::Get().scenes.Find(*this)->name : none;
}
const std::string& Scene::GetPath() const {
    static const std::string none;
    return IsValid() ? World::Get().scenes.Find(*this)->path : none;
}
const std::vector<GameObject*>& Scene::GetRoots() const {
    static const std::vector<GameObject*> none;
    return IsValid() ? World::Get().scenes.Find(*this)->roots : none;
}

// The list of scenes ------------------------------------------------------------------------------------------------

SceneManager::SceneManager() {
    _persistent = Add("Persistent");
    _active = Add("Untitled");
}
SceneManager::~SceneManager() = default;

SceneManager::Data* SceneManager::Find(Scene scene) const {
    for (const auto& data : _scenes)
        if (data->number == scene._number) return data.get();
    return nullptr;
}

Scene SceneManager::Add(const std::string& name) {
    _scenes.push_back(std::make_unique<Data>(Data{++_lastNumber, name, "scenes/" + name + ".json", true, {}}));
    return Scene(_lastNumber);
}

Scene SceneManager::Create(const std::string& name) { return Add(name); }

void SceneManager::SetActive(Scene scene) {
    if (scene.IsValid()) _active = scene;
}

std::vector<Scene> SceneManager::GetLoaded() const {
    std::vector<Scene> scenes;
    for (const auto& data : _scenes)
        if (data->loaded && data->number != _persistent._number) scenes.push_back(Scene(data->number));
    scenes.push_back(_persistent);
    return scenes;
}

Scene SceneManager::FindByPath(std::string_view path) const {
    for (const auto& data : _scenes)
        if (data->path == path) return Scene(data->number);
    return {};
}
Scene SceneManager::FindByName(std::string_view name) const {
    for (const auto& data : _scenes)
        if (data->name == name) return Scene(data->number);
    return {};
}

GameObject* SceneManager::FindObject(std::string_view name) const {
    for (Scene scene : GetLoaded())
        for (GameObject* root : scene.GetRoots()) {
            if (!root->IsActiveInHierarchy()) continue;
            for (Transform* transform : root->GetTransform().GetHierarchy()) {
                GameObject& object = transform->GetGameObject();
                if (object.IsActiveInHierarchy() && object.GetName() == name) return &object;
            }
        }
    return nullptr;
}

GameObject* SceneManager::FindRoot(std::string_view name) const {
    for (Scene scene : GetLoaded())
        for (GameObject* root : scene.GetRoots())
            if (root->GetName() == name) return root;
    return nullptr;
}

// Membership --------------------------------------------------------------------------------------------------------

std::vector<GameObject*>* SceneManager::GetRootsOf(Scene scene) {
    Data* data = Find(scene);
    return data ? &data->roots : nullptr;
}

void SceneManager::RemoveRoot(GameObject& root) {
    auto* roots = GetRootsOf(root._scene);
    if (!roots) return;
    // The last one is what comes and goes; whole scenes go from the front.
    const auto found = !roots->empty() && roots->back() == &root ? std::prev(roots->end())
                                                                 : std::find(roots->begin(), roots->end(), &root);
    if (found != roots->end()) roots->erase(found);
}

void SceneManager::Settle(GameObject& object, Scene scene) {
    if (!object._transform->GetParent())
        if (auto* roots = GetRootsOf(scene)) roots->push_back(&object);
    if (!(object._scene == scene))
        for (Transform* transform : object._transform->GetHierarchy()) transform->GetGameObject()._scene = scene;
    std::vector<Component*> concerned;
    object.RefreshActive(concerned);
    if (!concerned.empty()) World::Get().GetSystem<Lifecycle>().Refresh(std::move(concerned));
}

void SceneManager::MoveToScene(GameObject& root, Scene scene) {
    if (root._transform->GetParent() || !scene.IsValid()) {
        Log::Error("Only a root object can move to another scene, and the scene must be loaded: " + root.ToText(),
                   &root);
        return;
    }
    RemoveRoot(root);
    Settle(root, scene);
}

void SceneManager::Keep(GameObject& root) { MoveToScene(root, _persistent); }

// Loading -----------------------------------------------------------------------------------------------------------

void SceneManager::Load(int buildIndex) {
    const std::vector<std::string> none;
    const auto& names = _source ? _source->GetBuildScenes() : none;
    if (buildIndex < 0 || buildIndex >= static_cast<int>(names.size())) {
        Log::Error("There is no scene number " + std::to_string(buildIndex));
        return;
    }
    Load(names[buildIndex]);
}
void SceneManager::Load(const std::string& name) {
    if (_source) _source->Prepare(name);
    _changes.push_back({Change::Replace, name, {}});
}

SceneOperation SceneManager::LoadAdditive(const std::string& name) {
    if (_source) _source->Prepare(name);
    _changes.push_back({Change::Add, name, {}});
    return _changes.back().operation;
}

SceneOperation SceneManager::Unload(Scene scene) {
    _changes.push_back({Change::Remove, {}, {}});
    _changes.back().operation._state->scene = scene;
    return _changes.back().operation;
}

void SceneManager::Clear(Scene scene) {
    Data* data = Find(scene);
    if (!data || scene == _persistent) return;
    data->loaded = false;
    // Destroy hooks may add roots: those go too.
    while (!data->roots.empty()) Object::DestroyNow(data->roots.front());
    std::erase_if(_scenes, [=](const auto& d) { return d.get() == data; });
}

void SceneManager::ClearAll() {
    for (Scene scene : GetLoaded()) Clear(scene);
    while (!Find(_persistent)->roots.empty()) Object::DestroyNow(Find(_persistent)->roots.front());
}

void SceneManager::Fill(Scene scene, const std::vector<GameObject*>& roots) {
    Data& data = *Find(scene);
    std::vector<Component*> concerned;
    for (GameObject* root : roots) {
        data.roots.push_back(root);
        for (Transform* transform : root->_transform->GetHierarchy()) transform->GetGameObject()._scene = scene;
    }
    // All of them are there before the first hook runs.
    for (GameObject* root : roots) root->RefreshActive(concerned);
    World::Get().GetSystem<Lifecycle>().Refresh(std::move(concerned));
}

void SceneManager::ApplyChanges() {
    if (_changes.empty()) return;
    const std::vector<Change> changes = std::exchange(_changes, {});
    for (const Change& change : changes) {
        SceneOperation::State& state = *change.operation._state;
        if (change.kind == Change::Remove) {
            Clear(state.scene);
            if (_active == state.scene) _active = Add("Untitled");
        } else {
            std::vector<GameObject*> roots;
            if (!_source) Log::Error("Nobody knows where scenes come from: \"" + change.name + "\" was not loaded");
            if (_source && _source->Read(change.name, roots)) {
                if (change.kind == Change::Replace)
                    for (Scene scene : GetLoaded()) Clear(scene);
                state.scene = Add(change.name);
                if (change.kind == Change::Replace) _active = state.scene;
                Fill(state.scene, roots);
            }
        }
        state.done = true;
        Guarded(nullptr, "A handler of a finished scene operation failed", [&] { state.completed(); });
    }
}

}  // namespace Engine
