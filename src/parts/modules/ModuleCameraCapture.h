#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "parts/modules/Module.h"

namespace Framework::Custom {

/// Takes a photograph with a camera of the scene.
struct ModuleCameraCapture : Module {
    static constexpr float DEFAULT_PIXELS_PER_UNIT = 100;

    explicit ModuleCameraCapture(Camera* camera) : cam(camera) {}

    /// The picture shows an area of width by height hundredths of a unit; the quality says how many pixels each of them
    /// gets. The sprite and its texture are the caller's to destroy. None (logged) without a camera.
    Sprite* Capture(int width, int height, float quality = 1) const;

    Ref<Camera> cam;
};

}  // namespace Framework::Custom
