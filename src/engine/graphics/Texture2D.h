#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/graphics/Pixels.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Rect.h"

namespace Engine {

class RenderTarget;

/// A picture whose pixels can be read and painted. Row 0 is at the bottom. What is painted shows once it is applied.
class Texture2D final : public Texture {
public:
    /// Transparent at first. None (logged) for a size of 0 or one that no graphics chip takes.
    static Texture2D* Create(Vector2Int size, TextureFormat format = TextureFormat::Rgba8, int mipCount = 1);
    static Texture2D* FromPixels(const Pixels& pixels);
    /// Whether loaded colours are as they look, or multiplied by their opacity already, as the graphics chip wants them.
    enum class Colors { Plain, Multiplied };
    /// Its pixels are loaded when they are needed: at the first drawing, after a lost context, or to be read.
    static Texture2D* Create(Vector2Int size, std::function<std::vector<uint8_t>()> load,
                             Colors colors = Colors::Plain);
    /// For large pictures on small screens: at half their size they take a quarter of the graphics chip's memory.
    struct ChipLoader {
        /// The multiplied pixels, with 2, 3 or 4 quarters of the rows and columns.
        std::function<std::vector<uint8_t>(int quarters)> load;
        /// Begins with that on another thread.
        std::function<void(int quarters)> begin;
    };
    /// Such pictures are drawn from these pixels, until they are painted on.
    void SetChipLoader(ChipLoader loader) { _chipLoader = std::move(loader); }

    /// From the full size down to a single pixel, each level half as large as the one before.
    static int CountLevels(Vector2Int size);

    /// Takes over the size and the pixels of a PNG or JPEG file. False, and nothing changes, where it holds none.
    bool Decode(std::span<const uint8_t> file);

    TextureFormat GetFormat() const { return _format; }
    int GetMipCount() const { return _mipCount; }

    // Pixels -----------------------------------------------------------------------------------------------------

    /// Whether the program may read and paint them.
    bool IsReadable() const { return _isReadable; }
    /// Outside, the nearest pixel of the edge.
    Color GetPixel(int x, int y) const;
    /// Outside, nothing happens.
    void SetPixel(int x, int y, Color color);
    /// All of them, row by row.
    std::vector<Color> GetPixels() const;
    void SetPixels(std::span<const Color> colors);
    void Fill(Color color);
    /// Shows what was painted since the last time.
    void Apply();
    /// The same, with the smaller levels made anew from the largest one.
    void ApplyWithMipmaps();
    /// Gives the memory of the pixels back. They stay visible, but can't be read any more, except for those that can be
    /// loaded again.
    void ReleasePixels();
    /// Takes pixels that can be loaded again off the graphics chip too, until they are next drawn. False for others, and for
    /// what was painted on.
    bool Rest();
    /// Whether it was drawn in this frame or the last one.
    bool IsShown() const;

    /// The pixels of a part of it. Those that can be loaded again don't stay in memory for that.
    std::vector<uint8_t> CutOut(RectInt area) const;
    /// All levels in their stored format, the largest one first. Empty where the pixels can't be read.
    std::span<const uint8_t> GetRawData() const;
    /// Missing bytes stay as they were, those beyond the last level are ignored.
    void SetRawData(std::span<const uint8_t> data);

    // Copies. Values are taken as they are -------------------------------------------------------------------------

    /// A readable copy of another size, each pixel that of the nearest place.
    Texture2D* Resized(Vector2Int size) const;
    /// Takes a part of what was drawn into a target, with its corner at (x, y), into the readable pixels.
    void Read(RenderTarget& target, RectInt area, int x = 0, int y = 0);
    /// Takes all of a target of the same size over, on the graphics chip alone; the pixels can't be read any more.
    void TakeOver(RenderTarget& target);

    GpuTexture* Prepare() override;
    /// It is about to be drawn: what must be loaded for that is loaded on another thread meanwhile.
    void Expect();
    bool IsOnChip() const { return _gpu.Exists(); }
    /// The frame in which it was drawn last.
    int64_t GetLastShown() const { return _lastShown; }

private:
    /// Loaded pixels as they look.
    void MakePlain(std::span<uint8_t> pixels) const;
    /// Makes sure that the pixels are in memory.
    bool Load() const;
    size_t ByteCount() const;
    /// Rows of the largest level that have changed.
    void Touch(int firstRow, int lastRow);
    void Upload(GpuTexture& gpu);
    void UploadFromLoader();
    /// The chip has them now, or they can be loaded again.
    void DropPixels();

    TextureFormat _format = TextureFormat::Rgba8;
    int _mipCount = 1;
    bool _isReadable = true;
    std::function<std::vector<uint8_t>()> _load;
    Colors _loadedColors = Colors::Plain;
    ChipLoader _chipLoader;
    int _quarters = 4;        // of its rows and columns are on the chip
    int64_t _lastShown = -2;  // the frame
    bool _isPainted = false;  // loading would bring back another picture
    mutable std::vector<uint8_t> _data;

    struct Rows {
        int first = 0, end = 0;
        bool IsEmpty() const { return first >= end; }
        void Include(Rows other);
    };
    Rows _painted, _applied;  // not applied yet; applied, but not yet on the chip
    GpuTexture _gpu;
};

}  // namespace Engine
