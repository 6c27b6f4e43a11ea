#include "engine/graphics/gpu/ShaderProgram.h"

#include <GLES3/gl3.h>

#include "engine/core/Log.h"
#include "engine/graphics/gpu/Gpu.h"

namespace Engine {
namespace {

constexpr char kVertexSource[] = R"(#version 300 es
uniform mat4 view;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 textureAt;
layout(location = 2) in vec4 vertexColor;
out highp vec2 at;
out lowp vec4 tint;
void main() {
    at = textureAt;
    tint = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a);
    gl_Position = view * vec4(position, 1.0);
}
)";

constexpr char kFragmentStart[] = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
in highp vec2 at;
in lowp vec4 tint;
out lowp vec4 result;
vec4 Shade(vec4 texel, vec4 color) {
#line 1
)";
constexpr char kFragmentEnd[] = R"(
}
void main() { result = Shade(texture(picture, at), tint); }
)";

constexpr char kPlainSource[] = "return texel * color;";

unsigned Compile(unsigned kind, const std::string& source, std::string& complaint) {
    const unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int isFine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    if (!isFine) {
        char buffer[1024] = "";
        glGetShaderInfoLog(shader, sizeof buffer, nullptr, buffer);
        complaint += buffer;
    }
    return shader;
}

}  // namespace

ShaderProgram& ShaderProgram::Plain() {
    static ShaderProgram plain("Plain", kPlainSource);
    return plain;
}

ShaderProgram::~ShaderProgram() {
    if (_program && _generation == Gpu::Generation()) glDeleteProgram(_program);
}

unsigned ShaderProgram::Build(const std::string& source) {
    std::string complaint;
    const unsigned vertex = Compile(GL_VERTEX_SHADER, kVertexSource, complaint);
    const unsigned fragment = Compile(GL_FRAGMENT_SHADER, kFragmentStart + source + kFragmentEnd, complaint);
    const unsigned program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    int isFine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isFine);
    if (isFine) return program;
    glDeleteProgram(program);
    Log::Error("The shader \"" + _name + "\" does not compile and is replaced by a plain one: " + complaint);
    return 0;
}

void ShaderProgram::Use(const float view[16]) {
    if (_generation != Gpu::Generation()) {
        _generation = Gpu::Generation();
        _program = Build(_source);
        if (!_program) {
            _source = kPlainSource;
            _program = Build(_source);
        }
        _view = glGetUniformLocation(_program, "view");
    }
    glUseProgram(_program);
    glUniformMatrix4fv(_view, 1, GL_FALSE, view);
}

}  // namespace Engine
