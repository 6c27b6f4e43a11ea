#include "engine/graphics/Texture2D.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/gpu/Gpu.h"

namespace Engine {
namespace {

/// Gives the memory back too; assigning `{}` would keep it.
void Forget(std::vector<uint8_t>& bytes) { std::vector<uint8_t>().swap(bytes); }

/// Up to this height a screen shows the town's pictures at half their size, or hardly larger.
constexpr int kHeightForHalves = 864;
/// A tablet with less memory than this closes apps that keep whole pictures on the graphics chip.
constexpr int kMegabytesForWholes = 3000;

/// How many quarters of their rows and columns the town's pictures need on this screen.
int ChooseQuarters() {
    const Display* display = Display::Get();
    if (!display) return 4;
    const int height = display->GetSize().y;
    const bool hasLittleMemory = Device::Exists() && Device::Get().GetMemoryMegabytes() < kMegabytesForWholes;
    return height <= kHeightForHalves || hasLittleMemory ? 2 : height <= kHeightForHalves / 2 * 3 ? 3 : 4;
}

Vector2Int LevelSize(Vector2Int size, int level) {
    return {std::max(size.x >> level, 1), std::max(size.y >> level, 1)};
}

/// Multiplies colours by their opacity, rounded.
void Premultiply(const uint8_t* from, uint8_t* to, size_t pixels) {
    for (size_t i = 0; i < pixels; ++i, from += 4, to += 4) {
        const uint32_t a = from[3];
        for (int channel = 0; channel < 3; ++channel) {
            const uint32_t product = from[channel] * a + 128;
            to[channel] = static_cast<uint8_t>((product + (product >> 8)) >> 8);
        }
        to[3] = static_cast<uint8_t>(a);
    }
}

Color32 Unpremultiply(Color32 c) {
    if (c.a == 0 || c.a == 255) return c;
    auto divide = [a = c.a](int value) { return static_cast<uint8_t>(std::min((value * 255 + a / 2) / a, 255)); };
    return {divide(c.r), divide(c.g), divide(c.b), c.a};
}

}  // namespace

int Texture2D::CountLevels(Vector2Int size) {
    int levels = 1;
    while ((std::max(size.x, size.y) >> levels) > 0) ++levels;
    return levels;
}

void Texture2D::Rows::Include(Rows other) {
    if (other.IsEmpty()) return;
    *this = IsEmpty() ? other : Rows{std::min(first, other.first), std::max(end, other.end)};
}

Texture2D* Texture2D::Create(Vector2Int size, TextureFormat format, int mipCount) {
    if (size.x <= 0 || size.y <= 0 || std::max(size.x, size.y) > Pixels::kLargestSide) {
        Log::Error("No picture of " + std::to_string(size.x) + " x " + std::to_string(size.y) + " pixels can be made");
        return nullptr;
    }
    Texture2D* texture = Object::Create<Texture2D>();
    texture->_size = size;
    texture->_format = format;
    texture->_mipCount = std::clamp(mipCount, 1, CountLevels(size));
    texture->_applied = {0, size.y};
    return texture;
}

Texture2D* Texture2D::FromPixels(const Pixels& pixels) {
    Texture2D* texture = Create(pixels.size);
    if (texture) texture->SetRawData({reinterpret_cast<const uint8_t*>(pixels.data.data()), pixels.data.size() * 4});
    if (texture) texture->Apply();
    return texture;
}

Texture2D* Texture2D::Create(Vector2Int size, std::function<std::vector<uint8_t>()> load, Colors colors) {
    Texture2D* texture = Create(size);
    if (!texture) return nullptr;
    texture->_load = std::move(load);
    texture->_loadedColors = colors;
    return texture;
}

bool Texture2D::Decode(std::span<const uint8_t> file) {
    const auto pixels = Pixels::Decode(file);
    if (!pixels) return false;
    _size = pixels->size;
    _format = TextureFormat::Rgba8;
    _mipCount = 1;
    _isReadable = true;
    _load = nullptr;
    _chipLoader = {};
    _data.clear();
    _gpu.SetOnlyCopy(false);
    _gpu.Release();
    SetRawData({reinterpret_cast<const uint8_t*>(pixels->data.data()), pixels->data.size() * 4});
    Apply();
    return true;
}

// Pixels ------------------------------------------------------------------------------------------------------------

size_t Texture2D::ByteCount() const {
    size_t pixels = 0;
    for (int level = 0; level < _mipCount; ++level) {
        const Vector2Int size = LevelSize(_size, level);
        pixels += static_cast<size_t>(size.x) * size.y;
    }
    return pixels * BytesPerPixel(_format);
}

void Texture2D::MakePlain(std::span<uint8_t> pixels) const {
    if (_loadedColors != Colors::Multiplied) return;
    for (size_t i = 0; i + 4 <= pixels.size(); i += 4) {
        const Color32 plain = Unpremultiply({pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]});
        std::memcpy(&pixels[i], &plain, 4);
    }
}

bool Texture2D::Load() const {
    if (!_isReadable) return false;
    if (_data.empty() && _load) {
        _data = _load();
        MakePlain(_data);
    }
    _data.resize(ByteCount());
    return true;
}

void Texture2D::Touch(int firstRow, int lastRow) {
    _painted.Include({firstRow, lastRow + 1});
    _isPainted = true;
}

Color Texture2D::GetPixel(int x, int y) const {
    if (!Load()) return Color::clear;
    const size_t index = static_cast<size_t>(std::clamp(y, 0, _size.y - 1)) * _size.x + std::clamp(x, 0, _size.x - 1);
    if (_format == TextureFormat::Alpha8) return {1, 1, 1, _data[index] / 255.f};
    const uint8_t* p = &_data[index * 4];
    return ToColor(Color32{p[0], p[1], p[2], p[3]});
}

void Texture2D::SetPixel(int x, int y, Color color) {
    if (x < 0 || y < 0 || x >= _size.x || y >= _size.y || !Load()) return;
    const size_t index = static_cast<size_t>(y) * _size.x + x;
    const Color32 pixel = ToColor32(color);
    if (_format == TextureFormat::Alpha8)
        _data[index] = pixel.a;
    else
        std::memcpy(&_data[index * 4], &pixel, 4);
    Touch(y, y);
}

std::vector<Color> Texture2D::GetPixels() const {
    std::vector<Color> colors;
    if (!Load()) return colors;
    colors.reserve(static_cast<size_t>(_size.x) * _size.y);
    for (int y = 0; y < _size.y; ++y)
        for (int x = 0; x < _size.x; ++x) colors.push_back(GetPixel(x, y));
    return colors;
}

void Texture2D::SetPixels(std::span<const Color> colors) {
    const size_t count = std::min(colors.size(), static_cast<size_t>(_size.x) * _size.y);
    for (size_t i = 0; i < count; ++i)
        SetPixel(static_cast<int>(i % _size.x), static_cast<int>(i / _size.x), colors[i]);
}

void Texture2D::Fill(Color color) {
    for (int y = 0; y < _size.y; ++y)
        for (int x = 0; x < _size.x; ++x) SetPixel(x, y, color);
}

void Texture2D::Apply() { _applied.Include(std::exchange(_painted, {})); }

void Texture2D::ApplyWithMipmaps() {
    if (_mipCount > 1 && Load()) {
        const int channels = BytesPerPixel(_format);
        uint8_t* from = _data.data();
        for (int level = 1; level < _mipCount; ++level) {
            const Vector2Int larger = LevelSize(_size, level - 1), size = LevelSize(_size, level);
            uint8_t* to = from + static_cast<size_t>(larger.x) * larger.y * channels;
            for (int y = 0; y < size.y; ++y)
                for (int x = 0; x < size.x; ++x)
                    for (int c = 0; c < channels; ++c) {
                        int sum = 2;
                        for (int corner = 0; corner < 4; ++corner) {
                            const int px = std::min(2 * x + corner % 2, larger.x - 1);
                            const int py = std::min(2 * y + corner / 2, larger.y - 1);
                            sum += from[(static_cast<size_t>(py) * larger.x + px) * channels + c];
                        }
                        to[(static_cast<size_t>(y) * size.x + x) * channels + c] = static_cast<uint8_t>(sum / 4);
                    }
            from = to;
        }
        Touch(0, _size.y - 1);
    }
    Apply();
}

void Texture2D::ReleasePixels() {
    Apply();
    if (_load) {
        Forget(_data);
        return;
    }
    Prepare();
    _isReadable = false;
    // Where nothing is drawn yet, the pixels wait in memory for the chip.
    if (_gpu.Exists()) DropPixels();
}

void Texture2D::DropPixels() {
    Forget(_data);
    _gpu.SetOnlyCopy(!_load);
}

bool Texture2D::Rest() {
    if (!_load || _isPainted) return false;
    Forget(_data);
    _gpu.Release();
    return true;
}

bool Texture2D::IsShown() const {
    const int64_t passed = World::Exists() ? World::Get().clock.frame - _lastShown : -1;
    return passed == 0 || passed == 1;  // fewer: in another world
}

std::vector<uint8_t> Texture2D::CutOut(RectInt area) const {
    const bool isPassing = _data.empty() && _load;
    const std::vector<uint8_t> loaded = isPassing ? _load() : std::vector<uint8_t>();
    const std::span<const uint8_t> all = isPassing ? std::span(loaded) : GetRawData();
    const size_t bytes = BytesPerPixel(_format), stride = area.width * bytes;
    std::vector<uint8_t> part(area.height * stride);
    for (int row = 0; row < area.height; ++row) {
        const size_t start = (static_cast<size_t>(area.y + row) * _size.x + area.x) * bytes;
        if (start + stride <= all.size()) std::memcpy(&part[row * stride], &all[start], stride);
    }
    if (isPassing) MakePlain(part);
    return part;
}

std::span<const uint8_t> Texture2D::GetRawData() const {
    if (!Load()) return {};
    return _data;
}

void Texture2D::SetRawData(std::span<const uint8_t> data) {
    if (!Load()) return;
    std::copy_n(data.begin(), std::min(data.size(), _data.size()), _data.begin());
    Touch(0, _size.y - 1);
}

// Copies ------------------------------------------------------------------------------------------------------------

Texture2D* Texture2D::Resized(Vector2Int size) const {
    Texture2D* copy = Create(size, _format);
    if (!copy || !Load() || !copy->Load()) return copy;
    const int bytes = BytesPerPixel(_format);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            const int fromX = static_cast<int>((x + 0.5f) * _size.x / size.x);
            const int fromY = static_cast<int>((y + 0.5f) * _size.y / size.y);
            std::memcpy(&copy->_data[(static_cast<size_t>(y) * size.x + x) * bytes],
                        &_data[(static_cast<size_t>(fromY) * _size.x + fromX) * bytes], bytes);
        }
    copy->SetName(GetName());
    return copy;
}

void Texture2D::Read(RenderTarget& target, RectInt area, int x, int y) {
    // Only what lies in both pictures.
    const int left = std::max({0, -area.x, -x}), bottom = std::max({0, -area.y, -y});
    const int width = std::min({area.width, target.GetWidth() - area.x, _size.x - x}) - left;
    const int height = std::min({area.height, target.GetHeight() - area.y, _size.y - y}) - bottom;
    if (width <= 0 || height <= 0 || _format != TextureFormat::Rgba8 || !Load()) return;
    const auto scope = target.Use();
    if (!scope) return;
    std::vector<Color32> pixels(static_cast<size_t>(width) * height);
    DrawingInto::Read({area.x + left, area.y + bottom, width, height}, pixels.data());
    for (Color32& pixel : pixels) pixel = Unpremultiply(pixel);
    for (int row = 0; row < height; ++row)
        std::memcpy(&_data[(static_cast<size_t>(y + bottom + row) * _size.x + x + left) * 4],
                    &pixels[static_cast<size_t>(row) * width], static_cast<size_t>(width) * 4);
    Touch(y + bottom, y + bottom + height - 1);
}

void Texture2D::TakeOver(RenderTarget& target) {
    if (!(target.GetSize() == _size) || _format != TextureFormat::Rgba8) {
        Log::Error("A target can't be copied into " + ToText() + ", which has another size or format", this);
        return;
    }
    const auto scope = target.Use();
    if (!scope) return;
    if (!_gpu.Exists()) _gpu.Create(_size, _format, _mipCount);
    _gpu.CopyFromTarget();
    _isReadable = false;
    _load = nullptr;
    _chipLoader = {};
    _painted = _applied = {};
    DropPixels();
}

// Drawing -----------------------------------------------------------------------------------------------------------

void Texture2D::Expect() {
    if (World::Exists()) _lastShown = World::Get().clock.frame;
    if (_chipLoader.begin && !_isPainted && !_gpu.Exists()) _chipLoader.begin(ChooseQuarters());
}

GpuTexture* Texture2D::Prepare() {
    if (!Gpu::IsReady()) return nullptr;
    if (World::Exists()) _lastShown = World::Get().clock.frame;
    const bool comesFromLoader = _chipLoader.load && !_isPainted;
    const int quarters = comesFromLoader ? ChooseQuarters() : 4;
    if (std::exchange(_quarters, quarters) != quarters) _gpu.Release();
    if (_gpu.Exists()) {
        _gpu.ForgetSaved();
    } else if (!_gpu.Restore()) {
        const Vector2Int size{_size.x * quarters / 4, _size.y * quarters / 4};
        // Many of the town's pictures are drawn smaller than they are: the chip halves them, twice in all, for which the
        // atlas leaves room.
        _gpu.Create(size, _format, _load ? std::min(CountLevels(size), quarters < 4 ? 2 : 3) : _mipCount);
        _applied = {0, _size.y};
    }
    if (!_applied.IsEmpty()) comesFromLoader ? UploadFromLoader() : Upload(_gpu);
    _gpu.SetSampling(sampling);
    return &_gpu;
}

void Texture2D::UploadFromLoader() {
    const std::vector<uint8_t> pixels = _chipLoader.load(_quarters);
    const Vector2Int size = _gpu.GetSize();
    _gpu.Upload(0, {0, 0, size.x, size.y}, pixels.data());
    _gpu.MakeMipmaps();
    _applied = {};
}

void Texture2D::Upload(GpuTexture& gpu) {
    const Rows rows = std::exchange(_applied, {});
    // Pictures that can be loaded again don't stay in memory for the chip's sake.
    const bool isPassing = _data.empty() && _load;
    if (isPassing) _data = _load();
    const bool isReady = isPassing && _loadedColors == Colors::Multiplied;
    _data.resize(ByteCount());
    const uint8_t* level = _data.data();
    std::vector<uint8_t> multiplied;
    for (int i = 0; i < _mipCount; ++i) {
        const Vector2Int size = LevelSize(_size, i);
        // Smaller levels are small: they always go whole.
        const Rows part = i == 0 ? rows : Rows{0, size.y};
        const size_t stride = static_cast<size_t>(size.x) * BytesPerPixel(_format);
        // In bands that stay in the processor's cache: large pictures would take half of a room's loading time.
        constexpr int kBand = 64;
        for (int row = part.first; row < part.end; row += kBand) {
            const int count = std::min(kBand, part.end - row);
            const uint8_t* start = level + row * stride;
            if (_format == TextureFormat::Rgba8 && !isReady) {
                multiplied.resize(count * stride);
                Premultiply(start, multiplied.data(), multiplied.size() / 4);
                start = multiplied.data();
            }
            gpu.Upload(i, {0, row, size.x, count}, start);
        }
        level += stride * size.y;
    }
    if (_load) gpu.MakeMipmaps();
    if (isPassing || !_isReadable) DropPixels();
}

}  // namespace Engine
