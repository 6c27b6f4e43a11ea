#include "engine/physics/Collider2D.h"

#include "engine/physics/PhysicsEntries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

namespace Engine {

void Collider2D::SetTrigger(bool isTrigger) {
    if (std::exchange(_isTrigger, isTrigger) != isTrigger) Reshape();
}
void Collider2D::SetOffset(Vector2 offset) {
    _offset = offset;
    Reshape();
}
void Collider2D::SetMaterial(Ref<PhysicsMaterial2D> material) {
    _material = material;
    Reshape();
}
void Collider2D::SetEdgeRadius(float radius) {
    _edgeRadius = radius;
    Reshape();
}

Rigidbody2D* Collider2D::GetBody() const {
    for (const Transform* place = &GetTransform(); place; place = place->GetParent()) {
        auto* body = place->GetGameObject().GetComponent<Rigidbody2D>();
        if (body && !body->IsEnding()) return body;
    }
    return nullptr;
}

void Collider2D::Reshape() {
    _shapeVersion = 0;
    if (_entry) _entry->OnPlaceChanged();
}

const Shape& Collider2D::GetShape() const {
    const Transform& place = GetTransform();
    if (const uint32_t version = place.GetVersion(); version != _shapeVersion) {
        _shape.clear();
        MakeShape(place.GetMatrix(), _shape);
        _shapeVersion = version;
    }
    return _shape;
}

Bounds Collider2D::GetBounds() const {
    const Shape& shape = GetShape();
    const Vector3 position = GetTransform().GetPosition();
    if (shape.empty()) return {position, {}};
    const Rect area = Engine::GetBounds(shape);
    const Vector2 edge(_edgeRadius, _edgeRadius);
    return {Vector3(area.Center(), position.z), Vector3(area.Size() / 2 - edge, 0)};
}

void Collider2D::OnEnable() { World::Get().GetSystem<PhysicsWorld>().Enter(*this); }
void Collider2D::OnDisable() { World::Get().GetSystem<PhysicsWorld>().Leave(*this); }

}  // namespace Engine
