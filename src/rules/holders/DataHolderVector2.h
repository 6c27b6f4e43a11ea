#pragma once

#include "engine/core/Transform.h"
#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderVector2 final : public DataHolderBase<Vector2> {
public:
    /// Without a transform they measure from the holder's own place.
    WIRED bool IsInRange(int32_t index, float range, Transform* transform);
    WIRED Vector2 GetFurthest(Transform* transform);
    WIRED Vector2 GetClosest(Transform* transform);

private:
    float GetDistance(Vector2 point, const Transform* from) const;
};

}  // namespace Framework::Actions
