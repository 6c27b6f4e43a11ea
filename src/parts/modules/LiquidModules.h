#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/AnimationCurve.h"
#include "parts/modules/Module.h"

namespace Framework::Custom {

/// Draws a liquid whose surface stays level while its container tilts: a sprite, tilted a little out of the picture,
/// that the camera's near plane cuts off at the height of the liquid. The owner sets `amount` and calls `Update` each
/// frame.
struct RECORD ModuleLiquidLevels : Module {
    Ref<Transform> target;
    /// 0 empty, 1 full.
    float amount = 0;
    /// How far the sprite goes away from the camera between empty and full.
    float height = 0;
    /// Which way the surface faces, in half turns.
    float orientation = 0;

    void Init();
    /// The angle that the sprite gets in the picture's plane.
    void Update(float angle);
    void Tint(Color color);
    Vector3 CalculatePosition(Vector3 position, float percent) const;
    static Vector3 CalculateRotation(float orientation, float angle);

private:
    Ref<Camera> _camera;
    std::vector<Ref<SpriteRenderer>> _renderers;
    bool _inited = false;
};

/// Draws a fill by moving, resizing and fading a sprite.
struct RECORD ModuleLiquidTransform : Module {
    Ref<Transform> target;
    // Where it is when empty and when full, relative to its parent.
    Vector2 minPosition, maxPosition;
    // Its size and its opacity, by the amount.
    AnimationCurve scale = AnimationCurve::Linear(0, 0, 1, 1);
    AnimationCurve alpha = AnimationCurve::Linear(0, 1, 1, 1);
    float amount = 0;

    void Init();
    void Update();
    void Tint(Color color);

private:
    std::vector<Ref<SpriteRenderer>> _renderers;
    std::vector<float> _alphas;
    bool _inited = false;
};

}  // namespace Framework::Custom
