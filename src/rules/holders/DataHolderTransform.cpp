/*
 * Shows, hides and places the objects in the list, one by its index or one picked at random. The
 * methods reach the objects through At or PickObject and don't hand values out, so `currentIndex`
 * stays and no holder event is told.
 */
#include "rules/holders/DataHolderTransform.h"

namespace Framework::Actions {

static void SetActiveIfDifferent(const Ref<Transform>& transform, bool active) {
    if (transform && transform->GetGameObject().IsActiveSelf() != active) transform->GetGameObject().SetActive(active);
}

void DataHolderTransform::SetActive(int32_t index, bool active) {
    if (Transform* transform = At(index)) transform->GetGameObject().SetActive(active);
}

void DataHolderTransform::SetActiveExclusive(int32_t index, bool active) {
    if (!At(index)) return;
    // A copy keeps the loop steady should switching an object change the list.
    const std::vector<Ref<Transform>> all = values;
    // With index 1 of three, `active` true gives off, on, off, and false gives on, off, on.
    for (size_t i = 0; i < all.size(); ++i) SetActiveIfDifferent(all[i], (static_cast<int32_t>(i) == index) == active);
}

// Collects the filled places first, so gaps don't weigh in: of A, null, C it answers 0 or 2.
int32_t DataHolderTransform::PickObject() const {
    std::vector<int32_t> present;
    for (int32_t i = 0; IsInside(i); ++i)
        if (values[i]) present.push_back(i);
    return present.empty() ? -1 : World::Get().random.Pick(present);
}

void DataHolderTransform::SetActiveRandom(bool active) {
    if (const int32_t index = PickObject(); index >= 0) SetActiveIfDifferent(values[index], active);
}

// With nothing to pick the index is -1, for which At finds no object, so nothing changes.
void DataHolderTransform::SetActiveRandomExclusive(bool active) { SetActiveExclusive(PickObject(), active); }

void DataHolderTransform::SetPosition(int32_t index, Vector2 position, bool local) {
    Transform* transform = At(index);
    if (!transform) return;
    if (local)
        transform->SetLocalPosition(position);
    else
        transform->SetPosition(position);
}

void DataHolderTransform::SetRotation(int32_t index, float rotation, bool local) {
    Transform* transform = At(index);
    if (!transform) return;
    if (local)
        transform->SetLocalAngle(rotation);
    else
        transform->SetAngle(rotation);
}

void DataHolderTransform::SetUniformScale(int32_t index, float scale) {
    if (Transform* transform = At(index)) transform->SetLocalScale({scale, scale, scale});
}

// Depth is set back to 1, whatever it was.
void DataHolderTransform::SetFreeScale(int32_t index, Vector2 scale, bool) {
    if (Transform* transform = At(index)) transform->SetLocalScale({scale.x, scale.y, 1});
}

}  // namespace Framework::Actions
