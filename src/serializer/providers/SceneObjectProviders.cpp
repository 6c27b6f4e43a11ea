#include "serializer/providers/SceneObjectProviders.h"

#include "engine/core/World.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {

bool BelongsIntoStream(int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) {
    return isRoot || tree.GetAssetDatabase().IsLocalAsset(runtimeIdentifier);
}

/// Writes the marker and answers whether everything follows.
bool WriteMarker(int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) {
    const RecordMarker marker = tree.GetAssetDatabase().IsLocalAsset(runtimeIdentifier) ? RecordMarker::Packaged
                                : isRoot                                                ? RecordMarker::Full
                                                                                        : RecordMarker::Outside;
    tree.writer.WriteByte(static_cast<uint8_t>(marker));
    return marker == RecordMarker::Full;
}

}  // namespace

bool GameObjectProvider::ShouldWrite(Object&, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) {
    return BelongsIntoStream(runtimeIdentifier, tree, isRoot);
}

bool GameObjectProvider::SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree,
                                       bool isRoot) {
    if (!WriteMarker(runtimeIdentifier, tree, isRoot)) return false;
    const auto& sceneObject = static_cast<GameObject&>(object);
    tree.writer.WriteInt(sceneObject.GetTransform().hierarchyCapacity);
    tree.writer.WriteString(sceneObject.GetName());
    return true;
}

InstanceProvider::Provided GameObjectProvider::GetInstance(DeserializationTree& tree, const Type&,
                                                           int32_t runtimeIdentifier, int32_t flags) {
    const auto marker = static_cast<RecordMarker>(tree.reader.ReadByte());
    if (marker == RecordMarker::Packaged) return {tree.AssetDatabase.GetLocalAsset(runtimeIdentifier)};
    if (marker != RecordMarker::Full) return {};
    const int32_t capacity = tree.reader.ReadInt();
    GameObject& object = GameObject::CreateTemplate(tree.reader.ReadString());
    // Before it gets into the scene: no hook may run yet.
    object.SetActive(false);
    SceneManager& scenes = World::Get().scenes;
    scenes.MoveToScene(object, scenes.GetActive());
    if (flags & DeserializeLoadFlags::RootObjectLoad) object.GetTransform().hierarchyCapacity = capacity;
    return {&object, true};
}

bool ComponentProvider::ShouldWrite(Object&, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) {
    return BelongsIntoStream(runtimeIdentifier, tree, isRoot);
}

bool ComponentProvider::SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) {
    if (!WriteMarker(runtimeIdentifier, tree, isRoot)) return false;
    const GameObject& owner = static_cast<Component&>(object).GetGameObject();
    tree.writer.WriteInt(tree.GetAssetDatabase().GetIdentifier(owner.GetInstanceId()));
    return true;
}

InstanceProvider::Provided ComponentProvider::GetInstance(DeserializationTree& tree, const Type& type,
                                                          int32_t runtimeIdentifier, int32_t flags) {
    const auto marker = static_cast<RecordMarker>(tree.reader.ReadByte());
    if (marker == RecordMarker::Packaged) return {tree.AssetDatabase.GetLocalAsset(runtimeIdentifier)};
    if (marker != RecordMarker::Full || SerializationMappings::GetObjectSerializer(type)->StaysOutside) return {};

    const int32_t ownerIdentifier = tree.reader.ReadInt();
    const bool isForced = flags & DeserializeLoadFlags::ForceLoad;
    auto* owner = Cast<GameObject>(tree.GetObjectDependency(
        ownerIdentifier, isForced ? DeserializeLoadFlags::ForceLoad : DeserializeLoadFlags::DoNotLoad));
    if (!owner) {
        // An object that no root reached is made later; its components wait for it.
        const ObjectDeserializeData* record = tree.GetLoadedObjects().Find(ownerIdentifier);
        return {nullptr, false, record && !record->WasDeserialized};
    }
    for (Component* component : owner->GetComponents())
        if (component->GetType().Is(type) && !tree.AssetDatabase.ContainsObject(component->GetInstanceId()))
            return {component, true};
    return {owner->AddComponent(type), true};
}

}  // namespace FastSerializer
