#pragma once

#include <future>
#include <memory>
#include <vector>

#include "serializer/streams/InstanceProvider.h"

namespace FastSerializer {

struct FieldPlan;
struct NumberedFields;

/// How objects of one class are written and read.
struct SerializationData {
    using ObjectSerializeDelegate = void (*)(Object& object, SerializationTree& tree, const SerializationData& data);
    using ObjectDeserializeDelegate = void (*)(Object& object, DeserializationTree& tree, int32_t end,
                                               const SerializationData& data);

    ObjectSerializeDelegate SerializeDelegate = nullptr;
    ObjectDeserializeDelegate DeserializeDelegate = nullptr;
    FastSerializer::InstanceProvider* InstanceProvider = nullptr;
    int64_t TypeId = 0;
    const Engine::Type* Type = nullptr;
    const FieldPlan* Plan = nullptr;           // the saved fields, for classes that are written from their table
    const NumberedFields* Numbered = nullptr;  // the same for the engine's own
    bool StaysOutside = false;                 // see `KeepOutOfSaves`
};

/// The process-wide registry of everything that can be saved. It is filled once, on a worker, while the first scene
/// loads; whoever needs it waits for `InitializeAsync`.
class SerializationMappings {
public:
    /// Starts filling the registry. Called at program start.
    static void AutoInitialize() { InitializeAsync(); }
    /// The one initialisation; starts it on the first call. An error in it reaches every waiter.
    static std::shared_future<void> InitializeAsync();
    /// Starts and waits: for tools and tests.
    static void Initialize() { InitializeAsync().get(); }

    /// None for a class that can't be saved.
    static const SerializationData* GetObjectSerializer(const Type& type);
    static const SerializationData* GetObjectSerializer(int64_t typeIdentifier);

    /// Has a routine of a higher layer run while the registry is being filled, before any field is looked at:
    /// `static const bool registered = SerializationMappings::AddRegistration(&Register);`
    static bool AddRegistration(void (*routine)());

    /// Other apps write saves too. A class that starts the game, runs it or tests it, and all that derive from it, are
    /// never made from one: references to them read as none, unless the app ships the object.
    template <class T>
    static bool KeepOutOfSaves() {
        return AddRegistration([] { AddOutsider(TypeOf<T>()); });
    }

    // For registration, before the registry is complete. The first entry of a type stays.
    static void RegisterObjectSerializeDeserializeMethods(SerializationData::ObjectSerializeDelegate serialize,
                                                          SerializationData::ObjectDeserializeDelegate deserialize,
                                                          const Type& type, const NumberedFields* numbered = nullptr);
    /// For kinds whose provider does all the work.
    static void RegisterProviderOnlyType(const Type& type) {
        RegisterObjectSerializeDeserializeMethods(nullptr, nullptr, type);
    }
    static void AddProvider(std::unique_ptr<InstanceProvider> provider);
    /// The registered provider of that class.
    template <class Provider>
    static Provider* FindProvider() {
        for (const auto& provider : GetProviders())
            if (auto* found = dynamic_cast<Provider*>(provider.get())) return found;
        return nullptr;
    }

private:
    static void AddOutsider(const Type& type);
    static const std::vector<std::unique_ptr<InstanceProvider>>& GetProviders();
    static void Fill();
};

}  // namespace FastSerializer
