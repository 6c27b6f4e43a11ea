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

    /// Asked when the object has moved, and after `ForgetBounds`.
    virtual Bounds MeasureBounds() = 0;

    /// Quads that stay as they are until the renderer changes, four vertices each.
    struct ReadyQuads {
        Texture* texture = nullptr;
        std::span<const QuadVertex> vertices;
    };
    /// Asked after `MeasureBounds`. The quads are drawn again and again without asking.
    virtual ReadyQuads GetReadyQuads() { return {}; }
    /// For those whose quads change all the time, or with the camera: asked for each camera that may see it. Quads go
    /// to `AddQuads`, or straight to the batcher.
    virtual void Draw(Batcher& batcher, const Camera& camera);
    /// Whether it is a part of what bends. Smoke in the air isn't.
    virtual bool FollowsPoses() const { return true; }

    /// Something about its looks or its size has changed.
    void ForgetBounds() {
        _boundsVersion = 0;
        _hasNewLooks = true;
        NoteChange();
    }
    /// True, once, after `ForgetBounds` and when any material, sprite or texture has changed.
    bool TakeNewLooks() { return std::exchange(_hasNewLooks, false); }
    /// The colour that the material and the property block lay over everything.
    Color GetTint() const;
    /// What the property block or the material brings along, or none.
    Texture* GetMainTexture() const;
    /// Draws quads, four vertices each, with the passes of the material.
    void AddQuads(Batcher& batcher, Texture* texture, std::span<const QuadVertex> vertices) const;

private:
    /// The passes of its material, or those of a plain sprite.
    const std::vector<Shader::Pass>& GetPasses() const;

    std::vector<Ref<Material>> _materials;
    Ref<Material> _ownMaterial;
    MaterialPropertyBlock _block;

    Bounds _bounds;
    uint32_t _boundsVersion = 0;  // of the transform they belong to; 0 for none
    uint32_t _assetChanges = 0;   // that its looks have followed
    bool _hasNewLooks = true;
    bool _isVisible = false;
    // Kept by the draw order.
    bool _isEntryOld = true;
    size_t _entry = 0;
};

}  // namespace Engine
