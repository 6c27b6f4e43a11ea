#pragma once

#include "serializer/streams/InstanceProvider.h"

namespace FastSerializer {

/// What stands first in the record of a scene object or component.
enum class RecordMarker : uint8_t {
    Full = 0,      // everything follows
    Packaged = 1,  // an asset that the app ships: its identifier says it all
    Outside = 2,   // not part of what was saved
};

/// Scene objects: made anew with their name, and switched off until the load is complete.
class GameObjectProvider : public InstanceProvider {
public:
    bool CanProvide(const Type& type) const override { return &type == &TypeOf<GameObject>(); }
    int32_t GetOrder() const override { return 1; }
    bool ShouldWrite(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    bool SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
};

/// Components: the first one of the class on their object that has no saved state yet, or a new one.
class ComponentProvider : public InstanceProvider {
public:
    bool CanProvide(const Type& type) const override { return type.Is(TypeOf<Component>()); }
    int32_t GetOrder() const override { return 50; }
    bool ShouldWrite(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    bool SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
};

}  // namespace FastSerializer
