#pragma once

#include "engine/content/Guid.h"
#include "framework/core/SerializableType.h"
#include "framework/events/DynamicEventParameter.h"

namespace Framework::Actions {

/// Finds a component of an object in another scene.
class DynamicGetReference final : public DynamicEventParameter {
public:
    GuidReference crossSceneReference;
    Utility::SerializableType serializableType;

    Object* GetObject() override;
    const Type* GetObjectType() override { return serializableType.GetSerializedType(); }
};

}  // namespace Framework::Actions
