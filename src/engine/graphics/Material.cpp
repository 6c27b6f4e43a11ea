#include "engine/graphics/Material.h"

namespace Engine {
namespace {

constexpr std::string_view kColorNames[] = {"_Color", "_Tint", "_TintColor"};

struct KnownShader {
    std::string_view name;
    std::vector<Shader::Pass> passes;
    Ref<Shader> object;
};

std::vector<KnownShader>& GetKnownShaders() {
    static auto& shaders = *new std::vector<KnownShader>{{"Sprite", {{nullptr, BlendMode::Cover}}, {}},
                                                         {"Additive", {{nullptr, BlendMode::Add}}, {}},
                                                         {"Multiply", {{nullptr, BlendMode::Multiply}}, {}},
                                                         {"Hidden/AtlasShader", {{nullptr, BlendMode::Replace}}, {}}};
    return shaders;
}

}  // namespace

Shader* Shader::Find(std::string_view name) {
    for (KnownShader& known : GetKnownShaders()) {
        if (known.name != name) continue;
        if (!known.object) {
            const StoredContentScope stored;
            known.object = Object::Create<Shader>();
            known.object->SetName(std::string(name));
            known.object->_passes = known.passes;
        }
        return known.object.Get();
    }
    return nullptr;
}

bool TintColors::Set(std::string_view name, Color color) {
    const auto found = std::find(std::begin(kColorNames), std::end(kColorNames), name);
    if (found == std::end(kColorNames)) return false;
    _colors[found - std::begin(kColorNames)] = color;
    _isEmpty = false;
    return true;
}

const Color* TintColors::Find(std::string_view name) const {
    const auto found = std::find(std::begin(kColorNames), std::end(kColorNames), name);
    if (found == std::end(kColorNames)) return nullptr;
    const auto& color = _colors[found - std::begin(kColorNames)];
    return color ? &*color : nullptr;
}

Color TintColors::GetProduct(const TintColors& others) const {
    Color product = Color::white;
    for (size_t i = 0; i < _colors.size(); ++i)
        if (const auto& color = _colors[i] ? _colors[i] : others._colors[i]) product = product * *color;
    return product;
}

Material* Material::Create(Shader* shader) {
    Material* material = Object::Create<Material>();
    material->_shader = shader;
    material->SetColor("_Color", Color::white);
    if (shader) material->SetName(shader->GetName());
    return material;
}

Material* Material::Copy() const {
    Material* copy = Object::Create<Material>();
    copy->SetName(GetName());
    copy->_shader = _shader;
    copy->_mainTexture = _mainTexture;
    copy->_colors = _colors;
    return copy;
}

Color Material::GetColor(std::string_view name) const {
    const Color* color = _colors.Find(name);
    return color ? *color : Color::white;
}

void Material::SetShader(Ref<Shader> shader) {
    _shader = shader;
    NoteChange();
}
void Material::SetColor(std::string_view name, Color color) {
    _colors.Set(name, color);
    NoteChange();
}
void Material::SetMainTexture(Ref<Texture> texture) {
    _mainTexture = texture;
    NoteChange();
}
bool Material::SetTexture(std::string_view name, Ref<Texture> texture) {
    if (name != "_MainTex") return false;
    SetMainTexture(texture);
    return true;
}

const std::vector<Shader::Pass>& Material::GetPasses() const {
    static const std::vector<Shader::Pass> plain(1);
    const Shader* shader = _shader.Get();
    return shader ? shader->GetPasses() : plain;
}

}  // namespace Engine
