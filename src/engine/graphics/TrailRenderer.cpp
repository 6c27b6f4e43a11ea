#include "engine/graphics/TrailRenderer.h"

#include "engine/core/Time.h"

namespace Engine {

void TrailRenderer::SetEmitting(bool isEmitting) {
    if (isEmitting && !_isEmitting) _startsAnew = true;
    _isEmitting = isEmitting;
}

void TrailRenderer::Clear() {
    _trail.clear();
    _startsAnew = true;
    ForgetBounds();
}

void TrailRenderer::OnDisable() {
    Renderer::OnDisable();
    Clear();
}

void TrailRenderer::OnLateUpdate() {
    if (_trail.empty() && !_isEmitting) return;
    for (Mark& mark : _trail) mark.left -= Time::Delta();
    std::erase_if(_trail, [](const Mark& mark) { return mark.left <= 0; });
    if (_isEmitting) {
        const Vector3 position = GetTransform().GetPosition();
        if (std::exchange(_startsAnew, false)) {
            _trail.push_back({position, time, true});
            _trail.push_back({position, time});
        } else if (_trail.size() < 2 ||
                   (position - _trail[_trail.size() - 2].position).Length() >= minimumVertexDistance) {
            _trail.push_back({position, time});
        } else {
            _trail.back() = {position, time};
        }
    }
    ForgetBounds();
}

Bounds TrailRenderer::MeasureBounds() {
    const float widest = std::max(startWidth, endWidth);
    const Vector3 margin(widest, widest, 0);
    Bounds bounds{_trail.empty() ? GetTransform().GetPosition() : _trail[0].position, margin};
    for (const Mark& mark : _trail) bounds = bounds.Including({mark.position, margin});
    return bounds;
}

void TrailRenderer::Draw(Batcher& batcher, const Camera&) {
    if (_trail.size() < 2) return;
    const Color tint = GetTint();
    Texture* texture = GetMainTexture();
    auto finish = [&] {
        _ribbon.Build(_quads);
        AddQuads(batcher, texture, _quads);
        _ribbon.points.clear();
    };
    _ribbon.points.clear();
    for (size_t i = 0; i < _trail.size(); ++i) {
        if (_trail[i].isStart && !_ribbon.points.empty()) finish();
        // 0 at the far end, 1 at the object.
        const float along = i / (_trail.size() - 1.f);
        _ribbon.points.push_back({_trail[i].position, endWidth + (startWidth - endWidth) * along,
                                  (endColor + (startColor - endColor) * along) * tint});
    }
    finish();
}

}  // namespace Engine
