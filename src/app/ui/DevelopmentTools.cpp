#include "app/ui/DevelopmentTools.h"

#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"

namespace Framework::UI {

void AutoTest::OnCreate() {
    if (!Debug::isDebugBuild()) return Destroy(&GetGameObject());
    if (instance) return DestroyNow(&GetGameObject());
    if (!GetComponent<Canvas>()) return;
    instance = this;
    World::Get().scenes.Keep(GetTransform().GetRoot().GetGameObject());
}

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
