#include "engine/graphics/LineRenderer.h"

namespace Engine {
void LineRenderer::SetPositions(std::vector<Vector3> positions) {
    _positions = std::move(positions);
    ForgetBounds();
}
Vector3 LineRenderer::GetPosition(int index) const {
    return index >= 0 && index < GetPositionCount() ? _positions[index] : Vector3();
}
void LineRenderer::SetPosition(int index, Vector3 position) {
    if (index < 0 || index >= GetPositionCount()) return;
    _positions[index] = position;
    ForgetBounds();
}
void LineRenderer::SetUsingWorldSpace(bool usesWorldSpace) {
    _usesWorldSpace = usesWorldSpace;
    ForgetBounds();
}
void LineRenderer::SetLoop(bool isLoop) {
    _ribbon.isLoop = isLoop;
    ForgetBounds();
}
void LineRenderer::SetWidthCurve(AnimationCurve curve) {
    _widthCurve = std::move(curve);
    ForgetBounds();
}
void LineRenderer::SetWidthMultiplier(float factor) {
    _widthMultiplier = factor;
    ForgetBounds();
}
void LineRenderer::SetWidth(float start, float end) {
    _widthMultiplier = 1;
    SetWidthCurve(AnimationCurve::Linear(0, start, 1, end));
}
void LineRenderer::SetStartColor(Color color) {
    _startColor = color;
    ForgetBounds();
}
void LineRenderer::SetEndColor(Color color) {
    _endColor = color;
    ForgetBounds();
}
void LineRenderer::SetCornerVertices(int count) {
    _ribbon.cornerVertices = std::clamp(count, 0, 90);
    ForgetBounds();
}
void LineRenderer::SetCapVertices(int count) {
    _ribbon.capVertices = std::clamp(count, 0, 90);
    ForgetBounds();
}
void LineRenderer::SetTextureMode(int mode) {
    _textureMode = mode;
    _ribbon.isTiled = mode == 1;
    ForgetBounds();
}

Vector3 LineRenderer::ToWorld(Vector3 point) const {
    return _usesWorldSpace ? point : GetTransform().TransformPoint(point);
}

Bounds LineRenderer::MeasureBounds() {
    if (_positions.empty()) return {GetTransform().GetPosition(), {}};
    float widest = 0;
    for (const Keyframe& key : _widthCurve.keys) widest = std::max(widest, std::abs(key.value * _widthMultiplier));
    // Bends and overshooting curves reach a little farther than half the width.
    const Vector3 margin(widest, widest, 0);
    Bounds bounds{ToWorld(_positions[0]), margin};
    for (const Vector3& position : _positions) bounds = bounds.Including({ToWorld(position), margin});
    return bounds;
}

Renderer::ReadyQuads LineRenderer::GetReadyQuads() {
    const Color tint = GetTint();
    const float last = std::max(static_cast<float>(_positions.size()) - 1, 1.f);
    _ribbon.points.clear();
    for (size_t i = 0; i < _positions.size(); ++i) {
        const float along = i / last;
        _ribbon.points.push_back({ToWorld(_positions[i]), _widthCurve.Evaluate(along) * _widthMultiplier,
                                  (_startColor + (_endColor - _startColor) * along) * tint});
    }
    _ribbon.Build(_quads);
    return {GetMainTexture(), _quads};
}

}  // namespace Engine
