#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/math/Vector.h"

namespace Engine {

/// How pixels are stored. The numbers are written into files.
enum class TextureFormat : uint8_t {
    Rgba8 = 1,   // red, green, blue and opacity, one byte each
    Alpha8 = 2,  // opacity alone; drawn white
};
constexpr int BytesPerPixel(TextureFormat format) { return format == TextureFormat::Rgba8 ? 4 : 1; }

/// What lies between two pixels. The numbers are stored.
enum class TextureFilter : uint8_t { Point = 0, Smooth = 1, SmoothMipmaps = 2 };
/// What lies beyond the edge. The numbers are stored.
enum class TextureWrap : uint8_t { Repeat = 0, Clamp = 1, Mirror = 2 };

struct TextureSampling {
    TextureFilter filter = TextureFilter::Smooth;
    TextureWrap wrapU = TextureWrap::Clamp, wrapV = TextureWrap::Clamp;
    uint8_t anisotropicLevel = 1;
    bool operator==(const TextureSampling&) const = default;
};

/// Pixels on the graphics chip. Colours are stored multiplied by their opacity, so that edges blend without a fringe.
class GpuTexture {
public:
    GpuTexture() = default;
    GpuTexture(const GpuTexture&) = delete;
    ~GpuTexture();

    /// False before the first `Create`, and again when the context it was made in is gone.
    bool Exists() const;
    void Create(Vector2Int size, TextureFormat format, int mipCount = 1);
    /// Replaces an area of one mip level. Rows run from the bottom.
    void Upload(int mipLevel, RectInt area, const void* pixels);
    /// Makes the smaller levels anew from the largest one.
    void MakeMipmaps();
    void SetSampling(const TextureSampling& sampling);
    void Bind() const;
    void Release();
    /// Takes over what the current drawing target shows.
    void CopyFromTarget();

    /// Marks pixels that exist nowhere else. They are fetched before the app sleeps, when the chip may lose them.
    void SetOnlyCopy(bool isOnlyCopy);
    static void SaveOnlyCopies();
    /// Makes the texture anew from what was saved. False where nothing was.
    bool Restore();
    /// The chip has kept the pixels after all.
    void ForgetSaved() {
        if (!_saved.empty()) std::vector<uint8_t>().swap(_saved);
    }

    Vector2Int GetSize() const { return _size; }
    TextureFormat GetFormat() const { return _format; }
    unsigned GetId() const { return _id; }

private:
    unsigned _id = 0;
    int _generation = 0;
    Vector2Int _size;
    TextureFormat _format = TextureFormat::Rgba8;
    int _mipCount = 1;
    TextureSampling _sampling;
    bool _isSampled = false;  // the context knows _sampling
    bool _isOnlyCopy = false;
    std::vector<uint8_t> _saved;
};

}  // namespace Engine
