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

    /// A source that does not compile is logged once and draws like the plain shader from then on.
    void Use(const float view[16]);
    const std::string& GetName() const { return _name; }

    /// Texture times colour.
    static ShaderProgram& Plain();

private:
    unsigned Build(const std::string& source);

    std::string _name, _source;
    unsigned _program = 0;
    int _view = -1;
    int _generation = 0;
};

}  // namespace Engine
