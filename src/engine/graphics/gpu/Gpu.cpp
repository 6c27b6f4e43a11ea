#include "engine/graphics/gpu/Gpu.h"

#include <GLES3/gl3.h>

namespace Engine::Gpu {
namespace {

int created = 0;
int current = 0;
int largestTexture = 0;

}  // namespace

int Generation() { return current; }

int LargestTexture() { return largestTexture; }

void ContextCreated() {
    current = ++created;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestTexture);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

void ContextLost() { current = 0; }

}  // namespace Engine::Gpu
