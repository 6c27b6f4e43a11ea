/*
 * Builds the programs that colour quads and puts them to use. The given source is the middle of a
 * fragment shader whose start and end are fixed here, and the vertex shader is the same for all.
 * Each object has two variants, for one texture and for several, and each is built when it is
 * first used in a context. A source that fails is replaced by the plain one for good.
 */
#include "engine/graphics/gpu/ShaderProgram.h"

#include <GLES3/gl3.h>

#include "engine/core/Log.h"
#include "engine/graphics/gpu/Gpu.h"

namespace Engine {
namespace {

// GLSL wants the version ahead of everything else, so this is joined on first and the define
// follows it.
constexpr char kVersion[] = "#version 300 es\n";
constexpr char kSeveral[] = "#define SEVERAL_TEXTURES\n";

// The attribute locations are fixed, so vertex data has to be laid out to match. The colour is
// multiplied by its opacity here: (1, 0, 0, 0.5) becomes (0.5, 0, 0, 0.5).
constexpr char kVertexSource[] = R"(
uniform mat4 view;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 textureAt;
layout(location = 2) in vec4 vertexColor;
out highp vec2 at;
out lowp vec4 tint;
#ifdef SEVERAL_TEXTURES
layout(location = 3) in uint vertexSlot;
flat out mediump uint slot;
#endif
void main() {
#ifdef SEVERAL_TEXTURES
    slot = vertexSlot;
#endif
    at = textureAt;
    tint = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a);
    gl_Position = view * vec4(position, 1.0);
}
)";

constexpr char kFragmentStart[] = R"(
precision mediump float;
in highp vec2 at;
in lowp vec4 tint;
out lowp vec4 result;
#ifdef SEVERAL_TEXTURES
uniform sampler2D pictures[4];
flat in mediump uint slot;
vec4 Texel() {
    if (slot == 0u) return texture(pictures[0], at);
    if (slot == 1u) return texture(pictures[1], at);
    if (slot == 2u) return texture(pictures[2], at);
    return texture(pictures[3], at);
}
#else
uniform sampler2D picture;
vec4 Texel() { return texture(picture, at); }
#endif
vec4 Shade(vec4 texel, vec4 color) {
#line 1
)";
// The line break in front keeps a comment on the last line of the source from swallowing the
// brace.
constexpr char kFragmentEnd[] = R"(
}
void main() { result = Shade(Texel(), tint); }
)";

constexpr char kPlainSource[] = "return texel * color;";

unsigned Compile(unsigned kind, const std::string& source, std::string& complaint) {
    const unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int isFine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    // A failed shader is still returned: linking fails with it, so `Build` has to check only the
    // link. The complaints of both shaders are gathered in one text.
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
    for (const Variant& variant : _variants)
        if (variant.program && variant.generation == Gpu::Generation()) glDeleteProgram(variant.program);
}

unsigned ShaderProgram::Build(const std::string& source, bool hasSeveralTextures) {
    std::string complaint;
    const std::string start = std::string(kVersion) + (hasSeveralTextures ? kSeveral : "");
    const unsigned vertex = Compile(GL_VERTEX_SHADER, start + kVertexSource, complaint);
    const unsigned fragment = Compile(GL_FRAGMENT_SHADER, start + kFragmentStart + source + kFragmentEnd, complaint);
    const unsigned program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    // Attached shaders are only marked here and go together with the program.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    int isFine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isFine);
    if (isFine) return program;
    glDeleteProgram(program);
    Log::Error("The shader \"" + _name + "\" does not compile and is replaced by a plain one: " + complaint);
    return 0;
}

void ShaderProgram::Use(const float view[16], bool hasSeveralTextures) {
    Variant& variant = _variants[hasSeveralTextures];
    const bool isNew = variant.generation != Gpu::Generation();
    if (isNew) {
        variant.generation = Gpu::Generation();
        variant.program = Build(_source, hasSeveralTextures);
        if (!variant.program) {
            // The source itself is overwritten, so the other variant and later contexts build the
            // plain shader too, without a second message.
            _source = kPlainSource;
            variant.program = Build(_source, hasSeveralTextures);
        }
        variant.view = glGetUniformLocation(variant.program, "view");
    }
    // Uniforms are set on the program in use, so this has to come first.
    glUseProgram(variant.program);
    glUniformMatrix4fv(variant.view, 1, GL_FALSE, view);
    // A program keeps its sampler units, so they are set once after building. The single `picture`
    // stays at unit 0, where uniforms start; for several textures the caller binds units 0 to 3.
    if (!isNew || !hasSeveralTextures) return;
    const int units[] = {0, 1, 2, 3};
    glUniform1iv(glGetUniformLocation(variant.program, "pictures"), 4, units);
}

}  // namespace Engine
