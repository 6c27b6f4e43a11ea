/*
 * Turns a scene's name into objects. Parsing may start ahead on a worker; Read then takes that
 * result, or parses on the spot, and lets a ContentReader make and fill the objects. Without a
 * file, a parsed document or a list at its top, Read gives false before it adds a root.
 */
#include "engine/content/ContentScenes.h"

#include "engine/content/ContentReader.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"

namespace Engine {
namespace {

// Clears the shared name on every way out of Read, so later reports don't blame this scene.
struct SceneOfReports {
    explicit SceneOfReports(const std::string& file) { FieldReader::scene = file; }
    ~SceneOfReports() { FieldReader::scene.clear(); }
};

}  // namespace

const std::vector<std::string>& ContentScenes::GetBuildScenes() const {
    if (_buildScenes.empty())
        if (const auto list = Resources::Get().GetFiles().Parse("scenes.json"))
            for (const JsonNode& name : list->GetRoot()) _buildScenes.emplace_back(name.text);
    return _buildScenes;
}

void ContentScenes::Prepare(const std::string& name) {
    const auto files = Resources::Get().ShareFiles();
    if (const std::string* file = files->Find("scenes", name)) {
        // Both are captured by value, because the task may outlive this call.
        const auto parse = [files, file = *file] { return Document(files->Parse(file)); };
        _prepared[*file] = RunOnWorker(parse);
    }
}

bool ContentScenes::Read(const std::string& name, std::vector<GameObject*>& roots) {
    const std::string* file = Resources::Get().GetFiles().Find("scenes", name);
    if (!file) {
        Log::Error("There is no scene \"" + name + "\"");
        return false;
    }
    Document document;
    // Taking the entry out means that a prepared document serves one Read; the next parses anew
    // unless prepared again.
    if (auto prepared = _prepared.extract(*file)) {
        prepared.mapped().Wait();
        document = prepared.mapped().GetResult();
    } else {
        document = Resources::Get().GetFiles().Parse(*file);
    }
    if (!document) return false;
    const SceneOfReports scene(*file);
    ContentReader reader(*file);
    if (document->GetRoot().kind != JsonNode::List) {
        reader.Report(document->GetRoot(), "A scene is a list of objects");
        return false;
    }
    const Object::StoredContentScope stored;
    for (const JsonNode& node : document->GetRoot())
        if (GameObject* object = reader.Grow(node)) roots.push_back(object);
    reader.Fill();
    // Goes over the whole vector, so dead roots that the caller had put there are dropped too.
    std::erase_if(roots, [](const GameObject* object) { return !object->IsAlive(); });
    return true;
}

}  // namespace Engine
