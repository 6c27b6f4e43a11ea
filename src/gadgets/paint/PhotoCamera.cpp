/*
 * Photographs the surroundings of this object onto the first child of the pile.
 */
#include "gadgets/paint/PhotoCamera.h"

#include "engine/graphics/Camera.h"
#include "gadgets/paint/TakePicture.h"
#include "parts/Photograph.h"

namespace Framework::Custom {

void PhotoCamera::OnStart() {
    Photograph::FreeOld();
    // Read once, so later changes of the main view's size don't alter the scale of the pictures.
    if (const Camera* view = Camera::GetMain()) _zoomBase = view->orthographicSize;
}

void PhotoCamera::CaptureImage() {
    Transform* photo = imagePool && imagePool->GetChildCount() > 0 ? imagePool->GetChild(0) : nullptr;
    auto* picture = photo ? photo->GetComponentInChildren<SpriteRenderer>(Include::Inactive) : nullptr;
    const Sprite* blank = picture ? picture->GetSprite().Get() : nullptr;
    // This name marks a sprite that is a photograph already, so the shot is refused.
    if (!blank || blank->GetName() == kCapturedImage) return;
    const Vector2 size = blank->GetSize() * 100;
    const Vector2 place = Vector2(GetTransform().GetPosition()) + pictureOffset;
    // Each way from here must lead to the line that makes the object active again, also when no
    // photograph comes back.
    GetGameObject().SetActive(false);
    Sprite* photograph = TakePicture(photo->GetGameObject(), place,
                                     {static_cast<int>(size.x), static_cast<int>(size.y)}, quality, _zoomBase * zoom);
    if (photograph) Photograph::Show(*picture, *photograph);
    GetGameObject().SetActive(true);
}

}  // namespace Framework::Custom
