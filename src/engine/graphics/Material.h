#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/gpu/Batcher.h"

namespace Engine {

/// How pixels are coloured and how they meet what is there, in one or more passes. Known by name.
class Shader final : public VisualAsset {
public:
    struct Pass {
        ShaderProgram* program = nullptr;  // none: texture times colour
        BlendMode blend = BlendMode::Cover;
    };

    /// "Sprite", "Additive", "Multiply", "Hidden/AtlasShader" (copies colour and opacity unchanged); else none.
    static Shader* Find(std::string_view name);

    const std::vector<Pass>& GetPasses() const { return _passes; }

private:
    std::vector<Pass> _passes;
};

/// Colours by the names of material properties: "_Color", "_Tint" and "_TintColor". All of them multiply what is drawn.
class TintColors {
public:
    /// False, without effect, for any other name.
    bool Set(std::string_view name, Color color);
    /// None where it was never set.
    const Color* Find(std::string_view name) const;
    bool IsEmpty() const { return _isEmpty; }
    /// The product of these colours, each taken from the other ones where it is not set here.
    Color GetProduct(const TintColors& others) const;

private:
    std::array<std::optional<Color>, 3> _colors;
    bool _isEmpty = true;
};

/// What one renderer changes about its material, without touching the material itself. Read it from the renderer,
/// change a colour, write it back; the rest stays.
struct MaterialPropertyBlock {
    TintColors colors;
    Ref<Texture> mainTexture;
};

/// A shader with its colours and its texture, shared by all who look alike.
class Material final : public VisualAsset {
public:
    /// Also without a shader: it draws like a sprite then.
    static Material* Create(Shader* shader);
    Material* Copy() const;

    DESIGNED Ref<Shader> GetShader() const { return _shader; }
    void SetShader(Ref<Shader> shader);

    bool HasColor(std::string_view name) const { return _colors.Find(name); }
    /// White where it has none of that name.
    Color GetColor(std::string_view name) const;
    void SetColor(std::string_view name, Color color);
    const TintColors& GetColors() const { return _colors; }
    /// The colour "_Color", for scenes and assets.
    DESIGNED Color GetTint() const { return GetColor("_Color"); }
    void SetTint(Color color) { SetColor("_Color", color); }

    /// Shown by lines, trails and particles; sprites bring their own.
    DESIGNED Ref<Texture> GetMainTexture() const { return _mainTexture; }
    void SetMainTexture(Ref<Texture> texture);
    /// The main texture goes by "_MainTex".
    bool SetTexture(std::string_view name, Ref<Texture> texture);

    /// The passes of its shader, or those of a sprite.
    const std::vector<Shader::Pass>& GetPasses() const;

private:
    Ref<Shader> _shader;
    Ref<Texture> _mainTexture;
    TintColors _colors;
};

}  // namespace Engine
