#include "framework/extensions/ComponentExtensions.h"

#include "engine/graphics/Camera.h"
#include "engine/physics/Layers.h"

namespace Framework::Extensions {
namespace {

/// Takes an object's own scale away while it is being measured.
class AtFullSize {
public:
    explicit AtFullSize(Transform& transform) : _transform(transform), _scale(transform.GetLocalScale()) {
        transform.SetLocalScale({1, 1, 1});
    }
    ~AtFullSize() { _transform.SetLocalScale(_scale); }
    AtFullSize(const AtFullSize&) = delete;

private:
    Transform& _transform;
    Vector3 _scale;
};

Bounds JoinColliders(const GameObject& object, const ColliderFilter& isOk, Include include) {
    std::optional<Bounds> bounds;
    for (const Collider2D* collider : object.GetComponentsInChildren<Collider2D>(include)) {
        if (isOk && !isOk(*collider)) continue;
        bounds = bounds ? bounds->Including(collider->GetBounds()) : collider->GetBounds();
    }
    constexpr float kTiny = 0.005f;
    return bounds.value_or(Bounds{object.GetTransform().GetPosition(), {kTiny, kTiny, kTiny}});
}

/// The area that grows around all that it is shown.
struct Area {
    static constexpr float kFar = std::numeric_limits<float>::infinity();
    Vector2 low{kFar, kFar}, high{-kFar, -kFar};

    void Include(Vector3 point) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    void Include(const SpriteRenderer& renderer) {
        const Transform& transform = renderer.GetTransform();
        Include(transform.GetPosition());
        for (const Vector2 vertex : renderer.GetSprite()->GetVertices())
            Include(transform.TransformPoint(
                {renderer.IsFlippedX() ? -vertex.x : vertex.x, renderer.IsFlippedY() ? -vertex.y : vertex.y, 0}));
    }
    Rect FromCentre() const {
        const Vector2 size = high - low;
        return {low.x + size.x * 0.5f, low.y + size.y * 0.5f, size.x, size.y};
    }
};

bool CountsAsPicture(const SpriteRenderer& renderer) {
    const int layer = renderer.GetGameObject().GetLayer();
    return layer != Layers::IgnoreBounds && layer != Layers::TransparentFx && renderer.GetSprite();
}

enum class SwitchedOff { Counts, IsLeftOut };

Rect MeasureRenderers(Transform& transform, std::span<SpriteRenderer* const> renderers, SpriteRenderer* custom,
                      SwitchedOff switchedOff = SwitchedOff::Counts) {
    if (renderers.empty()) return {};
    const AtFullSize measuring(transform);
    Area area;
    if (custom)
        area.Include(*custom);
    else
        for (const SpriteRenderer* renderer : renderers)
            if (CountsAsPicture(*renderer) && (switchedOff == SwitchedOff::Counts || renderer->IsEnabled()))
                area.Include(*renderer);
    return area.FromCentre();
}

}  // namespace

Bounds GetPhysicsBounds(const Component& component, const ColliderFilter& isOk, bool includeInactives) {
    const AtFullSize measuring(component.GetTransform());
    return JoinColliders(component.GetGameObject(), isOk, includeInactives ? Include::Inactive : Include::ActiveOnly);
}

Bounds GetPhysicsBounds(const GameObject& gameObject, const ColliderFilter& isOk) {
    return JoinColliders(gameObject, isOk, Include::Inactive);
}

Rect CalculateBoundsFromRenderers(const Component& component, SpriteRenderer* customSpriteRenderer) {
    return MeasureRenderers(component.GetTransform(),
                            component.GetGameObject().GetComponentsInChildren<SpriteRenderer>(), customSpriteRenderer);
}

Rect CalculateBoundsFromRenderers(const GameObject& gameObject, SpriteRenderer* customSpriteRenderer) {
    return MeasureRenderers(gameObject.GetTransform(), gameObject.GetComponentsInChildren<SpriteRenderer>(),
                            customSpriteRenderer, SwitchedOff::IsLeftOut);
}

Rect CalculateBoundsFromRenderers(const Component& component, std::span<SpriteRenderer* const> renderers) {
    return MeasureRenderers(component.GetTransform(), renderers, nullptr);
}

Rect CalculateMainCameraBounds() {
    const Camera* camera = Camera::GetMain();
    if (!camera) throw NoObjectError();
    const Vector3 center = camera->GetTransform().GetPosition();
    const float height = 2 * camera->orthographicSize, width = height * camera->GetAspect();
    return {center.x - width * 0.5f, center.y - height * 0.5f, width, height};
}

int IndexOnGameObject(const Component& component) {
    const std::vector<Component*>& all = component.GetGameObject().GetComponents();
    const auto found = std::find(all.begin(), all.end(), &component);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

bool IsPrefab(const GameObject& gameObject) {
    return gameObject.GetInstanceId() >= 1 && !gameObject.GetScene().IsValid();
}

void DestroyChildren(Transform& transform) {
    for (int i = transform.GetChildCount(); i-- > 0;) Object::Destroy(&transform.GetChild(i)->GetGameObject());
}

}  // namespace Framework::Extensions
