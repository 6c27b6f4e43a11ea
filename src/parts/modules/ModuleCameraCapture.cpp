#include "parts/modules/ModuleCameraCapture.h"

#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Texture2D.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

Sprite* ModuleCameraCapture::Capture(int width, int height, float quality) const {
    if (!cam) {
        Debug::LogError("Framework.Custom.ModuleCameraCapture has no Camera refference!");
        return nullptr;
    }
    const Vector2Int size(static_cast<int>(width * quality), static_cast<int>(height * quality));
    RenderTarget* target = RenderTarget::Create(size, "Capture");
    Texture2D* picture = target ? Texture2D::Create(size) : nullptr;
    if (picture) {
        cam->target = target;
        cam->Render();
        cam->target = nullptr;
        picture->Read(*target, {0, 0, size.x, size.y});
        picture->Apply();
    }
    Object::DestroyNow(target);
    return picture ? Sprite::Create(picture, {0.5f, 0.5f}, DEFAULT_PIXELS_PER_UNIT * quality) : nullptr;
}

}  // namespace Framework::Custom
