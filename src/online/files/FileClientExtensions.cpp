#include "online/files/FileClientExtensions.h"

#include "engine/core/MainThread.h"
#include "engine/device/Files.h"
#include "engine/graphics/PictureSize.h"
#include "engine/graphics/gpu/Gpu.h"
#include "framework/core/Debug.h"

namespace Services {
namespace {

constexpr uint64_t kMostBytesOfText = 1 << 20, kMostBytesOfPicture = 16 << 20;
constexpr size_t kMostBytesInLog = 1000;
constexpr int64_t kMostPixels = 2048 * 2048;

bool TryToRead(const std::string& key, const std::string& path, const std::function<bool(std::string_view)>& read) {
    const std::string text = Files::ReadText(path);
    try {
        return read(text);
    } catch (const std::exception& error) {
        Debug::LogErrorFormat("Failed to parse json at location:{0} value: {1} exception : {2}", key,
                              text.substr(0, kMostBytesInLog), error.what());
        return false;
    }
}

/// A small file can unpack to gigabytes: its head tells.
std::optional<Pixels> TryToDecode(const std::string& key, const std::string& path) {
    const std::vector<uint8_t> file = Files::Read(path);
    const Vector2Int size = ReadPictureSize(file).value_or(Vector2Int());
    if (int64_t{size.x} * size.y > kMostPixels) {
        Debug::LogWarningCat("The picture ", key, " is too large: ", size.x, " x ", size.y);
        return std::nullopt;
    }
    std::optional<Pixels> pixels = Pixels::Decode(file);
    if (!pixels) Debug::LogWarning("The file " + key + " holds no picture");
    return pixels;
}

/// Each pixel has the mean colour of all that it stands for.
Pixels Shrink(const Pixels& picture, int longestSide) {
    const Vector2Int from = picture.size;
    const int longest = std::max(from.x, from.y);
    Pixels small{{std::max(from.x * longestSide / longest, 1), std::max(from.y * longestSide / longest, 1)}, {}};
    const Vector2Int size = small.size;
    small.data.reserve(static_cast<size_t>(size.x) * size.y);
    for (int row = 0; row < size.y; ++row)
        for (int column = 0; column < size.x; ++column) {
            int64_t red = 0, green = 0, blue = 0, opacity = 0, count = 0;
            for (int y = row * from.y / size.y; y < (row + 1) * from.y / size.y; ++y)
                for (int x = column * from.x / size.x; x < (column + 1) * from.x / size.x; ++x, ++count) {
                    const Color32 color = picture.At(x, y);
                    red += color.r * color.a;
                    green += color.g * color.a;
                    blue += color.b * color.a;
                    opacity += color.a;
                }
            const int64_t weight = std::max<int64_t>(opacity, 1);
            small.data.push_back({static_cast<uint8_t>(red / weight), static_cast<uint8_t>(green / weight),
                                  static_cast<uint8_t>(blue / weight), static_cast<uint8_t>(opacity / count)});
        }
    return small;
}

void AskForPicture(GetFileParameters& request) {
    if (request.Key.empty()) throw std::invalid_argument("Missing: key");
    request.MostBytes = kMostBytesOfPicture;
    request.IsUsable = [key = request.Key](const std::string& path) { return TryToDecode(key, path).has_value(); };
}

}  // namespace

Task<bool> ReadJsonFile(IFileClient& client, std::string key, std::function<bool(std::string_view text)> read,
                        CancellationToken token, bool trySync) {
    const auto parameters = std::make_shared<GetFileParameters>(key);
    parameters->MostBytes = kMostBytesOfText;
    parameters->IsUsable = [key, read](const std::string& path) { return TryToRead(key, path, read); };
    const std::string path = co_await client.GetFileAsync(parameters, token).Anywhere();
    if (path.empty()) co_return false;
    if (!trySync && MainThread::IsCurrent()) co_await OnWorker{};
    token.ThrowIfCancelled();
    if (TryToRead(key, path, read)) co_return true;
    if (parameters->DropCopy) co_await parameters->DropCopy();
    co_return false;
}

Task<Texture2D*> CreateTextureFromKeyAsync(IFileClient& client, std::string key, bool nonReadable,
                                           CancellationToken token) {
    return CreateTextureAsync(client, std::make_shared<GetFileParameters>(key), nonReadable, token);
}

Task<Texture2D*> CreateTextureAsync(IFileClient& client, std::shared_ptr<GetFileParameters> request, bool nonReadable,
                                    CancellationToken token, int longestSide) {
    AskForPicture(*request);
    const std::string key = request->Key;  // clients change it
    const std::string path = co_await client.GetFileAsync(request, token);
    if (path.empty()) co_return nullptr;
    co_await OnWorker{};
    std::optional<Pixels> pixels = TryToDecode(key, path);
    if (pixels && std::max(pixels->size.x, pixels->size.y) > longestSide) pixels = Shrink(*pixels, longestSide);
    co_await OnMainThread{};
    token.ThrowIfCancelled();
    if (!pixels) {
        if (request->DropCopy) co_await request->DropCopy();
        co_return nullptr;
    }
    const int largest = Gpu::LargestTexture();  // 0 where nothing is drawn
    if (largest && std::max(pixels->size.x, pixels->size.y) > largest) {
        // It stays: it would come again as it is.
        Debug::LogWarning("The picture " + key + " is too large for this device");
        co_return nullptr;
    }
    Texture2D* texture = Texture2D::FromPixels(*pixels);
    if (texture && nonReadable) texture->ReleasePixels();
    co_return texture;
}

Task<bool> PreparePictureAsync(IFileClient& client, std::shared_ptr<GetFileParameters> request,
                               CancellationToken token) {
    AskForPicture(*request);
    const std::string path = co_await client.GetFileAsync(request, token);
    co_return !path.empty();
}

}  // namespace Services
