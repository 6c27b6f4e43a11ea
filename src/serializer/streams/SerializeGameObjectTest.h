#pragma once

#include <functional>
#include <memory>

#include "engine/core/Component.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/files/IFileInterface.h"

namespace FastSerializer {

/// For a scene in which saving is tried out: saves the chosen objects into a file, loads them back into the scene, and
/// writes into the log how long both took. It brings its own buttons, and its files lie beside the app's saves.
class SerializeGameObjectTest : public Component {
public:
    /// The root objects to save.
    std::vector<Ref<GameObject>> targets;

    WIRED void Serialize();
    WIRED void Deserialize();
    WIRED void DeleteSaveFile();

    void OnCreate() override;
    /// The third button is there while there is something to delete.
    void OnUpdate() override;
    void OnDestroy() override;

private:
    GameObject& AddButton(Transform& canvas, const std::string& text, float height,
                          void (SerializeGameObjectTest::*action)());
    void LockDatabase();
    /// Runs the action and answers the milliseconds that it took.
    static double MeasureTime(const std::function<void()>& action, const std::string& text);

    std::string _outputFile = "prefab.bin";
    std::unique_ptr<Framework::Core::IFileInterface> _files;  // where no other is set
    std::unique_ptr<RuntimeAssetDatabase> assetDatabase;
    Ref<GameObject> _deleteButton;
};

}  // namespace FastSerializer
