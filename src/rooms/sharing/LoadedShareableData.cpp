/*
 * Keeps track of the components and game objects of one loaded tree until a scene takes them over.
 * The constructor sorts the loader's records into two lists of Refs, leaving out failed ones and
 * objects of other types. DeleteNewOwnedIdentifiers then shortens both lists as the objects turn
 * up in the scene asked about.
 */
#include "rooms/sharing/LoadedShareableData.h"

namespace Framework::Core::Sharing {

LoadedShareableData::LoadedShareableData(FastSerializer::DeserializationTree::Index& loadedObjects, GameObject& root,
                                         int32_t writerGameIdentifier, std::string originalFile)
    : RootGameObject(&root), WriterGameIdentifier(writerGameIdentifier), OriginalFile(std::move(originalFile)) {
    for (const FastSerializer::ObjectDeserializeData& record : loadedObjects) {
        if (!record.WasSuccessfullyDeserialized()) continue;
        if (auto* component = Cast<Component>(record.GetDeserialized()))
            _components.push_back(component);
        else if (auto* object = Cast<GameObject>(record.GetDeserialized()))
            _gameObjects.push_back(object);
    }
}

std::vector<Object*> LoadedShareableData::DeleteNewOwnedIdentifiers(Scene scene) {
    std::vector<Object*> owned;
    auto take = [&](auto& list) {
        std::erase_if(list, [&](const auto& entry) {
            auto* object = entry.Get();
            // What stands in another scene stays listed for a later call. Refs to destroyed
            // objects are dropped too, but not returned.
            if (object && !(object->GetScene() == scene)) return false;
            if (object) owned.push_back(object);
            return true;
        });
    };
    take(_components);
    take(_gameObjects);
    return owned;
}

}  // namespace Framework::Core::Sharing
