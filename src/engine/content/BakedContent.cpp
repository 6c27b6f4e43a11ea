#include "engine/content/BakedContent.h"

#include <SDL_filesystem.h>
#include <SDL_rwops.h>
#include <locale.h>
#include <lz4.h>
#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"

namespace Engine {
namespace {

struct File {
    std::unique_ptr<void, decltype(&SDL_free)> data{nullptr, SDL_free};
    size_t size = 0;
};

/// SDL also reads the files that a tablet keeps inside the installed package.
File ReadFile(const std::filesystem::path& path) {
    File file;
    file.data.reset(SDL_LoadFile(path.string().c_str(), &file.size));
    if (!file.data) Log::Error(path.string() + " can't be read: " + SDL_GetError());
    return file;
}

template <typename Item>
const Item* Find(const std::vector<Item>& sorted, std::string_view name) {
    const auto found = std::ranges::lower_bound(sorted, name, {}, &Item::name);
    return found != sorted.end() && found->name == name ? &*found : nullptr;
}

}  // namespace

std::filesystem::path BakedContent::DefaultFolder() {
    const std::unique_ptr<char, decltype(&SDL_free)> program(SDL_GetBasePath(), SDL_free);
    return std::filesystem::path(program ? program.get() : "") / "baked";
}

std::optional<BakedContent> BakedContent::Open(const std::filesystem::path& folder) {
    const File list = ReadFile(folder / "content.json");
    if (!list.data) return {};
    BakedContent content;
    content._folder = folder;
    try {
        const char* text = static_cast<const char*>(list.data.get());
        const auto index = nlohmann::json::parse(text, text + list.size);
        for (const auto& page : index.at("pages")) {
            content._pages.push_back({page.at("name"), page.at("width"), page.at("height")});
        }
        const float pixelsPerUnit = index.at("pixelsPerUnit");
        for (const auto& item : index.at("pictures")) {
            const auto& rectangle = item.at("rectangle");
            const auto& pivot = item.at("pivot");
            const auto& border = item.at("border");
            content._pictures.push_back({item.at("name"),
                                         item.at("page"),
                                         {rectangle.at(0), rectangle.at(1), rectangle.at(2), rectangle.at(3)},
                                         {pivot.at(0), pivot.at(1)},
                                         {border.at(0), border.at(1), border.at(2), border.at(3)},
                                         pixelsPerUnit});
        }
        for (const auto& sound : index.at("sounds")) {
            content._sounds.push_back({sound.at("name"), sound.at("sampleRate"), sound.at("channels"),
                                       sound.at("variation"), sound.at("frames"), sound.at("loops"),
                                       sound.at("packed")});
        }
    } catch (const nlohmann::json::exception& error) {
        Log::Exception((folder / "content.json").string() + " is damaged", error);
        return {};
    }
    std::ranges::sort(content._pictures, {}, &BakedPicture::name);
    std::ranges::sort(content._sounds, {}, &BakedSound::name);
    return content;
}

const std::optional<BakedContent>& BakedContent::GetTown() {
    static const auto& town = *new std::optional<BakedContent>(Open());
    return town;
}

void BakedContent::OpenTownAhead() {
    static const std::future<void> opening = std::async(std::launch::async, [] {
        // While SDL asks for the keyboard, numbers have the user's decimal comma everywhere else.
        uselocale(newlocale(LC_ALL_MASK, "C", nullptr));
        GetTown();
    });
}

const BakedPicture* BakedContent::FindPicture(std::string_view name) const { return Find(_pictures, name); }
const BakedSound* BakedContent::FindSound(std::string_view name) const { return Find(_sounds, name); }

namespace {

/// Two pixels mixed: so many quarters of the second one, two channels at a time.
uint32_t Mix(uint32_t a, uint32_t b, uint32_t quarters) {
    constexpr uint32_t kEven = 0xFF00FF, kRounding = 0x20002;
    const uint32_t rest = 4 - quarters;
    const uint32_t even = (a & kEven) * rest + (b & kEven) * quarters + kRounding;
    const uint32_t odd = (a >> 8 & kEven) * rest + (b >> 8 & kEven) * quarters + kRounding;
    return (even >> 2 & kEven) | (odd >> 2 & kEven) << 8;
}

/// Three rows and columns from each four. Pictures start at multiples of four on a page, so none mixes with its neighbour.
std::vector<uint8_t> TakeThreeQuarters(const std::vector<uint8_t>& pixels, size_t width) {
    std::vector<uint8_t> fewer(pixels.size() / 16 * 9);
    std::vector<uint32_t> row(width);
    const auto* from = reinterpret_cast<const uint32_t*>(pixels.data());
    const auto* end = from + pixels.size() / 4;
    auto* to = reinterpret_cast<uint32_t*>(fewer.data());
    for (; from < end; from += width)  // the fourth of each four rows has gone into the third
        for (uint32_t down = 1; down <= 3; ++down, from += width) {
            for (size_t x = 0; x < width; ++x) row[x] = Mix(from[x], from[x + width], down);
            for (size_t x = 0; x < width; x += 4)
                for (uint32_t right = 1; right <= 3; ++right) *to++ = Mix(row[x + right - 1], row[x + right], right);
        }
    return fewer;
}

}  // namespace

std::vector<uint8_t> BakedContent::LoadPage(const BakedPage& page, PageSize pageSize) const {
    const bool isHalf = pageSize == PageSize::Half;
    const std::filesystem::path path = _folder / (isHalf ? "halves" : "pages") / page.name;
    const File file = ReadFile(path);
    std::vector<uint8_t> pixels(size_t(page.width) * page.height * (isHalf ? 1 : 4));
    const int size = int(pixels.size());
    if (file.data && LZ4_decompress_safe(static_cast<const char*>(file.data.get()),
                                         reinterpret_cast<char*>(pixels.data()), int(file.size), size) != size) {
        Log::Error(path.string() + " is damaged");
        std::fill(pixels.begin(), pixels.end(), 0);
    }
    return pageSize == PageSize::ThreeQuarters ? TakeThreeQuarters(pixels, page.width) : pixels;
}

namespace {

/// Keeps the packed sound in memory, a tenth of its samples.
class PackedSound : public AudioStream {
public:
    PackedSound(File file, stb_vorbis* sound, int channels)
        : _file(std::move(file)), _sound(sound), _channels(channels) {}
    ~PackedSound() override { stb_vorbis_close(_sound); }
    int Read(std::span<int16_t> block) override {
        return stb_vorbis_get_samples_short_interleaved(_sound, _channels, block.data(),
                                                        static_cast<int>(block.size()));
    }
    void Seek(int position) override {
        if (position > 0)
            stb_vorbis_seek(_sound, static_cast<unsigned>(position));
        else
            stb_vorbis_seek_start(_sound);
    }

private:
    File _file;
    stb_vorbis* _sound;
    int _channels;
};

}  // namespace

std::unique_ptr<AudioStream> BakedContent::OpenSound(const BakedSound& sound) const {
    const std::filesystem::path path = _folder / "sounds" / sound.name;
    File file = ReadFile(path);
    if (!file.data) return nullptr;
    stb_vorbis* packed =
        stb_vorbis_open_memory(static_cast<const unsigned char*>(file.data.get()), int(file.size), nullptr, nullptr);
    if (packed) return std::make_unique<PackedSound>(std::move(file), packed, sound.channels);
    Log::Error(path.string() + " is damaged");
    return nullptr;
}

std::vector<int16_t> BakedContent::LoadSound(const BakedSound& sound) const {
    const std::filesystem::path path = _folder / "sounds" / sound.name;
    const File file = ReadFile(path);
    std::vector<int16_t> samples(sound.frames * size_t(sound.channels));
    if (!file.data) return {};
    if (sound.isPacked) {
        stb_vorbis* packed = stb_vorbis_open_memory(static_cast<const unsigned char*>(file.data.get()), int(file.size),
                                                    nullptr, nullptr);
        const int frames = packed ? stb_vorbis_get_samples_short_interleaved(packed, sound.channels, samples.data(),
                                                                             int(samples.size()))
                                  : 0;
        stb_vorbis_close(packed);
        if (size_t(frames) == sound.frames) return samples;
        Log::Error(path.string() + " is damaged");
        return {};
    }
    if (file.size != samples.size() * sizeof(int16_t)) {
        Log::Error(path.string() + " is damaged");
        return {};
    }
    std::memcpy(samples.data(), file.data.get(), file.size);
    return samples;
}

}  // namespace Engine
