/*
 * Measures how far the held points lie from a transform, or from the holder itself, and picks the
 * nearest or furthest. GetDistance serves them all and leaves depth out.
 */
#include "rules/holders/DataHolderVector2.h"

namespace Framework::Actions {

float DataHolderVector2::GetDistance(Vector2 point, const Transform* from) const {
    const Vector3 place = (from ? *from : GetTransform()).GetPosition();
    return (Vector2(place.x, place.y) - point).Length();
}

// The edge counts: from (0, 0) the point (3, 4) is 5 away and within a range of 5.
bool DataHolderVector2::IsInRange(int32_t index, float range, Transform* transform) {
    return IsInside(index) && GetDistance(values[index], transform) <= range;
}

Vector2 DataHolderVector2::GetFurthest(Transform* transform) {
    Vector2 furthest;
    float distance = 0;
    // Only a greater distance replaces the find, so of equals the first stays.
    for (Vector2 point : values)
        if (const float length = GetDistance(point, transform); length > distance) {
            furthest = point;
            distance = length;
        }
    return furthest;
}

Vector2 DataHolderVector2::GetClosest(Transform* transform) {
    if (values.empty()) return {};
    return *std::min_element(values.begin(), values.end(), [&](Vector2 a, Vector2 b) {
        return GetDistance(a, transform) < GetDistance(b, transform);
    });
}

}  // namespace Framework::Actions
