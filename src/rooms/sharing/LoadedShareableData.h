#pragma once

#include <string>
#include <vector>

#include "engine/core/GameObject.h"
#include "serializer/streams/DeserializationTree.h"

namespace Framework::Core::Sharing {

/// One tree that was loaded from the shared folder into the room that is shown. Until the room is saved with it, the
/// tree still belongs to the room that wrote it.
class LoadedShareableData {
public:
    Ref<GameObject> RootGameObject;
    int32_t WriterGameIdentifier = 0;  // the room that wrote it
    std::string OriginalFile;

    LoadedShareableData(FastSerializer::DeserializationTree::Index& loadedObjects, GameObject& root,
                        int32_t writerGameIdentifier, std::string originalFile);

    bool IsEmpty() const { return _components.empty() && _gameObjects.empty(); }
    /// Takes out what now stands in the scene, and so belongs to it.
    std::vector<Object*> DeleteNewOwnedIdentifiers(Scene scene);

private:
    std::vector<Ref<Component>> _components;
    std::vector<Ref<GameObject>> _gameObjects;
};

}  // namespace Framework::Core::Sharing
