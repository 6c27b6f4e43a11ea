#pragma once

#include "framework/core/SerializableType.h"
#include "framework/events/DynamicEventParameter.h"
#include "parts/modules/ModuleHierarchyExplorer.h"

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

}  // namespace Framework::Actions
