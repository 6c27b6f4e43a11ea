#pragma once

#include <vector>

#include "engine/graphics/gpu/Batcher.h"

namespace Engine {

/// A band of colour along points: what lines and trails are made of. It lies flat in the picture's plane.
struct Ribbon {
    struct Point {
        Vector3 position;
        float width = 1;
        Color color;
    };
    /// From its start to its end; equal neighbours count as one.
    std::vector<Point> points;
    bool isLoop = false;
    int cornerVertices = 0;  // rounds the outside of bends
    int capVertices = 0;     // rounds the ends
    bool isTiled = false;    // the texture repeats with each unit of length; else it is stretched over all of it

    /// Replaces the quads by those of the band.
    void Build(std::vector<QuadVertex>& quads) const;
};

}  // namespace Engine
