#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Engine {

class GameObject;

/// A small handle of a loaded scene. Empty by default, and invalid once the scene is unloaded.
class Scene {
public:
    Scene() = default;
    bool IsValid() const;
    /// All objects of it exist and have been switched on.
    bool IsLoaded() const;
    /// Empty for an invalid scene.
    const std::string& GetName() const;
    const std::string& GetPath() const;
    /// The root objects, in their order. Don't add or remove roots while walking over them: take a copy for that.
    const std::vector<GameObject*>& GetRoots() const;
    bool operator==(const Scene&) const = default;

private:
    friend class SceneManager;
    explicit Scene(int32_t number) : _number(number) {}
    int32_t _number = 0;
};

}  // namespace Engine
