#pragma once

#include <string>

namespace Engine {

/// What colours the pixels of quads. The source is the body of `vec4 Shade(vec4 texel, vec4 color)`, where both are
/// multiplied by their opacity already; it is compiled at the first use in each context.
class ShaderProgram {
public:
    ShaderProgram(std::string name, std::string source) : _name(std::move(name)), _source(std::move(source)) {}
    ShaderProgram(const ShaderProgram&) = delete;
    ~ShaderProgram();

    /// A source that does not compile is logged once and draws like the plain shader from then on. With several
    /// textures each vertex says which of them it shows.
    void Use(const float view[16], bool hasSeveralTextures = false);
    const std::string& GetName() const { return _name; }

    /// Texture times colour.
    static ShaderProgram& Plain();

private:
    struct Variant {
        unsigned program = 0;
        int view = -1;
        int generation = 0;
    };
    unsigned Build(const std::string& source, bool hasSeveralTextures);

    std::string _name, _source;
    Variant _variants[2];  // for one texture, for several
};

}  // namespace Engine
