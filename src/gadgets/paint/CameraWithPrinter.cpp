/*
 * Takes a picture around a marker and shows it on two groups of renderers. A tap runs
 * `TakePicture` and hands the result straight to `SetPicture`, which ignores a missing one, so the
 * earlier picture then stays.
 */
#include "gadgets/paint/CameraWithPrinter.h"

#include "engine/graphics/Camera.h"
#include "gadgets/paint/TakePicture.h"
#include "parts/Photograph.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

void CameraWithPrinter::OnStart() {
    // Read once, so later zooming of the main camera does not change the section. With a size of 5
    // and a `pictureZoom` of 0.3, pictures are taken with 1.5.
    if (const Camera* view = Camera::GetMain()) _zoomBase = view->orthographicSize;
    if (cameraClickable) cameraClickable->onPointerTap.Add(this, &CameraWithPrinter::Tapped);
}

Sprite* CameraWithPrinter::TakePicture() {
    if (!pictiureToTakePositionGameobject) return nullptr;
    GameObject& marker = *pictiureToTakePositionGameobject;
    const Vector2Int size{static_cast<int>(printedPictureSize.x), static_cast<int>(printedPictureSize.y)};
    return Custom::TakePicture(marker, marker.GetTransform().GetPosition(), size, pictureQuality,
                               _zoomBase * pictureZoom);
}

void CameraWithPrinter::SetPicture(Sprite* capturedPaperSprite) {
    if (!capturedPaperSprite) return;
    if (computerAnimation) computerAnimation->Display(0, 0);
    for (const auto* renderers : {&spriteRendererComputerToChangeArray, &spriteRendererPaperToChangeArray})
        for (const Ref<SpriteRenderer>& renderer : Live(*renderers)) Photograph::Show(*renderer, *capturedPaperSprite);
}

}  // namespace Framework::Custom
