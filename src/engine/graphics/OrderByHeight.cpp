#include "engine/graphics/OrderByHeight.h"

#include "engine/core/GameObject.h"
#include "engine/core/Transform.h"
#include "engine/graphics/SortingGroup.h"

namespace Engine {

int OrderByHeight::GetOrder(float height) {
    constexpr float kViewHeight = 7.68f;
    constexpr int kFront = 31000;
    return height < 0 ? kFront : static_cast<int>((1 - (height + 0.001f) / kViewHeight) * kFront);
}

void OrderByHeight::OnCreate() {
    auto* group = GetComponent<SortingGroup>();
    const Transform* parent = GetTransform().GetParent();
    if (group && !(parent && parent->GetComponentInParent<SortingGroup>()))
        group->SetSortingOrder(GetOrder(GetTransform().GetPosition().y));
}

}  // namespace Engine
