#include "engine/graphics/gpu/Gpu.h"

#include <GLES3/gl3.h>

#include <utility>

namespace Engine::Gpu {
namespace {

int created = 0;
int current = 0;
int largestTexture = 0;
bool isSoftware = false;
GLsync lastFrame = nullptr;

}  // namespace

int Generation() { return current; }

int LargestTexture() { return largestTexture; }
bool IsSoftware() { return isSoftware; }

void ContextCreated() {
    current = ++created;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestTexture);
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view renderer = name ? name : "";
    isSoftware = false;
    for (std::string_view software : {"llvmpipe", "softpipe", "SwiftShader"})
        isSoftware |= renderer.find(software) != std::string_view::npos;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

void ContextLost() {
    current = 0;
    lastFrame = nullptr;  // it went with the context
}

void EndUnseenFrame() {
    const GLsync frame = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    glFlush();
    if (const GLsync before = std::exchange(lastFrame, frame)) {
        glClientWaitSync(before, 0, 10'000'000'000);
        glDeleteSync(before);
    }
}

}  // namespace Engine::Gpu
