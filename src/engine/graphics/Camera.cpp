#include "engine/graphics/Camera.h"

#include <numbers>

#include "engine/core/World.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Screen.h"

namespace Engine {

void Camera::OnEnable() { World::Get().GetSystem<RenderSystem>().Add(*this); }
void Camera::OnDisable() { World::Get().GetSystem<RenderSystem>().Remove(*this); }

Camera* Camera::GetMain() {
    for (Camera* camera : World::Get().GetSystem<RenderSystem>().GetCameras())
        if (camera->GetGameObject().GetTag() == "MainCamera") return camera;
    return nullptr;
}

Rect Camera::GetPixelRect() const {
    const RenderTarget* picture = target.Get();
    const Vector2Int size = picture ? picture->GetSize() : Screen::Get().size;
    return {viewport.x * size.x, viewport.y * size.y, viewport.width * size.x, viewport.height * size.y};
}

float Camera::GetAspect() const {
    if (_aspect > 0) return _aspect;
    const Rect pixels = GetPixelRect();
    return pixels.height > 0 ? pixels.width / pixels.height : 1;
}

Vector2 Camera::GetHalfSize(float distance) const {
    const float perUnit = std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    const float height = isOrthographic ? orthographicSize : perUnit * distance;
    return {height * GetAspect(), height};
}

Vector3 Camera::FromView(Vector3 point) const {
    return GetTransform().GetPosition() + GetTransform().GetRotation() * point;
}

Projection Camera::GetProjection() const {
    // The scale of its object does not count: a camera has no size.
    const AffineTransform view =
        AffineTransform::Inverse(GetTransform().GetPosition(), GetTransform().GetRotation(), {1, 1, 1});
    const Projection toView{{view.xAxis.x, view.xAxis.y, view.xAxis.z, 0, view.yAxis.x, view.yAxis.y, view.yAxis.z, 0,
                             view.zAxis.x, view.zAxis.y, view.zAxis.z, 0, view.origin.x, view.origin.y, view.origin.z,
                             1}};
    const Vector2 half = GetHalfSize(1);
    const Projection lens =
        isOrthographic ? Projection::Flat({-half.x, -half.y, 2 * half.x, 2 * half.y}, nearClipPlane, farClipPlane)
                       : Projection::Perspective(half.y, GetAspect(), nearClipPlane, farClipPlane);
    return lens * toView;
}

Bounds Camera::GetVisibleSpace() const {
    Bounds space;
    for (int corner = 0; corner < 8; ++corner) {
        const float distance = corner & 4 ? farClipPlane : nearClipPlane;
        const Vector2 half = GetHalfSize(distance);
        const Bounds point{FromView({corner & 1 ? half.x : -half.x, corner & 2 ? half.y : -half.y, distance}), {}};
        space = corner ? space.Including(point) : point;
    }
    return space;
}

// Points ------------------------------------------------------------------------------------------------------------

Vector3 Camera::ScreenToViewportPoint(Vector3 point) const {
    const Rect pixels = GetPixelRect();
    return {(point.x - pixels.x) / pixels.width, (point.y - pixels.y) / pixels.height, point.z};
}

Vector3 Camera::ViewportToScreenPoint(Vector3 point) const {
    const Rect pixels = GetPixelRect();
    return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}

Vector3 Camera::ScreenToWorldPoint(Vector3 point) const {
    const Vector3 at = ScreenToViewportPoint(point);
    const Vector2 half = GetHalfSize(point.z);
    return FromView({(at.x * 2 - 1) * half.x, (at.y * 2 - 1) * half.y, point.z});
}

Vector3 Camera::WorldToScreenPoint(Vector3 point) const {
    const Vector3 seen = GetTransform().GetRotation().Inverse() * (point - GetTransform().GetPosition());
    const Vector2 half = GetHalfSize(seen.z);
    // In the plane of a perspective camera everything lies at its centre.
    const float x = half.x == 0 ? 0 : seen.x / half.x, y = half.y == 0 ? 0 : seen.y / half.y;
    return ViewportToScreenPoint({(x + 1) / 2, (y + 1) / 2, seen.z});
}

Ray Camera::ScreenPointToRay(Vector2 point) const {
    const Vector3 start = ScreenToWorldPoint({point.x, point.y, nearClipPlane});
    if (isOrthographic) return {start, GetTransform().GetForward()};
    return {start, (start - GetTransform().GetPosition()).Normalized()};
}

void Camera::Render(BeforeDraw notice) {
    RenderSystem& system = World::Get().GetSystem<RenderSystem>();
    if (notice == BeforeDraw::Tell) system.OnBeforeDraw();
    system.Render(*this);
}

}  // namespace Engine
