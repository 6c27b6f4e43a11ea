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
    for (const Run& run : _runs) Draw(run);
    glBindVertexArray(0);
    statistics.quads += _count;
}

void Batcher::Draw(const Run& run) {
    for (int i = run.textureCount; i-- > 0;) {
        glActiveTexture(GL_TEXTURE0 + i);  // ends at the first one, where all other code binds
        (run.textures[i] ? *run.textures[i] : _buffers->white).Bind();
    }
    const bool hasSlots = run.textureCount > 1;
    (run.shader ? *run.shader : ShaderProgram::Plain()).Use(_view.values, hasSlots);
    SetBlend(run.blend);
    (hasSlots ? glEnableVertexAttribArray : glDisableVertexAttribArray)(3);
    for (size_t done = 0; done < run.count; done += kQuadsPerCall) {
        if (hasSlots) {
            glBindBuffer(GL_ARRAY_BUFFER, _buffers->slots);
            glVertexAttribIPointer(3, 1, GL_UNSIGNED_BYTE, 1,
                                   reinterpret_cast<const void*>((run.first + done) * sizeof(uint32_t)));
        }
        glBindBuffer(GL_ARRAY_BUFFER, _buffers->vertices);
        const auto* start = reinterpret_cast<const char*>((run.first + done) * 4 * sizeof(QuadVertex));
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(QuadVertex), start + offsetof(QuadVertex, position));
        glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(QuadVertex), start + offsetof(QuadVertex, textureAt));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(QuadVertex), start + offsetof(QuadVertex, color));
        glDrawElements(GL_TRIANGLES, static_cast<int>(std::min(kQuadsPerCall, run.count - done)) * 6, GL_UNSIGNED_SHORT,
                       nullptr);
        ++statistics.drawCalls;
    }
}

}  // namespace Engine
