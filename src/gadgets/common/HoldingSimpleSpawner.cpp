#include "gadgets/common/HoldingSimpleSpawner.h"

#include "framework/core/Debug.h"
#include "touch/IHoldGameObject.h"

namespace Framework::Custom {

void HoldingSimpleSpawner::OnStart() {
    OnItemSpawned.Add(this, &HoldingSimpleSpawner::HandleSpawned);
    SimpleSpawner::OnStart();
}

void HoldingSimpleSpawner::HandleSpawned(GameObject* spawned) {
    const Transform* parent = spawned ? spawned->GetTransform().GetParent() : nullptr;
    auto* holder = parent ? parent->GetComponent<IHoldGameObject>() : nullptr;
    if (!holder) return;
    if (holder->CanHold(spawned))
        holder->HoldMe(spawned);
    else
        Debug::LogWarningCat(GetType().fullName, " Can not add spawned item to ", parent->GetGameObject().ToText());
}

}  // namespace Framework::Custom
