#pragma once

#include <span>

#include "engine/graphics/Material.h"
#include "engine/graphics/Sortable.h"
#include "engine/math/Rect.h"

namespace Engine {

class Camera;

/// Base of everything that is drawn in the world. A kind of renderer says what space it takes and hands in quads.
class Renderer : public Sortable {
public:
    /// The space it takes in the world.
    const Bounds& GetBounds() {
        const uint32_t version = GetTransform().GetVersion();
        if (_boundsVersion != version) {
            _bounds = MeasureBounds();
            _boundsVersion = version;
        }
        return _bounds;
    }
    /// Whether any camera saw it in the last frame.
    bool IsVisible() const { return _isVisible; }

    // How it is drawn. Without a material like a plain sprite -------------------------------------------------------

    DESIGNED const std::vector<Ref<Material>>& GetSharedMaterials() const { return _materials; }
    void SetSharedMaterials(std::vector<Ref<Material>> materials);
    Material* GetSharedMaterial() const { return _materials.empty() ? nullptr : _materials[0].Get(); }
    void SetSharedMaterial(Ref<Material> material) { SetSharedMaterials({material}); }
    /// A material of its own, copied from the shared one at the first request: changing it changes no other renderer.
    Material& GetMaterial();

    const MaterialPropertyBlock& GetPropertyBlock() const { return _block; }
    void SetPropertyBlock(const MaterialPropertyBlock& block);

    // Kept for saves; they have no effect ---------------------------------------------------------------------------

    DESIGNED int shadowCastingMode = 0;
    DESIGNED bool receiveShadows = false;
    DESIGNED bool allowOcclusionWhenDynamic = true;
    DESIGNED int motionVectorMode = 0;
    DESIGNED int lightProbeUsage = 0;
    DESIGNED int reflectionProbeUsage = 0;
    DESIGNED Ref<Transform> probeAnchor;
    DESIGNED Ref<GameObject> lightProbeProxyVolumeOverride;

    void OnDisable() override;

protected:
    friend class DrawOrder;
    friend class RenderSystem;

    virtual Bounds MeasureBounds() = 0;
    /// Asked for each camera that may see it, back to front. Quads go to `AddQuads`, or straight to the batcher.
    virtual void Draw(Batcher& batcher, const Camera& camera) = 0;

    /// Something about its looks or its size has changed.
    void ForgetBounds() {
        _boundsVersion = 0;
        _hasNewLooks = true;
        NoteChange();
    }
    // For those who keep their quads ready between frames.
    /// True, once, after `ForgetBounds` and when a material, sprite or texture has changed anywhere.
    bool TakeNewLooks() {
        const uint32_t changes = VisualAsset::GetChangeCount();
        if (!_hasNewLooks && _assetChanges == changes) return false;
        _hasNewLooks = false;
        _assetChanges = changes;
        _drawnVersion = 0;
        return true;
    }
    /// True, once, when the object has moved, and after new looks.
    bool TakeMove() {
        // Whoever draws it has just asked for its bounds.
        return std::exchange(_drawnVersion, _boundsVersion) != _boundsVersion;
    }
    /// The colour that the material and the property block lay over everything.
    Color GetTint() const;
    /// What the property block or the material brings along, or none.
    Texture* GetMainTexture() const;
    /// Draws quads, four vertices each, with the passes of the material.
    void AddQuads(Batcher& batcher, Texture* texture, std::span<const QuadVertex> vertices) const {
        GpuTexture* pixels = texture ? batcher.GetPixels(*texture) : nullptr;
        if (texture && !pixels) return;
        if (_materials.empty())
            AddPass(batcher, {pixels}, vertices);
        else
            AddPasses(batcher, pixels, vertices);
    }

private:
    static void AddPass(Batcher& batcher, const QuadStyle& style, std::span<const QuadVertex> vertices) {
        QuadVertex* place = batcher.Add(style, vertices.size() / 4);
        for (size_t i = 0; i < vertices.size(); i += 4) std::copy_n(&vertices[i], 4, place + i);
    }
    void AddPasses(Batcher& batcher, GpuTexture* pixels, std::span<const QuadVertex> vertices) const;

    Ref<Material> _ownMaterial;
    MaterialPropertyBlock _block;

    // Looked at in each frame, so they lie side by side.
    size_t _entry = 0;  // in the draw order
    Bounds _bounds;
    uint32_t _boundsVersion = 0, _drawnVersion = 0;  // of the transform they belong to; 0 for none
    uint32_t _assetChanges = 0;
    bool _hasNewLooks = true;
    bool _isSeen = false;  // by a camera of this frame
    bool _isVisible = false;
    std::vector<Ref<Material>> _materials;
};

}  // namespace Engine
