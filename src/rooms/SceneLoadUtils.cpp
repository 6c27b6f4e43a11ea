#include "rooms/SceneLoadUtils.h"

#include "engine/core/World.h"

namespace Framework::Core::Rooms {
namespace {

struct Operations : FrameSystem {
    Operations() : FrameSystem({}) {}
    void Run(FramePhase) override {}
    std::vector<SceneOperation> list;  // the oldest first
};

SceneOperation Remember(SceneOperation operation) {
    World::Get().GetSystem<Operations>().list.push_back(operation);
    return operation;
}

}  // namespace

SceneOperation SceneLoadUtils::LoadSceneAsync(const std::string& sceneName) {
    return Remember(World::Get().scenes.LoadAdditive(sceneName));
}
SceneOperation SceneLoadUtils::UnloadSceneAsync(Scene scene) { return Remember(World::Get().scenes.Unload(scene)); }

bool SceneLoadUtils::IsDoingWork() {
    std::vector<SceneOperation>& operations = World::Get().GetSystem<Operations>().list;
    while (!operations.empty() && operations.back().IsDone()) operations.pop_back();
    return !operations.empty();
}

Scene RuntimeSceneReference::Find() const { return World::Get().scenes.FindByPath(_scenePath); }

bool RuntimeSceneReference::Parse(std::string_view sceneName) {
    _sceneName = sceneName;
    _scenePath = "scenes/" + _sceneName + ".json";
    return !sceneName.empty();
}

}  // namespace Framework::Core::Rooms
