#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/gpu/Projection.h"
#include "engine/math/Color.h"

namespace Engine {

class GpuTexture;
class ShaderProgram;
class Texture;

/// How new pixels meet those that are there. The numbers are stored.
enum class BlendMode : uint8_t { Cover = 0, Add = 1, Multiply = 2, Replace = 3 };

struct QuadVertex {
    Vector3 position;
    Vector2 textureAt;
    Color32 color;
};

/// What quads must share to be drawn together.
struct QuadStyle {
    GpuTexture* texture = nullptr;  // none: plain colour
    ShaderProgram* shader = nullptr;
    BlendMode blend = BlendMode::Cover;
    bool operator==(const QuadStyle&) const = default;
};

/// Gathers quads and draws them in the order of their adding, with one draw call for each run of one style. How the
/// vertices reach the graphics chip is known only here.
class Batcher {
public:
    Batcher();
    ~Batcher();

    void Begin(const Projection& view);
    /// The texture's pixels, brought up to date once in each batch. None where it can't be shown.
    GpuTexture* GetPixels(Texture& texture) {
        if (_lastTexture != &texture) Prepare(texture);
        return _lastPixels;
    }
    /// Room for the vertices of this many quads, four for each, in their order around it. The caller fills all of
    /// them before it adds more.
    QuadVertex* Add(const QuadStyle& style, size_t quadCount) {
        if (_count + quadCount > _capacity) Grow(quadCount);
        if (_runs.empty() || _runs.back().style != style) _runs.push_back({style, _count, 0});
        _runs.back().count += quadCount;
        return &_vertices[4 * std::exchange(_count, _count + quadCount)];
    }
    /// The same with vertices that are ready.
    void Add(const QuadStyle& style, std::span<const QuadVertex> vertices) {
        if (vertices.empty()) return;
        QuadVertex* place = Add(style, vertices.size() / 4);
        for (size_t i = 0; i < vertices.size(); i += 4) std::copy_n(&vertices[i], 4, place + i);
    }
    /// Draws everything into the current target.
    void End();

    struct Statistics {
        int drawCalls = 0;
        size_t quads = 0;
    };
    /// Since the last reset.
    Statistics statistics;

private:
    struct Run {
        QuadStyle style;
        size_t first, count;
    };
    struct Buffers;

    void Grow(size_t quadCount);
    void Prepare(Texture& texture);
    void Draw(const Run& run);

    Projection _view;
    std::unique_ptr<QuadVertex[]> _vertices;
    size_t _count = 0, _capacity = 0;  // in quads
    std::vector<Run> _runs;
    Texture* _lastTexture = nullptr;
    GpuTexture* _lastPixels = nullptr;
    std::unique_ptr<Buffers> _buffers;
};

}  // namespace Engine
