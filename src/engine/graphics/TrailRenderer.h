#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Ribbon.h"

namespace Engine {

/// Leaves a band of colour behind its object that fades after a while.
class TrailRenderer : public Renderer {
public:
    /// Seconds that each stretch stays.
    DESIGNED float time = 1;
    /// At the object and at the far end.
    DESIGNED Color startColor = Color::white;
    DESIGNED Color endColor = Color::white;
    /// Units, likewise.
    DESIGNED float startWidth = 0.1f;
    DESIGNED float endWidth = 0.1f;
    /// A new point is left after this way.
    DESIGNED float minimumVertexDistance = 0.1f;
    /// Off: what is there fades, but nothing is added.
    DESIGNED bool IsEmitting() const { return _isEmitting; }
    WIRED void SetEmitting(bool isEmitting);

    WIRED void Clear();
    int GetPositionCount() const { return static_cast<int>(_trail.size()); }

    void OnLateUpdate() override;
    void OnDisable() override;

protected:
    Bounds MeasureBounds() override;
    void Draw(Batcher& batcher, const Camera& camera) override;
    bool FollowsPoses() const override { return false; }

private:
    struct Mark {
        Vector3 position;
        float left;            // seconds until it is gone
        bool isStart = false;  // nothing joins it to the one before
    };

    bool _isEmitting = true;
    bool _startsAnew = true;
    std::vector<Mark> _trail;  // the oldest first; the last one moves with the object
    Ribbon _ribbon;
    std::vector<QuadVertex> _quads;
};

}  // namespace Engine
