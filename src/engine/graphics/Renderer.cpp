#include "engine/graphics/Renderer.h"

#include "engine/core/World.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SortingGroup.h"

namespace Engine {

void SortingGroup::OnEnable() { World::Get().GetSystem<RenderSystem>().order.Forget(); }
void SortingGroup::OnDisable() { World::Get().GetSystem<RenderSystem>().order.Forget(); }

void Renderer::OnEnable() { World::Get().GetSystem<RenderSystem>().order.Forget(); }
void Renderer::OnDisable() { World::Get().GetSystem<RenderSystem>().Leave(*this); }

const Bounds& Renderer::GetBounds() {
    const uint32_t version = GetTransform().GetVersion();
    if (_boundsVersion != version) {
        _bounds = MeasureBounds();
        _boundsVersion = version;
    }
    return _bounds;
}

Material& Renderer::GetMaterial() {
    if (!_ownMaterial || GetSharedMaterial() != _ownMaterial.Get()) {
        const Material* shared = GetSharedMaterial();
        _ownMaterial = shared ? shared->Copy() : Material::Create(Shader::Find("Sprite"));
        if (_materials.empty()) _materials.emplace_back();
        _materials[0] = _ownMaterial;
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

void Renderer::AddQuads(Batcher& batcher, Texture* texture, std::span<const QuadVertex> vertices) const {
    GpuTexture* pixels = texture ? texture->Prepare() : nullptr;
    if ((texture && !pixels) || vertices.empty()) return;
    auto add = [&](const Shader::Pass& pass) {
        QuadVertex* place = batcher.Add({pixels, pass.program, pass.blend}, vertices.size() / 4);
        std::memcpy(static_cast<void*>(place), vertices.data(), vertices.size_bytes());
    };
    if (const Material* material = GetSharedMaterial())
        for (const Shader::Pass& pass : material->GetPasses()) add(pass);
    else
        add({});
}

}  // namespace Engine
