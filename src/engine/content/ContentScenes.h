#pragma once

#include "engine/core/SceneManager.h"

namespace Engine {

/// The scenes below content/scenes/, as the resources store finds them. `world.scenes.SetSource` takes it.
class ContentScenes : public SceneSource {
public:
    /// From content/scenes.json: a list of names, the first one boots, the second is the game.
    const std::vector<std::string>& GetBuildScenes() const override;
    bool Read(const std::string& name, std::vector<GameObject*>& roots) override;

private:
    mutable std::vector<std::string> _buildScenes;
};

}  // namespace Engine
