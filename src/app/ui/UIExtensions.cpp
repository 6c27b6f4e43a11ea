#include "app/ui/UIExtensions.h"

namespace Framework::UI {

Vector2 SizeToParent(const RawImage& image, float padding) {
    if (!image.GetTransform().GetParent()) return {};
    RectTransform& rect = image.GetRectTransform();
    const RectTransform* parent = rect.GetParentRect();
    if (!image.texture) {
        rect.SetSize({});
    } else if (parent) {
        Vector2 space = parent->GetRect().Size() * (1 - padding);
        if (std::lround(rect.GetEulerAngles().z) % 180 == 90) std::swap(space.x, space.y);
        const float ratio =
            static_cast<float>(image.texture->GetWidth()) / static_cast<float>(image.texture->GetHeight());
        const float width = std::min(space.x, space.y * ratio);
        rect.SetSize({width, width / ratio});
    }
    return rect.GetSizeDelta();
}

bool WorldSpaceOverlaps(const RectTransform& first, const RectTransform& second) {
    const auto a = first.GetWorldCorners(), b = second.GetWorldCorners();
    // The first and the third corner; a mirrored widget has them the other way round.
    const auto overlap = [&](float Vector3::*axis) {
        const auto [lowA, highA] = std::minmax(a[0].*axis, a[2].*axis);
        const auto [lowB, highB] = std::minmax(b[0].*axis, b[2].*axis);
        return highA > lowB && highB > lowA;
    };
    return overlap(&Vector3::x) && overlap(&Vector3::y);
}

}  // namespace Framework::UI
