#include "gadgets/common/CameraCapture.h"

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/Debug.h"
#include "parts/Photograph.h"

namespace Framework::Custom {

void CameraCapture::OnStart() {
    Photograph::FreeOld();
    if (cam)
        _captureModule.emplace(cam.Get());
    else
        Debug::LogWarning(GetType().fullName + " no camera defined on " + GetName(), this);
}

void CameraCapture::Capture(Transform* thing, float quality) {
    if (!thing || !_captureModule || !cam) return;
    auto* picture = thing->GetComponentInChildren<SpriteRenderer>(Include::Inactive);
    const Sprite* shown = picture ? picture->GetSprite().Get() : nullptr;
    if (!shown) {
        Debug::LogWarning(GetType().fullName + " missing SpriteRenderer on draggable: " + thing->GetName(), this);
        return;
    }
    const Vector2 size = shown->GetSize() * ModuleCameraCapture::DEFAULT_PIXELS_PER_UNIT;
    GameObject& object = thing->GetGameObject();
    const bool wasActive = object.IsActiveSelf();
    object.SetActive(false);
    Sprite* photograph = _captureModule->Capture(static_cast<int>(size.x), static_cast<int>(size.y), quality);
    object.SetActive(wasActive);
    if (photograph) Photograph::Show(*picture, *photograph);
}

}  // namespace Framework::Custom
