#pragma once

#include <span>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SortingLayers.h"
#include "engine/math/Rect.h"

namespace Engine {

class Camera;

/// Base of everything that is drawn in the world. A kind of renderer says what space it takes and hands in quads.
class Renderer : public Behaviour {
public:
    DESIGNED int32_t GetSortingLayerId() const { return _layerId; }
    WIRED void SetSortingLayerId(int32_t id) { _layerId = id; }
    std::string GetSortingLayerName() const { return std::string(SortingLayers::GetName(_layerId)); }
    WIRED void SetSortingLayerName(const std::string& name) { _layerId = SortingLayers::Find(name); }
    /// Within a layer, higher is in front; then what is nearer.
    DESIGNED int32_t GetSortingOrder() const { return _order; }
    WIRED void SetSortingOrder(int32_t order) { _order = order; }

    /// The space it takes in the world.
    const Bounds& GetBounds();
    /// Whether any camera saw it in the last frame.
    bool IsVisible() const { return _isVisible; }

    // How it is drawn. Without a material like a plain sprite -------------------------------------------------------

    DESIGNED const std::vector<Ref<Material>>& GetSharedMaterials() const { return _materials; }
    void SetSharedMaterials(std::vector<Ref<Material>> materials) { _materials = std::move(materials); }
    Material* GetSharedMaterial() const { return _materials.empty() ? nullptr : _materials[0].Get(); }
    void SetSharedMaterial(Ref<Material> material) { _materials.assign(1, material); }
    /// A material of its own, copied from the shared one at the first request: changing it changes no other renderer.
    Material& GetMaterial();

    const MaterialPropertyBlock& GetPropertyBlock() const { return _block; }
    void SetPropertyBlock(const MaterialPropertyBlock& block) { _block = block; }

    // Kept for saves; they have no effect ---------------------------------------------------------------------------

    DESIGNED int shadowCastingMode = 0;
    DESIGNED bool receiveShadows = false;
    DESIGNED bool allowOcclusionWhenDynamic = true;
    DESIGNED int motionVectorMode = 0;
    DESIGNED int lightProbeUsage = 0;
    DESIGNED int reflectionProbeUsage = 0;
    DESIGNED Ref<Transform> probeAnchor;
    DESIGNED Ref<GameObject> lightProbeProxyVolumeOverride;

    void OnEnable() override;
    void OnDisable() override;

protected:
    friend class DrawOrder;
    friend class RenderSystem;

    virtual Bounds MeasureBounds() = 0;
    /// Asked for each camera that may see it, back to front. Quads go to `AddQuads`, or straight to the batcher.
    virtual void Draw(Batcher& batcher, const Camera& camera) = 0;

    /// Bounds are measured anew after this, as they are after the object has moved.
    void ForgetBounds() { _boundsVersion = 0; }
    /// The colour that the material and the property block lay over everything.
    Color GetTint() const;
    /// Draws quads, four vertices each, with the passes of the material.
    void AddQuads(Batcher& batcher, Texture* texture, std::span<const QuadVertex> vertices) const;
    /// What the property block or the material brings along, or none.
    Texture* GetMainTexture() const;

private:
    std::vector<Ref<Material>> _materials;
    Ref<Material> _ownMaterial;
    MaterialPropertyBlock _block;
    int32_t _layerId = SortingLayers::Default;
    int32_t _order = 0;
    Bounds _bounds;
    uint32_t _boundsVersion = 0;
    bool _isSeen = false;  // by a camera of this frame
    bool _isVisible = false;
};

}  // namespace Engine
