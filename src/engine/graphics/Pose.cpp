#include "engine/graphics/Pose.h"

#include "engine/graphics/RenderSystem.h"

namespace Engine {

void Pose::OnEnable() { World::Get().GetSystem<RenderSystem>().order.Forget(); }

void Pose::OnDisable() {
    auto& system = World::Get().GetSystem<RenderSystem>();
    system.order.Forget();
    if (std::exchange(_isMoving, false)) system.Leave(*this);
    Straighten();
}

void Pose::Wake() {
    if (!IsActiveAndEnabled() || std::exchange(_isMoving, true)) return;
    World::Get().GetSystem<RenderSystem>().Add(*this);
}

void Pose::Bend(Vector2 pivot, Vector2 right, Vector2 up, Vector2 way) {
    _right = right;
    _up = up;
    _origin = pivot + way - right * pivot.x - up * pivot.y;
    _isBent = true;
}

void Pose::Apply(std::span<QuadVertex> vertices) const {
    if (_isBent)
        for (QuadVertex& vertex : vertices) {
            const Vector2 place = _right * vertex.position.x + _up * vertex.position.y + _origin;
            vertex.position = {place.x, place.y, vertex.position.z};
        }
    if (_outer) _outer->Apply(vertices);
}

}  // namespace Engine
