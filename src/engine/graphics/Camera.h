#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/gpu/Projection.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"

namespace Engine {

struct Ray {
    Vector3 origin, direction;
};

/// Shows a part of the world on the screen, or in a target. Cameras draw one after another, in order of their depth.
///
/// It looks along its z axis. Screen points are pixels from the bottom left corner; their z is the distance in front
/// of the camera.
class Camera : public Behaviour {
public:
    DESIGNED bool isOrthographic = true;
    /// Half the height that an orthographic camera shows, in units.
    float orthographicSize = 3.84f;
    /// The angle that a perspective camera sees from bottom to top, in degrees.
    DESIGNED float fieldOfView = 60;
    /// What is nearer or farther is cut away, pixel by pixel.
    DESIGNED float nearClipPlane = 0.3f;
    DESIGNED float farClipPlane = 1000;
    DESIGNED float depth = 0;
    /// The part of the screen or target that it fills, from 0 to 1.
    DESIGNED Rect viewport{0, 0, 1, 1};
    /// Fills the viewport before anything is drawn.
    Color backgroundColor = Color::black;
    /// Off: draws over what earlier cameras have shown.
    DESIGNED bool clearsBackground = true;
    /// Bit n lets it see the objects of layer n: 0 shows nothing, -1 everything.
    DESIGNED int32_t cullingMask = -1;
    /// Where it draws in place of the screen.
    DESIGNED Ref<RenderTarget> target;

    /// The enabled camera whose object has the tag "MainCamera", or none.
    static Camera* GetMain();

    /// Width by height: that of its viewport, unless one was set.
    float GetAspect() const;
    /// 0 follows the viewport again.
    void SetAspect(float aspect) { _aspect = aspect; }
    /// The viewport in pixels.
    Rect GetPixelRect() const;

    /// At depth 0 the point lies in the camera's own plane; at `nearClipPlane` on the nearest that it shows.
    Vector3 ScreenToWorldPoint(Vector3 point) const;
    Vector3 WorldToScreenPoint(Vector3 point) const;
    /// 0 to 1 over the viewport; z stays.
    Vector3 ScreenToViewportPoint(Vector3 point) const;
    Vector3 ViewportToScreenPoint(Vector3 point) const;
    /// From the near plane into the picture.
    Ray ScreenPointToRay(Vector2 point) const;

    /// Whether the user interface brings itself up to date before a drawing by hand.
    enum class BeforeDraw { Tell, Skip };
    /// Draws once, now, also while it is switched off.
    void Render(BeforeDraw notice = BeforeDraw::Tell);

    /// The way from the world onto the picture.
    Projection GetProjection() const;
    /// An upright box around all that it can see.
    Bounds GetVisibleSpace() const;

    void OnEnable() override;
    void OnDisable() override;

private:
    /// Half the width and height of what it sees at a distance.
    Vector2 GetHalfSize(float distance) const;
    Vector3 FromView(Vector3 point) const;

    float _aspect = 0;
};

}  // namespace Engine
