#pragma once

#include <string>
#include <string_view>

#include "engine/core/SceneManager.h"
#include "framework/Namespaces.h"

namespace Framework::Core::Rooms {

/// Scenes that are loaded and unloaded for rooms. The next room waits until the last one is done.
class SceneLoadUtils {
public:
    static SceneOperation LoadSceneAsync(const std::string& sceneName);
    static SceneOperation UnloadSceneAsync(Scene scene);
    static bool IsDoingWork();
};

/// A scene of the town that is loaded only when it is needed.
struct RECORD RuntimeSceneReference {
    const std::string& GetSceneName() const { return _sceneName; }
    const std::string& GetScenePath() const { return _scenePath; }
    bool IsAssigned() const { return !_sceneName.empty(); }
    /// The loaded scene; invalid while it is not loaded.
    Scene Find() const;
    /// Content writes the scene's name.
    bool Parse(std::string_view sceneName);

private:
    SAVED std::string _sceneName;
    SAVED std::string _scenePath;
};

}  // namespace Framework::Core::Rooms
