/*
 * Builds the table that says how objects of a class are written, read and made, once per process
 * and on a thread of its own. Fill adds the providers, then the hand-written routines, then
 * entries for the remaining components and data assets, and at last their field plans; each step
 * relies on those before it. Afterwards the table is only looked up, by type or by identifier.
 * Nothing here locks, so callers have to wait for the future from InitializeAsync first.
 */
#include "serializer/streams/SerializationMappings.h"

#include <atomic>
#include <unordered_map>

#include "engine/core/Component.h"
#include "engine/core/DataAsset.h"
#include "engine/core/Log.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/providers/AssetProviders.h"
#include "serializer/providers/SceneObjectProviders.h"
#include "serializer/providers/SpriteProvider.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/EngineFields.h"
#include "serializer/streams/FieldPlan.h"
#include "serializer/streams/SceneObjectSerialization.h"
#include "serializer/streams/SerializationTree.h"
#include "serializer/streams/ValueSerializers.h"

namespace FastSerializer {
namespace {

// The entries belong to byKey, where a type without one has a null slot; byIdentifier only points
// to them. Each entry is allocated by itself, so its address holds for as long as the registry
// does.
struct Registry {
    std::vector<std::unique_ptr<InstanceProvider>> providers;
    std::vector<std::unique_ptr<SerializationData>> byKey;  // by the type's key
    std::unordered_map<int64_t, const SerializationData*> byIdentifier;
    std::vector<const Type*> outsiders;
    std::atomic<bool> isComplete = false;
};

// Filled once and read until the process ends.
Registry& GetRegistry() {
    static Registry& registry = *new Registry;
    return registry;
}

std::vector<void (*)()>& GetRegistrations() {
    // Made on first call, so routines can be added while other static variables are still being
    // set up, in whatever order that happens.
    static auto& registrations = *new std::vector<void (*)()>;
    return registrations;
}

/// Marks a component that is switched off; one that is on spends no bytes on it.
const int32_t kEnabled = GetInt32Hash("enabledBoolean");

// The object's own hook runs first, so what it changes in its fields is still written. The mark
// for a disabled behaviour goes in front of the plan's fields and is not one of them.
void SerializeFromTable(Object& object, SerializationTree& tree, const SerializationData& data) {
    if (auto* component = Cast<Component>(&object)) {
        component->OnBeforeSerialize();
        auto* behaviour = Cast<Behaviour>(&object);
        if (behaviour && !behaviour->IsEnabled()) tree.writer.WriteEmptyField(kEnabled);
    } else if (auto* asset = Cast<DataAsset>(&object)) {
        asset->OnBeforeSerialize();
    }
    data.Plan->Write(&object, tree);
}

void DeserializeFromTable(Object& object, DeserializationTree& tree, int32_t end, const SerializationData& data) {
    auto* behaviour = Cast<Behaviour>(&object);
    // The plan does not know the mark for disabled behaviours, so it arrives here as an unknown
    // identifier. Others are ignored, and the plan skips their records either way.
    data.Plan->Read(&object, tree, end, [&](int32_t identifier) {
        if (identifier == kEnabled && behaviour) behaviour->SetEnabled(false);
    });
    // Called after the plan has read all fields, so the hook sees the complete object.
    if (auto* component = Cast<Component>(&object))
        component->OnAfterDeserialize();
    else if (auto* asset = Cast<DataAsset>(&object))
        asset->OnAfterDeserialize();
}

}  // namespace

std::shared_future<void> SerializationMappings::InitializeAsync() {
    // The static variable starts Fill once, however many callers there are. If Fill throws, the
    // exception is kept and comes out of get() on the future.
    static const std::shared_future<void> task = std::async(std::launch::async, &Fill).share();
    return task;
}

const std::vector<std::unique_ptr<InstanceProvider>>& SerializationMappings::GetProviders() {
    return GetRegistry().providers;
}

// The answer is always true, so that a static variable can be initialised with the call. The
// routine itself runs later, inside Fill, and has to be added before Fill goes through the list.
bool SerializationMappings::AddRegistration(void (*routine)()) {
    GetRegistrations().push_back(routine);
    return true;
}

// Takes effect at the end of Fill, for the type and all that derive from it.
void SerializationMappings::AddOutsider(const Type& type) { GetRegistry().outsiders.push_back(&type); }

void SerializationMappings::AddProvider(std::unique_ptr<InstanceProvider> provider) {
    auto& providers = GetRegistry().providers;
    // Keeps the list sorted by order. A provider with an order already present goes behind those
    // that have it, so among equals the one added first is asked first.
    const auto place = std::upper_bound(providers.begin(), providers.end(), provider,
                                        [](const auto& a, const auto& b) { return a->GetOrder() < b->GetOrder(); });
    providers.insert(place, std::move(provider));
}

void SerializationMappings::RegisterObjectSerializeDeserializeMethods(
    SerializationData::ObjectSerializeDelegate serialize, SerializationData::ObjectDeserializeDelegate deserialize,
    const Type& type, const NumberedFields* numbered) {
    Registry& registry = GetRegistry();
    if (registry.isComplete) {
        Engine::Log::Info("Cannot register serialize method now, make it in InitializeCacheMethod!");
        return;
    }
    auto& entry = registry.byKey[static_cast<size_t>(type.key)];
    // The first registration wins, so a later one for the same type changes nothing.
    if (entry) return;
    // The list is sorted, so the first provider that accepts the type is the one with the lowest
    // order.
    for (const auto& provider : registry.providers) {
        if (!provider->CanProvide(type)) continue;
        entry = std::make_unique<SerializationData>(
            SerializationData{serialize, deserialize, provider.get(), type.identifier, &type, nullptr, numbered});
        registry.byIdentifier.emplace(type.identifier, entry.get());
        return;
    }
    // The default provider accepts every type, so this is reached only while it has not been added
    // yet.
    throw std::logic_error("No provider found for " + type.fullName);
}

void SerializationMappings::Fill() {
    Registry& registry = GetRegistry();
    int32_t largestKey = 0;
    // Keys are used directly as indices, so a largest key of 41 needs 42 slots.
    for (const Type* type : Type::All()) largestKey = std::max(largestKey, type->key);
    registry.byKey.resize(static_cast<size_t>(largestKey) + 1);

    AddProvider(std::make_unique<GameObjectProvider>());
    AddProvider(std::make_unique<NonSerializableObjectsProvider>());
    AddProvider(std::make_unique<AudioClipProvider>());
    AddProvider(std::make_unique<MaterialProvider>());
    AddProvider(std::make_unique<SpriteProvider>());
    AddProvider(std::make_unique<Texture2DProvider>());
    AddProvider(std::make_unique<ShaderProvider>());
    AddProvider(std::make_unique<ScriptableObjectProvider>());
    AddProvider(std::make_unique<ComponentProvider>());
    AddProvider(std::make_unique<DefaultInstanceProvider>());

    ValueSerializers::Register();
    SceneObjectSerialization::Register();
    EngineFields::Register();
    // These run after the built-in routines and so cannot replace them, but before the tables,
    // which they can pre-empt for a class.
    for (const auto routine : GetRegistrations()) routine();
    // Every other class is written from its table, unless its provider does all the work.
    std::vector<const Type*> fromTable;
    for (const Type* type : Type::All()) {
        if (type->kind != Engine::TypeKind::Class || type->isAbstract || GetObjectSerializer(*type)) continue;
        const bool hasFields = type->Is(TypeOf<Component>()) || type->Is(TypeOf<DataAsset>());
        if (!hasFields) {
            // One that no provider knows, such as a render target, would come back empty.
            const bool isKnown = std::any_of(registry.providers.begin(), registry.providers.end(), [&](const auto& p) {
                // The default provider says yes to every type, so counting it would make every
                // class known.
                return p->CanProvide(*type) && !dynamic_cast<DefaultInstanceProvider*>(p.get());
            });
            if (isKnown) RegisterProviderOnlyType(*type);
            continue;
        }
        RegisterObjectSerializeDeserializeMethods(&SerializeFromTable, &DeserializeFromTable, *type);
        fromTable.push_back(type);
    }
    // Plans come last: they keep the entries of classes that fields refer to.
    for (const Type* type : fromTable) registry.byKey[static_cast<size_t>(type->key)]->Plan = &FieldPlan::Get(*type);
    for (const auto& entry : registry.byKey)
        for (const Type* outsider : registry.outsiders)
            if (entry && entry->Type->Is(*outsider)) entry->StaysOutside = true;
    // Set last, since from here on registrations are turned away.
    registry.isComplete = true;
}

const SerializationData* SerializationMappings::GetObjectSerializer(const Type& type) {
    const auto& entries = GetRegistry().byKey;
    // A key beyond the table gives null, and so does every key before Fill has sized it.
    return static_cast<size_t>(type.key) < entries.size() ? entries[static_cast<size_t>(type.key)].get() : nullptr;
}

const SerializationData* SerializationMappings::GetObjectSerializer(int64_t typeIdentifier) {
    const auto& entries = GetRegistry().byIdentifier;
    const auto found = entries.find(typeIdentifier);
    return found != entries.end() ? found->second : nullptr;
}

InstanceProvider::Provided DefaultInstanceProvider::GetInstance(DeserializationTree& tree, const Type& type,
                                                                int32_t runtimeIdentifier, int32_t) {
    // A packaged asset is returned with shouldDeserialize left false, so the saved fields are not
    // read into it. A newly created object gets true and is filled from them.
    if (Object* packaged = tree.AssetDatabase.GetLocalAsset(runtimeIdentifier)) return {packaged};
    return {Object::Create(type), true};
}

}  // namespace FastSerializer
