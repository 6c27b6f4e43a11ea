/*
 * Writes root objects and everything below them into one stream and reads them back, wholly or in
 * part. An integer list of root identifiers comes first and the object records follow, so each
 * reader here takes that list off before it touches a record. The loading methods hand LoadObjects
 * a step that fetches what the asked-for objects did not bring along: components and, where a list
 * was given for them, objects that no root reached.
 */
#include "serializer/streams/RuntimePrefab.h"

#include <unordered_set>

#include "serializer/database/RuntimeAssetDatabase.h"

namespace FastSerializer {
namespace {

int32_t CountTransforms(const Transform& transform) {
    int32_t count = 1;
    for (const Transform* child : transform.GetChildren()) count += CountTransforms(*child);
    return count;
}

std::vector<GameObject*> AsGameObjects(const std::vector<Object*>& objects) {
    std::vector<GameObject*> result;
    for (Object* object : objects) result.push_back(Cast<GameObject>(object));
    return result;
}

std::vector<int32_t> ReadRoots(SerializationReader& reader) {
    const int32_t start = reader.GetPosition();
    std::vector<int32_t> roots = reader.ReadIntList();
    // Measured from where the list began, so the reader need not start at zero. A list that ends
    // 10 bytes after its start leaves 2 over and throws before a record is read from the wrong
    // place.
    if ((reader.GetPosition() - start) % 4 != 0) throw std::out_of_range("The list of a room's roots is damaged");
    return roots;
}

}  // namespace

void RuntimePrefab::SerializeGameObjects(Engine::Stream& stream, SerializationWriter& writer,
                                         RuntimeAssetDatabase& assetDatabase,
                                         const std::vector<GameObject*>& gameObjects) {
    std::vector<int32_t> roots;
    int32_t transforms = 0;
    for (const GameObject* root : gameObjects) {
        roots.push_back(assetDatabase.GetIdentifier(root->GetInstanceId()));
        transforms += CountTransforms(root->GetTransform());
    }
    writer.WriteIntList(roots);
    // The list has to be in the stream before WriteObjects adds the records, because reading takes
    // it off first.
    writer.FlushContent(stream);
    SerializationTree(writer, assetDatabase).WriteObjects(stream, gameObjects, transforms, true);
}

std::vector<GameObject*> RuntimePrefab::DeserializeGameObjects(DeserializationTree& tree,
                                                               std::vector<GameObject*>* unlinked) {
    const std::vector<int32_t> roots = ReadRoots(tree.reader);
    return AsGameObjects(tree.LoadObjects(roots, TypeOf<GameObject>(), ComponentLoader(unlinked, true)));
}

std::vector<GameObject*> RuntimePrefab::DeserializePartGameObjects(DeserializationTree& tree,
                                                                   const std::vector<int32_t>& runtimeIdentifiers) {
    // The saved roots are not wanted here; the call only moves the reader on to the records.
    ReadRoots(tree.reader);
    return AsGameObjects(tree.LoadObjects(runtimeIdentifiers, TypeOf<GameObject>(), &LoadComponentsWithoutUnlinked));
}

bool RuntimePrefab::RemoveIdentifiersFromGameObjects(std::vector<uint8_t>& stored, const NonZeroIntSet& identifiers) {
    SerializationReader reader(stored.data(), static_cast<int32_t>(stored.size()));
    ReadRoots(reader);
    // The records are blanked in place through a bare pointer, so the vector keeps its size.
    return DeserializationTree::RemoveObjects(reader, stored.data(), identifiers);
}

void RuntimePrefab::LoadComponentsWithoutUnlinked(DeserializationTree& tree, DeserializationTree::Index&) {
    tree.LoadAllObjectsOfType(TypeOf<Component>());
}
void RuntimePrefab::LoadGameObjectsAndComponents(DeserializationTree& tree, DeserializationTree::Index&) {
    tree.LoadAllObjectsOfType(TypeOf<GameObject>());
    tree.LoadAllObjectsOfType(TypeOf<Component>());
}

void RuntimePrefab::ComponentLoader::LoadComponents(DeserializationTree& tree,
                                                    DeserializationTree::Index& loadedObjects) const {
    if (loadComponentsInitially) tree.LoadAllObjectsOfType(TypeOf<Component>());
    if (!_unlinked) return;

    std::vector<GameObject*> found;
    // Set on all records before the first object is fetched, since fetching one can lead to others
    // through references.
    for (ObjectDeserializeData& record : loadedObjects) record.LoadOverflow = true;
    for (ObjectDeserializeData& record : loadedObjects) {
        if (record.IsRoot || !record.GetObjectType().Is(TypeOf<GameObject>())) continue;
        // Has to be asked before GetObject, which may change the record's state.
        const bool wasThere = record.WasDeserialized && !record.IsOverflow;
        auto* object = Cast<GameObject>(record.GetObject(tree, DeserializeLoadFlags::RootObjectLoad));
        // One that only a reference has reached stands nowhere either.
        if (object && (!wasThere || !object->GetTransform().GetParent())) found.push_back(object);
    }
    // Parents are looked at only after everything is fetched, as a later object may have become
    // the parent of an earlier one. If both A and its child B were found, B's walk upwards meets A
    // and only A is reported.
    const std::unordered_set<const GameObject*> all(found.begin(), found.end());
    for (GameObject* object : found) {
        bool isBelowAnother = false;
        for (const Transform* t = object->GetTransform().GetParent(); t && !isBelowAnother; t = t->GetParent())
            isBelowAnother = all.contains(&t->GetGameObject());
        if (!isBelowAnother && object->GetScene().IsValid()) _unlinked->push_back(object);
    }
    // The first pass ran before the flags were set and these objects fetched, so components are
    // asked for again.
    tree.LoadAllObjectsOfType(TypeOf<Component>());
}

}  // namespace FastSerializer
