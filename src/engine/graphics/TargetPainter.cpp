#include "engine/graphics/TargetPainter.h"

namespace Engine {
namespace {

Batcher& GetBatcher() {
    static Batcher& batcher = *new Batcher;
    return batcher;
}

}  // namespace

TargetPainter::TargetPainter(RenderTarget& target, Rect area) : _scope(target.Use()), _isDownwards(area.height < 0) {
    GetBatcher().Begin(Projection::Flat(area, -1, 1));
}

TargetPainter::~TargetPainter() {
    if (_scope) GetBatcher().End();
}

void TargetPainter::Draw(GpuTexture* pixels, const std::array<Vector2, 4>& corners, Color color,
                         const Material* material) {
    if (!_scope) return;
    static const std::vector<Shader::Pass> plain(1);
    const Color32 tint = ToColor32(material ? color * TintColors().GetProduct(material->GetColors()) : color);
    const float bottom = _isDownwards ? 1 : 0;
    const Vector2 textureAt[] = {{0, bottom}, {1, bottom}, {1, 1 - bottom}, {0, 1 - bottom}};
    for (const Shader::Pass& pass : material ? material->GetPasses() : plain) {
        QuadVertex* vertex = GetBatcher().Add({pixels, pass.program, pass.blend}, 1);
        for (size_t i = 0; i < corners.size(); ++i) vertex[i] = {corners[i], textureAt[i], tint};
    }
}

void TargetPainter::DrawTexture(Texture& texture, Rect place, const Material* material) {
    GpuTexture* pixels = texture.Prepare();
    const Vector2 low = place.Min(), high = place.Max();
    if (pixels) Draw(pixels, {low, Vector2(high.x, low.y), high, Vector2(low.x, high.y)}, Color::white, material);
}

void TargetPainter::DrawQuad(const std::array<Vector2, 4>& corners, Color color, const Material* material) {
    Draw(nullptr, corners, color, material);
}

}  // namespace Engine
