#include "engine/graphics/Renderer.h"

#include "engine/core/World.h"
#include "engine/graphics/RenderSystem.h"

namespace Engine {

void Renderer::OnDisable() {
    Sortable::OnDisable();
    World::Get().GetSystem<RenderSystem>().Leave(*this);
}

void Renderer::SetSharedMaterials(std::vector<Ref<Material>> materials) {
    _materials = std::move(materials);
    ForgetBounds();
}
void Renderer::SetPropertyBlock(const MaterialPropertyBlock& block) {
    _block = block;
    ForgetBounds();
}

Material& Renderer::GetMaterial() {
    if (!_ownMaterial || GetSharedMaterial() != _ownMaterial.Get()) {
        const Material* shared = GetSharedMaterial();
        _ownMaterial = shared ? shared->Copy() : Material::Create(Shader::Find("Sprite"));
        if (_materials.empty()) _materials.emplace_back();
        _materials[0] = _ownMaterial;
        ForgetBounds();
    }
    return *_ownMaterial;
}

Color Renderer::GetTint() const {
    const Material* material = GetSharedMaterial();
    if (!material) return _block.colors.IsEmpty() ? Color::white : _block.colors.GetProduct({});
    return _block.colors.GetProduct(material->GetColors());
}

Texture* Renderer::GetMainTexture() const {
    if (Texture* texture = _block.mainTexture.Get()) return texture;
    const Material* material = GetSharedMaterial();
    return material ? material->GetMainTexture().Get() : nullptr;
}

const std::vector<Shader::Pass>& Renderer::GetPasses() const {
    static const std::vector<Shader::Pass> plain(1);
    const Material* material = GetSharedMaterial();
    return material ? material->GetPasses() : plain;
}

void Renderer::Draw(Batcher& batcher, const Camera&) {
    const ReadyQuads ready = GetReadyQuads();
    AddQuads(batcher, ready.texture, ready.vertices);
}

void Renderer::AddQuads(Batcher& batcher, Texture* texture, std::span<const QuadVertex> vertices) const {
    GpuTexture* pixels = texture ? batcher.GetPixels(*texture) : nullptr;
    if (texture && !pixels) return;
    for (const Shader::Pass& pass : GetPasses()) batcher.Add({pixels, pass.program, pass.blend}, vertices);
}

}  // namespace Engine
