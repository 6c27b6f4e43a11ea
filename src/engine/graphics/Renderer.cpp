#include "engine/graphics/Renderer.h"

#include "engine/core/World.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SortingGroup.h"

namespace Engine {

void SortingGroup::OnEnable() { World::Get().GetSystem<RenderSystem>().order.Forget(); }
void SortingGroup::OnDisable() { World::Get().GetSystem<RenderSystem>().order.Forget(); }

void Renderer::OnEnable() { World::Get().GetSystem<RenderSystem>().order.Forget(); }
void Renderer::OnDisable() { World::Get().GetSystem<RenderSystem>().Leave(*this); }

void Renderer::SetSortingLayerId(int32_t id) {
    _layerId = id;
    _rank = SortingLayers::GetRank(_layerId, _order);
}
void Renderer::SetSortingOrder(int32_t order) {
    _order = order;
    _rank = SortingLayers::GetRank(_layerId, _order);
}
void Renderer::SetSharedMaterials(std::vector<Ref<Material>> materials) {
    _materials = std::move(materials);
    Touch();
}
void Renderer::SetPropertyBlock(const MaterialPropertyBlock& block) {
    _block = block;
    Touch();
}

Material& Renderer::GetMaterial() {
    if (!_ownMaterial || GetSharedMaterial() != _ownMaterial.Get()) {
        const Material* shared = GetSharedMaterial();
        _ownMaterial = shared ? shared->Copy() : Material::Create(Shader::Find("Sprite"));
        if (_materials.empty()) _materials.emplace_back();
        _materials[0] = _ownMaterial;
        Touch();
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

void Renderer::AddPasses(Batcher& batcher, Texture* texture, std::span<const QuadVertex> vertices) const {
    const Material* material = GetSharedMaterial();
    if (!material) return AddPass(batcher, {texture}, vertices);
    for (const Shader::Pass& pass : material->GetPasses())
        AddPass(batcher, {texture, pass.program, pass.blend}, vertices);
}

}  // namespace Engine
