#pragma once

#include <algorithm>
#include <array>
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

/// Gathers quads and draws them in the order of their adding, in as few draw calls as it can: a run of quads shares its
/// shader and blending, and up to four textures. How the vertices reach the graphics chip is known only here.
class Batcher {
public:
    Batcher();
    ~Batcher();

    /// Textures that one draw call may choose from, 1 to 4. The fewest calls are not the quickest way everywhere, so it
    /// follows the graphics chip until it is set.
    void SetTexturesPerCall(int count) { _texturesPerCall = count; }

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
        if (_runs.empty() || _lastStyle != style) Follow(style);
        _runs.back().count += quadCount;
        std::fill_n(&_slots[_count], quadCount, _lastSlot);
        return &_vertices[4 * std::exchange(_count, _count + quadCount)];
    }
    /// The same with vertices that are ready.
    void Add(const QuadStyle& style, std::span<const QuadVertex> vertices) {
        if (vertices.empty()) return;
        QuadVertex* place = Add(style, vertices.size() / 4);
        for (size_t i = 0; i < vertices.size(); i += 4) std::copy_n(&vertices[i], 4, place + i);
    }
    size_t GetQuadCount() const { return _count; }
    /// The vertices of all quads from this one on, to be moved before they are drawn.
    std::span<QuadVertex> GetVerticesFrom(size_t quad) { return {_vertices.get() + 4 * quad, 4 * (_count - quad)}; }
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
        ShaderProgram* shader;
        BlendMode blend;
        std::array<GpuTexture*, 4> textures;
        int textureCount;
        size_t first, count;  // quads
    };
    struct Buffers;

    void Grow(size_t quadCount);
    /// Finds a place for the style's texture in the current run, or begins another one.
    void Follow(const QuadStyle& style);
    void Prepare(Texture& texture);
    void Draw(const Run& run);

    Projection _view;
    std::unique_ptr<QuadVertex[]> _vertices;
    std::unique_ptr<uint32_t[]> _slots;  // which texture of its run a quad shows, once for each corner
    size_t _count = 0, _capacity = 0;    // in quads
    QuadStyle _lastStyle;
    uint32_t _lastSlot = 0;
    int _texturesPerCall = 0;
    std::vector<Run> _runs;
    Texture* _lastTexture = nullptr;
    GpuTexture* _lastPixels = nullptr;
    std::unique_ptr<Buffers> _buffers;
};

}  // namespace Engine
