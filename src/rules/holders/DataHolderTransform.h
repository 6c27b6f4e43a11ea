#pragma once

#include "engine/core/Transform.h"
#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

/// Objects to be shown, hidden and placed. A place without an object is passed over.
class DataHolderTransform final : public DataHolderBase<Ref<Transform>> {
public:
    WIRED void SetActive(int32_t index, bool active);
    /// All others get the opposite.
    WIRED void SetActiveExclusive(int32_t index, bool active);
    WIRED void SetActiveRandom(bool active);
    WIRED void SetActiveRandomExclusive(bool active);
    WIRED void SetPosition(int32_t index, Vector2 position, bool local);
    WIRED void SetRotation(int32_t index, float rotation, bool local);
    WIRED void SetUniformScale(int32_t index, float scale);
    /// The scale is always relative to the parent, whatever `local` says.
    WIRED void SetFreeScale(int32_t index, Vector2 scale, bool local);

private:
    Transform* At(int32_t index) const { return IsInside(index) ? values[index].Get() : nullptr; }
    /// Where any object stands; -1 where there is none.
    int32_t PickObject() const;
};

}  // namespace Framework::Actions
