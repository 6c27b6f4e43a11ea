#include "app/ui/ResizeUiBasedOnRatio.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"

namespace Framework::UI {

float ResizeUiBasedOnRatio::GetShare(float ratio) const {
    if (maximumRatio <= minimumRation) return 0;
    return std::clamp((ratio - minimumRation) / (maximumRatio - minimumRation), 0.f, 1.f);
}

void ResizeUiBasedOnRatio::ResizeElementWidth() {
    const Camera* camera = Camera::GetMain();
    if (!transformToScale || !camera) return;
    transformToScale->SetWidth(std::lerp(minimumWidth, maximumWidth, GetShare(camera->GetAspect())));
}

void ResizeUiBasedOnRatio::ResizeElementHeight() {
    const Vector2Int size = Screen::Get().size;
    const float ratio = static_cast<float>(size.x) / static_cast<float>(size.y);
    if (transformToScale) transformToScale->SetHeight(std::lerp(minimumHeight, maximumHeight, GetShare(ratio)));
}

}  // namespace Framework::UI
