#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A camera with a pile of blank photographs. The uppermost one shows what is before the camera, and the next one has to
/// wait until it is taken away.
class PhotoCamera : public Behaviour {
public:
    /// Its first child is the uppermost photograph. It belongs below the camera, which is not in its own pictures.
    Ref<Transform> imagePool;
    /// The share of the whole view's height that is seen in a picture.
    float zoom = 1;
    /// Pixels for each hundredth of a unit.
    int32_t quality = 1;
    /// From the camera to the middle of the picture.
    Vector2 pictureOffset;

    WIRED void CaptureImage();
    WIRED void SetOffset(Vector2 offset) { pictureOffset = offset; }
    WIRED void SetZoom(float zoomAmount) { zoom = zoomAmount; }

    void OnStart() override;

private:
    float _zoomBase = 0;
};

}  // namespace Framework::Custom
