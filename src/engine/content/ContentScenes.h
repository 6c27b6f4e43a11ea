#pragma once

#include <map>
#include <memory>

#include "engine/content/JsonDocument.h"
#include "engine/core/SceneManager.h"
#include "engine/core/Task.h"

namespace Engine {

/// The scenes below content/scenes/, as the resources store finds them. `world.scenes.SetSource` takes it.
class ContentScenes : public SceneSource {
public:
    /// From content/scenes.json: a list of names, the first one boots, the second is the game.
    const std::vector<std::string>& GetBuildScenes() const override;
    /// Reads and parses the file while the frame goes on.
    void Prepare(const std::string& name) override;
    bool Read(const std::string& name, std::vector<GameObject*>& roots) override;

private:
    using Document = std::shared_ptr<const JsonDocument>;

    mutable std::vector<std::string> _buildScenes;
    std::map<std::string, Task<Document>> _prepared;  // by file
};

}  // namespace Engine
