#pragma once

#include <vector>

#include "engine/core/GameObject.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {

/// A room's content as one stream: the identifiers of the root objects, then the records of everything.
class RuntimePrefab {
public:
    static void SerializeGameObjects(Engine::Stream& stream, SerializationWriter& writer,
                                     RuntimeAssetDatabase& assetDatabase, const std::vector<GameObject*>& gameObjects);

    /// The roots, one entry for each that was saved and none where it is missing. Objects that no root reaches are
    /// added to `unlinked` where that is given: what other rooms and apps have put behind the saved content.
    static std::vector<GameObject*> DeserializeGameObjects(DeserializationTree& tree,
                                                           std::vector<GameObject*>* unlinked = nullptr);
    /// Only these objects, with all their components.
    static std::vector<GameObject*> DeserializePartGameObjects(DeserializationTree& tree,
                                                               const std::vector<int32_t>& runtimeIdentifiers);
    /// Blanks the records of these identifiers in stored bytes. True when there were any: the bytes have changed.
    static bool RemoveIdentifiersFromGameObjects(std::vector<uint8_t>& stored, const NonZeroIntSet& identifiers);

    // Steps before the end of a load.
    static void LoadComponentsWithoutUnlinked(DeserializationTree& tree, DeserializationTree::Index& loadedObjects);
    static void LoadGameObjectsAndComponents(DeserializationTree& tree, DeserializationTree::Index& loadedObjects);

    /// Loads what the roots did not reach and collects its top-most scene objects.
    class ComponentLoader {
    public:
        ComponentLoader(std::vector<GameObject*>* unlinked, bool loadComponentsInitially)
            : _unlinked(unlinked), loadComponentsInitially(loadComponentsInitially) {}
        void LoadComponents(DeserializationTree& tree, DeserializationTree::Index& loadedObjects) const;
        void operator()(DeserializationTree& tree, DeserializationTree::Index& loadedObjects) const {
            LoadComponents(tree, loadedObjects);
        }

    private:
        std::vector<GameObject*>* _unlinked;
        bool loadComponentsInitially;
    };
};

}  // namespace FastSerializer
