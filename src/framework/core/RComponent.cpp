/*
 * Keeps a component reference usable across saves by pairing a live reference with the target's
 * runtime identifier. Saving refreshes the identifier from the live component and writes just that
 * number; loading reads it back and asks the tree for the object at once. If that gives nothing,
 * the identifier stays, and FindStoredComponent looks it up in the database on a later call and
 * keeps what it finds.
 */
#include "framework/core/RComponent.h"

#include "engine/content/FieldReader.h"
#include "framework/core/Debug.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/FieldPlan.h"
#include "serializer/streams/SerializationTree.h"

namespace Framework::Core {

void RComponent::SetStoredComponent(Component* component) {
    _component = component;
    // An identifier left from the former target would otherwise be looked up as soon as the new
    // component is gone.
    _runtimeIdentifier = 0;
}

Component* RComponent::FindStoredComponent(FastSerializer::RuntimeAssetDatabase* assetDatabase) {
    // Without an identifier there is nothing to look up, so a missing database matters only past
    // this line.
    if (_component || !_runtimeIdentifier) return _component.Get();
    if (!assetDatabase) {
        Debug::LogWarning(
            "You called FindStoredComponent without asset database and the internal id is not 0, please pass asset "
            "database so we can find you r component!");
        return nullptr;
    }
    if (Object* found = assetDatabase->FindObjectFromRuntimeIdentifier(_runtimeIdentifier))
        _component = Cast<Component>(found);
    return _component.Get();
}

bool RComponent::ReadContent(const JsonNode& node, FieldReader& reader) {
    SetStoredComponent(nullptr);
    return reader.ReadValue(node, TypeOf<Ref<Component>>(), &_component);
}

/// Saves hold one field: the target's runtime identifier.
struct RComponentSerialization {
    static constexpr int32_t kIdentifier = 1;

    static void SerializeRComponent(const void* record, FastSerializer::SerializationTree& tree) {
        auto& instance = *static_cast<RComponent*>(const_cast<void*>(record));
        // While the target is not loaded, the identifier from the earlier save is written again,
        // so the reference survives a save made in the meantime.
        if (const Component* component = instance._component.Get())
            instance._runtimeIdentifier = tree.GetAssetDatabase().GetIdentifier(component->GetInstanceId());
        tree.writer.WriteIntField(kIdentifier, instance._runtimeIdentifier);
    }

    static void DeserializeRComponent(void* record, FastSerializer::DeserializationTree& tree, int32_t end) {
        auto& instance = *static_cast<RComponent*>(record);
        // A record that is read anew must not keep a target that its save doesn't mention.
        instance = {};
        while (tree.reader.InObject(end)) {
            if (tree.reader.ReadInt() != kIdentifier) {
                tree.reader.IgnoreField();
                continue;
            }
            instance._runtimeIdentifier = tree.reader.ReadIntField();
            if (instance._runtimeIdentifier)
                instance._component = Cast<Component>(tree.GetObjectDependency(
                    instance._runtimeIdentifier, FastSerializer::DeserializeLoadFlags::DependencyLoad));
        }
    }

    static inline const bool registered = FastSerializer::SerializationMappings::AddRegistration([] {
        FastSerializer::FieldPlan::SetRoutines(TypeOf<RComponent>(), &SerializeRComponent, &DeserializeRComponent);
    });
};

}  // namespace Framework::Core
