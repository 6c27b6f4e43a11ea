#include "engine/graphics/gpu/Batcher.h"

#include <GLES3/gl3.h>

#include "engine/graphics/Texture.h"
#include "engine/graphics/gpu/Gpu.h"
#include "engine/graphics/gpu/ShaderProgram.h"

namespace Engine {
namespace {

/// As many as 16-bit indices reach; longer runs take several calls.
constexpr size_t kQuadsPerCall = 65536 / 4;

void SetBlend(BlendMode mode) {
    if (mode == BlendMode::Replace) {
        glDisable(GL_BLEND);
        return;
    }
    glEnable(GL_BLEND);
    switch (mode) {
        case BlendMode::Add:
            return glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
        case BlendMode::Multiply:
            return glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
        default:
            return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
}

}  // namespace

/// What the batcher keeps on the graphics chip.
struct Batcher::Buffers {
    int generation = 0;
    unsigned layout = 0, vertices = 0, slots = 0, indices = 0;
    GpuTexture white;

    /// What the chip was told last while a batch is drawn.
    struct State {
        std::array<const GpuTexture*, 4> textures{};
        int unit = 0;
        ShaderProgram* shader = nullptr;
        BlendMode blend = BlendMode::Cover;
        bool hasSlots = false, pageHasSlots = false;
        size_t page = SIZE_MAX;
    } state;

    void Make() {
        if (generation == Gpu::Generation()) return;
        generation = Gpu::Generation();
        glGenVertexArrays(1, &layout);
        glBindVertexArray(layout);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &slots);
        glGenBuffers(1, &indices);
        for (int i = 0; i < 3; ++i) glEnableVertexAttribArray(i);

        std::vector<uint16_t> corners;
        corners.reserve(kQuadsPerCall * 6);
        for (size_t quad = 0; quad < kQuadsPerCall; ++quad)
            for (int corner : {0, 1, 2, 2, 3, 0}) corners.push_back(static_cast<uint16_t>(quad * 4 + corner));
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, corners.size() * sizeof(uint16_t), corners.data(), GL_STATIC_DRAW);

        white.Create({1, 1}, TextureFormat::Rgba8);
        const Color32 pixel{255, 255, 255, 255};
        white.Upload(0, {0, 0, 1, 1}, &pixel);
    }
    /// Where the vertices of the quads from this one on are.
    void PointTo(size_t firstQuad, bool hasSlots) {
        state.page = firstQuad;
        state.pageHasSlots = hasSlots;
        if (hasSlots) {
            glBindBuffer(GL_ARRAY_BUFFER, slots);
            glVertexAttribIPointer(3, 1, GL_UNSIGNED_BYTE, 1,
                                   reinterpret_cast<const void*>(firstQuad * sizeof(uint32_t)));
        }
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        const auto* start = reinterpret_cast<const char*>(firstQuad * 4 * sizeof(QuadVertex));
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(QuadVertex), start + offsetof(QuadVertex, position));
        glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(QuadVertex), start + offsetof(QuadVertex, textureAt));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(QuadVertex), start + offsetof(QuadVertex, color));
    }
    ~Buffers() {
        if (!generation || generation != Gpu::Generation()) return;
        glDeleteVertexArrays(1, &layout);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &slots);
        glDeleteBuffers(1, &indices);
    }
};

Batcher::Batcher() : _buffers(std::make_unique<Buffers>()) {}
Batcher::~Batcher() = default;

void Batcher::Begin(const Projection& view) {
    _view = view;
    _count = 0;
    _runs.clear();
    _lastTexture = nullptr;
    if (!_texturesPerCall) _texturesPerCall = Gpu::IsSoftware() ? 1 : 4;
}

void Batcher::Grow(size_t quadCount) {
    _capacity = std::max<size_t>({_capacity * 2, _count + quadCount, 1024});
    auto larger = std::make_unique<QuadVertex[]>(_capacity * 4);
    std::copy_n(_vertices.get(), _count * 4, larger.get());
    _vertices = std::move(larger);
    auto slots = std::make_unique_for_overwrite<uint32_t[]>(_capacity);
    std::copy_n(_slots.get(), _count, slots.get());
    _slots = std::move(slots);
}

void Batcher::Follow(const QuadStyle& style) {
    _lastStyle = style;
    Run* run = _runs.empty() ? nullptr : &_runs.back();
    if (run && run->shader == style.shader && run->blend == style.blend) {
        const auto end = run->textures.begin() + run->textureCount;
        const auto found = std::find(run->textures.begin(), end, style.texture);
        if (found != end || run->textureCount < _texturesPerCall) {
            if (found == end) run->textures[run->textureCount++] = style.texture;
            _lastSlot = static_cast<uint32_t>(found - run->textures.begin()) * 0x01010101u;
            return;
        }
    }
    _runs.push_back({style.shader, style.blend, {style.texture}, 1, _count, 0});
    _lastSlot = 0;
}

void Batcher::Prepare(Texture& texture) {
    _lastTexture = &texture;
    _lastPixels = texture.Prepare();
}

void Batcher::End() {
    if (!_count) return;
    _buffers->Make();
    glBindVertexArray(_buffers->layout);
    glBindBuffer(GL_ARRAY_BUFFER, _buffers->vertices);
    // New storage for each batch: the chip may still be reading the last one.
    glBufferData(GL_ARRAY_BUFFER, _count * 4 * sizeof(QuadVertex), _vertices.get(), GL_STREAM_DRAW);
    if (std::any_of(_runs.begin(), _runs.end(), [](const Run& run) { return run.textureCount > 1; })) {
        glBindBuffer(GL_ARRAY_BUFFER, _buffers->slots);
        glBufferData(GL_ARRAY_BUFFER, _count * sizeof(uint32_t), _slots.get(), GL_STREAM_DRAW);
    }
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    _buffers->state = {};
    for (const Run& run : _runs) Draw(run);
    if (_buffers->state.unit != 0) glActiveTexture(GL_TEXTURE0);  // where all other code binds
    glBindVertexArray(0);
    statistics.quads += _count;
}

/// Only what differs from the run before is told to the chip: on cheap ones that takes longer than the drawing.
void Batcher::Draw(const Run& run) {
    Buffers::State& state = _buffers->state;
    for (int i = run.textureCount; i-- > 0;) {
        const GpuTexture* texture = run.textures[i] ? run.textures[i] : &_buffers->white;
        if (std::exchange(state.textures[i], texture) == texture) continue;
        if (std::exchange(state.unit, i) != i) glActiveTexture(GL_TEXTURE0 + i);
        texture->Bind();
    }
    const bool hasSlots = run.textureCount > 1;
    ShaderProgram* shader = run.shader ? run.shader : &ShaderProgram::Plain();
    if (shader != state.shader || hasSlots != state.hasSlots) {
        shader->Use(_view.values, hasSlots);
        (hasSlots ? glEnableVertexAttribArray : glDisableVertexAttribArray)(3);
    }
    if (!state.shader || run.blend != state.blend) SetBlend(run.blend);
    state.shader = shader;
    state.hasSlots = hasSlots;
    state.blend = run.blend;
    for (size_t quad = run.first, end = run.first + run.count; quad < end;) {
        // Indices reach over a page of quads.
        const size_t page = quad / kQuadsPerCall * kQuadsPerCall;
        if (page != state.page || (hasSlots && !state.pageHasSlots)) _buffers->PointTo(page, hasSlots);
        const size_t count = std::min(end, page + kQuadsPerCall) - quad;
        glDrawElements(GL_TRIANGLES, static_cast<int>(count) * 6, GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>((quad - page) * 6 * sizeof(uint16_t)));
        ++statistics.drawCalls;
        quad += count;
    }
}

}  // namespace Engine
