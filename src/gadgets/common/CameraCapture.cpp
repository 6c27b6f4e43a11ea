#include "gadgets/common/CameraCapture.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

void CameraCapture::OnStart() {
    if (cam)
        captureModule.emplace(cam.Get());
    else
        Debug::LogWarning(GetType().fullName + " no camera defined on " + GetName(), this);
}

/// An earlier photograph goes, unless a copy of the thing still shows it. Pictures of the town's content stay.
static void FreePhotograph(Sprite* sprite) {
    if (!sprite || sprite->GetInstanceId() > 0) return;
    for (const SpriteRenderer* renderer : Object::FindEverywhere<SpriteRenderer>())
        if (renderer->GetSprite() == sprite) return;
    Object::DestroyNow(sprite->GetTexture());
    Object::DestroyNow(sprite);
}

void CameraCapture::Capture(Transform* thing, float quality) {
    if (!thing || !captureModule || !cam) return;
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
    Sprite* photograph = captureModule->Capture(static_cast<int>(size.x), static_cast<int>(size.y), quality);
    object.SetActive(wasActive);
    if (!photograph) return;
    Sprite* earlier = picture->GetSprite().Get();
    picture->SetSprite(photograph);
    FreePhotograph(earlier);
}

}  // namespace Framework::Custom
