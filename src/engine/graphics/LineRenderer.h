#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Ribbon.h"
#include "engine/math/AnimationCurve.h"

namespace Engine {

/// A line through points that may change each frame: a hose, a rope, a beam.
class LineRenderer : public Renderer {
public:
    DESIGNED const std::vector<Vector3>& GetPositions() const { return _positions; }
    void SetPositions(std::vector<Vector3> positions);
    int GetPositionCount() const { return static_cast<int>(_positions.size()); }
    Vector3 GetPosition(int index) const;
    void SetPosition(int index, Vector3 position);
    /// Off: points are relative to the object.
    DESIGNED bool IsUsingWorldSpace() const { return _usesWorldSpace; }
    void SetUsingWorldSpace(bool usesWorldSpace);
    /// The last point is joined to the first one.
    DESIGNED bool IsLoop() const { return _ribbon.isLoop; }
    void SetLoop(bool isLoop);

    /// Over the length of the line, 0 to 1; multiplied by the factor. Units.
    DESIGNED const AnimationCurve& GetWidthCurve() const { return _widthCurve; }
    void SetWidthCurve(AnimationCurve curve);
    DESIGNED float GetWidthMultiplier() const { return _widthMultiplier; }
    void SetWidthMultiplier(float factor);
    void SetWidth(float start, float end);

    DESIGNED Color GetStartColor() const { return _startColor; }
    void SetStartColor(Color color);
    DESIGNED Color GetEndColor() const { return _endColor; }
    void SetEndColor(Color color);

    /// Vertices that round each bend and each end.
    DESIGNED int GetCornerVertices() const { return _ribbon.cornerVertices; }
    void SetCornerVertices(int count);
    DESIGNED int GetCapVertices() const { return _ribbon.capVertices; }
    void SetCapVertices(int count);
    /// 0: the texture is stretched over the line; 1: it repeats with each unit.
    DESIGNED int GetTextureMode() const { return _textureMode; }
    void SetTextureMode(int mode);

    // Kept for saves; they have no effect.
    DESIGNED int alignment = 0;
    DESIGNED bool generateLightingData = false;

protected:
    Bounds MeasureBounds() override;
    ReadyQuads GetReadyQuads() override;

private:
    Vector3 ToWorld(Vector3 point) const;

    std::vector<Vector3> _positions;
    bool _usesWorldSpace = true;
    AnimationCurve _widthCurve = AnimationCurve::Linear(0, 1, 1, 1);
    float _widthMultiplier = 1;
    Color _startColor = Color::white, _endColor = Color::white;
    int _textureMode = 0;
    Ribbon _ribbon;
    std::vector<QuadVertex> _quads;
};

}  // namespace Engine
