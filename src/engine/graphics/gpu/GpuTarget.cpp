/*
 * Makes textures that can be drawn into and steers where drawing goes. A target wraps a
 * framebuffer around a texture; a scope object sends drawing there and at its end puts back the
 * place and size it found. The current place is one note shared by all scopes, so they must end in
 * the reverse order of their start.
 */
#include "engine/graphics/gpu/GpuTarget.h"

#include <GLES3/gl3.h>

#include "engine/core/Log.h"
#include "engine/graphics/gpu/Gpu.h"

namespace Engine {
namespace {

unsigned currentTarget = 0;
Vector2Int currentSize;

// The place is noted even without a context, so that nested scopes still find their way back.
// Viewport and scissor belong to the context, not to the framebuffer, and so are set with each
// change.
void Use(unsigned target, Vector2Int size) {
    currentTarget = target;
    currentSize = size;
    if (!Gpu::IsReady()) return;
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace

bool GpuTarget::Create(Vector2Int size, bool hasDepth, std::string_view name) {
    Release();
    const int limit = Gpu::LargestTexture();
    if (size.x <= 0 || size.y <= 0 || size.x > limit || size.y > limit) {
        Log::Error("No render target \"" + std::string(name) + "\" of " + std::to_string(size.x) + " x " +
                   std::to_string(size.y) + " pixels can be made; the limit is " + std::to_string(limit));
        return false;
    }
    _texture.Create(size, TextureFormat::Rgba8);
    glGenFramebuffers(1, &_id);
    // The attachments below go to whichever framebuffer is bound, so the new one has to be in use
    // first.
    DrawingInto scope(_id, size);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture.GetId(), 0);
    if (hasDepth) {
        glGenRenderbuffers(1, &_depth);
        glBindRenderbuffer(GL_RENDERBUFFER, _depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT16, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depth);
    }
    // Fresh storage has undefined pixels, so it is cleared unless saved ones were put in.
    if (!_texture.Restore()) DrawingInto::Clear(Color::clear);
    return true;
}

void GpuTarget::Release() {
    // Asked before the texture is released, which would make the answer false. In a newer context
    // the old numbers may belong to something else, so they are only forgotten.
    if (_texture.Exists()) {
        glDeleteFramebuffers(1, &_id);
        if (_depth) glDeleteRenderbuffers(1, &_depth);
    }
    _texture.Release();
    _id = _depth = 0;
}

DrawingInto::DrawingInto(unsigned target, Vector2Int size)
    : _before(currentTarget), _sizeBefore(currentSize), _generation(Gpu::Generation()) {
    Use(target, size);
}

DrawingInto::~DrawingInto() {
    if (_generation == Gpu::Generation()) Use(_before, _sizeBefore);
}

void DrawingInto::SetArea(Rect area) {
    // Both edges are rounded, not the width, so neighbours meet without a gap: x 0.4 and width
    // 10.2 give 0 to 11, and an area starting at 10.6 begins at 11.
    const int left = static_cast<int>(std::lround(area.x)), bottom = static_cast<int>(std::lround(area.y));
    const int width = static_cast<int>(std::lround(area.x + area.width)) - left;
    const int height = static_cast<int>(std::lround(area.y + area.height)) - bottom;
    glViewport(left, bottom, std::max(width, 0), std::max(height, 0));
    glScissor(left, bottom, std::max(width, 0), std::max(height, 0));
    glEnable(GL_SCISSOR_TEST);
}

void DrawingInto::Clear(Color color) {
    const Color c = color.Clamped();
    glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void DrawingInto::Read(RectInt area, Color32* pixels) {
    glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

}  // namespace Engine
