/*
 * Keeps textures on the graphics chip, counts their memory and carries chosen ones over the loss
 * of a context. Each texture remembers the generation of the context it was made in, and its
 * number counts only while that generation is current. Pixels marked as the only copy are read
 * back into main memory by one static call and uploaded again by a later restore. The list of
 * marked textures and the byte count are shared by all textures.
 */
#include "engine/graphics/gpu/GpuTexture.h"

#include <GLES3/gl3.h>

#include "engine/graphics/gpu/Gpu.h"

namespace Engine {
namespace {

GLint ToGl(TextureWrap wrap) {
    switch (wrap) {
        case TextureWrap::Repeat:
            return GL_REPEAT;
        case TextureWrap::Mirror:
            return GL_MIRRORED_REPEAT;
        default:
            return GL_CLAMP_TO_EDGE;
    }
}

GLenum ToGl(TextureFormat format) { return format == TextureFormat::Rgba8 ? GL_RGBA : GL_RED; }

/// Textures whose pixels exist only on the chip.
std::vector<GpuTexture*> onlyCopies;

size_t memoryInUse = 0;
int generationOfMemory = 0;

// Each level halves the sides, but none falls below 1: 4 x 2 pixels in Rgba8 with 3 levels are 8 +
// 2 + 1 = 11 pixels, or 44 bytes.
size_t CountBytes(Vector2Int size, TextureFormat format, int mipCount) {
    size_t pixels = 0;
    for (int level = 0; level < mipCount; ++level)
        pixels += static_cast<size_t>(std::max(size.x >> level, 1)) * std::max(size.y >> level, 1);
    return pixels * BytesPerPixel(format);
}

}  // namespace

// The count is reset only by the next `Create`, so until then a number from an older context is
// answered with 0.
size_t Gpu::GetTextureMemory() { return generationOfMemory == Generation() ? memoryInUse : 0; }

GpuTexture::~GpuTexture() {
    // Takes the pointer out of the shared list, which would otherwise lead `SaveOnlyCopies` to a
    // dead object.
    SetOnlyCopy(false);
    Release();
}

bool GpuTexture::Exists() const { return _id && _generation == Gpu::Generation(); }

void GpuTexture::Create(Vector2Int size, TextureFormat format, int mipCount) {
    // Comes before the fields change, because the bytes given back are worked out from the old
    // size, format and level count.
    Release();
    _size = size;
    _format = format;
    _mipCount = mipCount;
    _generation = Gpu::Generation();
    // With a context everything that was in it is gone.
    if (std::exchange(generationOfMemory, _generation) != _generation) memoryInUse = 0;
    memoryInUse += CountBytes(size, format, mipCount);
    glGenTextures(1, &_id);
    Bind();
    glTexStorage2D(GL_TEXTURE_2D, mipCount, format == TextureFormat::Rgba8 ? GL_RGBA8 : GL_R8, size.x, size.y);
    // The single byte sits in red and is read for all four channels: a value of 0.5 arrives as
    // (0.5, 0.5, 0.5, 0.5), which is half opaque white multiplied by its opacity.
    if (format == TextureFormat::Alpha8)
        for (GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
    // A new texture object starts with GL's own settings, so the early return in `SetSampling`
    // must not be taken here.
    _isSampled = false;
    SetSampling(_sampling);
}

void GpuTexture::Upload(int mipLevel, RectInt area, const void* pixels) {
    Bind();
    glTexSubImage2D(GL_TEXTURE_2D, mipLevel, area.x, area.y, area.width, area.height, ToGl(_format), GL_UNSIGNED_BYTE,
                    pixels);
}

void GpuTexture::MakeMipmaps() {
    if (_mipCount == 1) return;
    Bind();
    glGenerateMipmap(GL_TEXTURE_2D);
}

void GpuTexture::SetSampling(const TextureSampling& sampling) {
    if (_isSampled && _sampling == sampling) return;
    _sampling = sampling;
    // Without a texture the wish is only kept; `Create` applies it later.
    if (!Exists()) return;
    _isSampled = true;
    Bind();
    const bool smooth = sampling.filter != TextureFilter::Point;
    const bool mipmaps = _mipCount > 1;
    // Filters that use mipmaps are chosen only where there are smaller levels: SmoothMipmaps with
    // one level becomes plain GL_LINEAR.
    const GLint smaller = !smooth   ? (mipmaps ? GL_NEAREST_MIPMAP_NEAREST : GL_NEAREST)
                          : mipmaps ? (sampling.filter == TextureFilter::SmoothMipmaps ? GL_LINEAR_MIPMAP_LINEAR
                                                                                       : GL_LINEAR_MIPMAP_NEAREST)
                                    : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, ToGl(sampling.wrapU));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, ToGl(sampling.wrapV));
}

void GpuTexture::Bind() const { glBindTexture(GL_TEXTURE_2D, _id); }

void GpuTexture::CopyFromTarget() {
    Bind();
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, _size.x, _size.y);
    MakeMipmaps();
}

void GpuTexture::SetOnlyCopy(bool isOnlyCopy) {
    if (std::exchange(_isOnlyCopy, isOnlyCopy) == isOnlyCopy) return;
    if (isOnlyCopy)
        onlyCopies.push_back(this);
    else
        std::erase(onlyCopies, this);
    // Swapping with an empty vector gives the memory back, which `clear` would not do.
    std::vector<uint8_t>().swap(_saved);
}

void GpuTexture::SaveOnlyCopies() {
    if (!Gpu::IsReady()) return;
    unsigned reader;
    int before;
    // Pixels can be read only through a framebuffer, so one is borrowed. The binding from before
    // is put back at the end, because `DrawingInto` does not learn of this change.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &reader);
    glBindFramebuffer(GL_FRAMEBUFFER, reader);
    for (GpuTexture* texture : onlyCopies) {
        if (!texture->Exists() || texture->_format != TextureFormat::Rgba8) continue;
        const Vector2Int size = texture->_size;
        texture->_saved.resize(static_cast<size_t>(size.x) * size.y * 4);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->_id, 0);
        glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, texture->_saved.data());
    }
    glBindFramebuffer(GL_FRAMEBUFFER, before);
    glDeleteFramebuffers(1, &reader);
}

bool GpuTexture::Restore() {
    if (_saved.empty()) return false;
    // `GpuTarget::Create` has already made the storage when it calls this; otherwise it is made
    // here from the remembered fields. Only the largest level was saved, so the smaller ones are
    // computed again.
    if (!Exists()) Create(_size, _format, _mipCount);
    Upload(0, {0, 0, _size.x, _size.y}, _saved.data());
    MakeMipmaps();
    std::vector<uint8_t>().swap(_saved);
    return true;
}

void GpuTexture::Release() {
    if (Exists()) {
        glDeleteTextures(1, &_id);
        memoryInUse -= CountBytes(_size, _format, _mipCount);
    }
    // Size, format and saved pixels stay, since `Restore` needs them.
    _id = 0;
}

}  // namespace Engine
