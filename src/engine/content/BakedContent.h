#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/AudioStream.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector.h"

namespace Engine {

/// A picture on an atlas page. All its measures are pixels counted from the top left; a unit of the world is
/// `pixelsPerUnit` of them.
struct BakedPicture {
    struct Border {
        float left = 0, top = 0, right = 0, bottom = 0;
    };
    std::string name;  // the bare name of its file
    size_t page = 0;   // in BakedContent::Pages
    RectInt rectangle;
    Vector2 pivot;  // from the rectangle's corner; may lie outside the rectangle, which holds only what is visible
    Border border;  // the parts that a sliced picture never stretches
    float pixelsPerUnit = 100;
};

/// A texture full of pictures. A page belongs to one folder of pictures, so a room needs only a few.
struct BakedPage {
    std::string name;
    int32_t width = 0, height = 0;
};

/// In quarters of the rows and columns: smaller screens need fewer.
enum class PageSize { Half = 2, ThreeQuarters, Full };

struct BakedSound {
    std::string name;
    int32_t sampleRate = 0, channels = 0;
    float variation = 0;    // by up to so many octaves it is higher or lower each time
    size_t frames = 0;      // samples of each channel
    bool loops = false;     // its end runs into its start without a seam
    bool isPacked = false;  // as Ogg Vorbis, which music is
};

/// The town's pictures and sounds as the build prepared them for fast loading. Opening reads only the list of
/// what there is. Pages and samples are loaded on request, from any thread.
class BakedContent {
public:
    /// The folder that the build fills, beside the running program.
    static std::filesystem::path DefaultFolder();

    /// Reads the list. Logs and gives nothing when the folder holds none that can be read.
    static std::optional<BakedContent> Open(const std::filesystem::path& folder = DefaultFolder());
    /// The town's own, opened once for all.
    static const std::optional<BakedContent>& GetTown();
    /// Opens that on another thread: the list is long.
    static void OpenTownAhead();

    // Sorted by name, except for the pages, which pictures name by index.
    const std::vector<BakedPicture>& Pictures() const { return _pictures; }
    const std::vector<BakedPage>& Pages() const { return _pages; }
    const std::vector<BakedSound>& Sounds() const { return _sounds; }

    /// By bare name; null when there is none.
    const BakedPicture* FindPicture(std::string_view name) const;
    const BakedSound* FindSound(std::string_view name) const;

    /// The page's pixels, ready for the graphics chip: rows from the bottom, each pixel red, green, blue and opacity in one
    /// byte each. Colours are multiplied by their opacity. Where the file is damaged, which is logged, they are clear.
    std::vector<uint8_t> LoadPage(const BakedPage& page, PageSize size = PageSize::Full) const;

    /// The sound's samples, left and right in turn when it has two channels. Empty, and logged, when it is damaged.
    std::vector<int16_t> LoadSound(const BakedSound& sound) const;
    /// Reads a packed sound while it plays. None, and logged, when it is damaged.
    std::unique_ptr<AudioStream> OpenSound(const BakedSound& sound) const;

private:
    std::filesystem::path _folder;
    std::vector<BakedPicture> _pictures;
    std::vector<BakedPage> _pages;
    std::vector<BakedSound> _sounds;
};

}  // namespace Engine
