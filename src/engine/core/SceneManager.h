#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/GameObject.h"
#include "engine/core/Scene.h"

namespace Engine {

/// Where scenes come from. The content folder fills this in.
class SceneSource {
public:
    virtual ~SceneSource() = default;
    /// Names of the scenes that can be loaded by number: 0 boots, 1 is the game.
    virtual const std::vector<std::string>& GetBuildScenes() const = 0;
    /// The scene was asked for and will be read at the end of the frame: slow preparations can begin.
    virtual void Prepare(const std::string& /*name*/) {}
    /// Makes the scene's root objects, complete but belonging to no scene yet. False, and logged, where that is not
    /// possible.
    virtual bool Read(const std::string& name, std::vector<GameObject*>& roots) = 0;
};

/// A load or unload that is under way. It can be polled, also from a routine, and tells when it is done.
class SceneOperation {
public:
    bool IsDone() const { return _state->done; }
    /// Invalid where the scene could not be found.
    Scene GetScene() const { return _state->scene; }
    void OnCompleted(const Object* owner, std::function<void()> handler) {
        _state->completed.Add(owner, std::move(handler));
    }

private:
    friend class SceneManager;
    struct State {
        bool done = false;
        Scene scene;
        Event<> completed;
    };
    std::shared_ptr<State> _state = std::make_shared<State>();
};

/// The loaded scenes and their root objects. Changes asked for in the middle of a frame happen at its end.
class SceneManager {
public:
    SceneManager();
    ~SceneManager();

    void SetSource(std::unique_ptr<SceneSource> source) { _source = std::move(source); }

    /// Replaces all scenes, except for the persistent one, at the end of the frame.
    void Load(int buildIndex);
    void Load(const std::string& name);
    /// Adds a scene to those that are there.
    SceneOperation LoadAdditive(const std::string& name);
    /// Done when all its destroy hooks have run.
    SceneOperation Unload(Scene scene);
    /// A new empty scene.
    Scene Create(const std::string& name);

    /// Where new objects go.
    Scene GetActive() const { return _active; }
    void SetActive(Scene scene);
    /// Holds the root objects that outlive the loading of another scene.
    Scene GetPersistent() const { return _persistent; }
    void Keep(GameObject& root);
    /// The loaded scenes in the order of their loading, the persistent one last.
    std::vector<Scene> GetLoaded() const;
    Scene FindByPath(std::string_view path) const;
    Scene FindByName(std::string_view name) const;

    // Look-ups over all loaded scenes: by scene, then by root, then depth first.
    template <class T>
    T* FindFirst(Include include = Include::ActiveOnly) const;
    template <class T>
    std::vector<T*> FindAll(Include include = Include::ActiveOnly) const;
    /// The same in one scene.
    template <class T>
    static std::vector<T*> FindAllIn(Scene scene, Include include = Include::ActiveOnly);
    /// An active object by its name.
    GameObject* FindObject(std::string_view name) const;
    /// A root object by its name, active or not.
    GameObject* FindRoot(std::string_view name) const;

    /// Puts an object, with all below it, at the end of a scene's roots. Objects that belonged to no scene wake up.
    void MoveToScene(GameObject& root, Scene scene);

    /// Carries out the loads and unloads that were asked for. Part of the frame.
    void ApplyChanges();
    /// Destroys everything, the persistent scene included. Part of the world's end.
    void ClearAll();

private:
    friend class Scene;
    friend class GameObject;
    friend class Transform;

    /// After a change of parent: the object and all below it belong to the scene, and wake up or fall asleep.
    void Settle(GameObject& object, Scene scene);
    void RemoveRoot(GameObject& root);
    std::vector<GameObject*>* GetRootsOf(Scene scene);

    struct Data {
        int32_t number;
        std::string name, path;
        bool loaded;
        std::vector<GameObject*> roots;
    };
    struct Change {
        enum Kind { Replace, Add, Remove } kind;
        std::string name;
        SceneOperation operation;
    };

    Data* Find(Scene scene) const;
    Scene Add(const std::string& name);
    void Fill(Scene scene, const std::vector<GameObject*>& roots);
    void Clear(Scene scene);

    std::unique_ptr<SceneSource> _source;
    std::vector<std::unique_ptr<Data>> _scenes;
    std::vector<Change> _changes;
    Scene _active, _persistent;
    int32_t _lastNumber = 0;
};

template <class T>
std::vector<T*> SceneManager::FindAll(Include include) const {
    std::vector<T*> found;
    for (Scene scene : GetLoaded())
        for (GameObject* root : scene.GetRoots()) root->GetComponentsInChildren(found, include);
    return found;
}

template <class T>
std::vector<T*> SceneManager::FindAllIn(Scene scene, Include include) {
    std::vector<T*> found;
    for (GameObject* root : scene.GetRoots()) root->GetComponentsInChildren(found, include);
    return found;
}

template <class T>
T* SceneManager::FindFirst(Include include) const {
    for (Scene scene : GetLoaded())
        for (GameObject* root : scene.GetRoots())
            if (T* component = root->GetComponentInChildren<T>(include)) return component;
    return nullptr;
}

}  // namespace Engine
