#pragma once

#include "engine/content/Guid.h"
#include "framework/core/SerializableType.h"
#include "framework/events/FrameworkEventListener.h"
#include "parts/modules/ModuleHierarchyExplorer.h"

// Targets and values of wired calls that are looked for when the call is made.

namespace Framework::Actions {

/// Finds a component near an object, or a manager: the socket below whatever was touched.
class DynamicGetComponent final : public DynamicEventParameter {
public:
    /// The numbers are stored.
    enum class GetComponentInType { Self = 0, Parent = 1, Children = 2, Runner = 3 };

    /// Where the search begins; its own object unless another is given.
    Ref<Transform> target;
    /// The way from there.
    std::vector<Custom::ModuleHierarchyExplorer> hierarchyExplorers;
    GetComponentInType getComponentIn = GetComponentInType::Self;
    Utility::SerializableType serializableType;

    WIRED void SetTarget(Transform* newTarget) { target = newTarget; }
    /// Where the last search has led.
    Transform* GetCurrentTarget() const { return _currentTarget.Get(); }

    Object* GetObject() override;
    const Type* GetObjectType() override { return serializableType.GetSerializedType(); }
    void OnStart() override;

private:
    Ref<Transform> _currentTarget;
};

/// Finds what another call answers.
class DynamicGetObject final : public DynamicEventParameter {
public:
    FrameworkEventListener objectProvider;

    Object* GetObject() override { return objectProvider.Invoke().GetObject(); }
    const Type* GetObjectType() override { return objectProvider.GetReturnType(); }
};

/// Finds a component of an object in another scene.
class DynamicGetReference final : public DynamicEventParameter {
public:
    GuidReference crossSceneReference;
    Utility::SerializableType serializableType;

    Object* GetObject() override;
    const Type* GetObjectType() override { return serializableType.GetSerializedType(); }
};

}  // namespace Framework::Actions
