#pragma once

#include "parts/modules/ModuleCameraCapture.h"

namespace Framework::Custom {

/// Takes a photograph with a camera of the scene and puts it on a thing as its new picture: a toy camera, a photo
/// booth.
class CameraCapture : public Behaviour {
public:
    Ref<Camera> cam;

    /// The picture keeps the size that it has. A quality of 2 gives it twice as many pixels each way. The thing itself
    /// is not in the photograph.
    WIRED virtual void Capture(Transform* draggable, float quality);

    void OnStart() override;

private:
    std::optional<ModuleCameraCapture> _captureModule;
};

}  // namespace Framework::Custom
