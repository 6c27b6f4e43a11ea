#include "online/files/FileClientExtensions.h"

#include "engine/core/MainThread.h"
#include "engine/device/Files.h"
#include "engine/graphics/gpu/Gpu.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Services {

Task<bool> ReadJsonFile(IFileClient& client, std::string key, const Type& type, std::shared_ptr<void> record,
                        CancellationToken token, bool trySync) {
    const auto parameters = std::make_shared<GetFileParameters>(key);
    const std::string path = co_await client.GetFileAsync(parameters, token).Anywhere();
    if (path.empty()) co_return false;
    if (!trySync && MainThread::IsCurrent()) co_await OnWorker{};
    token.ThrowIfCancelled();
    const std::string text = Files::ReadText(path);
    try {
        co_return Json::Read(text, type, record.get());
    } catch (const std::exception& error) {
        Debug::LogErrorFormat("Failed to parse json at location:{0} value: {1} exception : {2}", key, text,
                              error.what());
    }
    if (parameters->DropCopy) co_await parameters->DropCopy();
    co_return false;
}

Task<Texture2D*> CreateTextureFromKeyAsync(IFileClient& client, std::string key, bool nonReadable,
                                           CancellationToken token) {
    if (key.empty()) throw std::invalid_argument("Missing: key");
    const auto parameters = std::make_shared<GetFileParameters>(key);
    const std::string path = co_await client.GetFileAsync(parameters, token);
    if (path.empty()) co_return nullptr;
    co_await OnWorker{};
    std::optional<Pixels> pixels = Pixels::Decode(Files::Read(path));
    co_await OnMainThread{};
    token.ThrowIfCancelled();
    const int largest = Gpu::LargestTexture();  // 0 where nothing is drawn
    if (!pixels || (largest && std::max(pixels->size.x, pixels->size.y) > largest)) {
        Debug::LogWarning("The file " + key + " holds no picture that can be shown");
        // One that is too large would come again as it is.
        if (!pixels && parameters->DropCopy) co_await parameters->DropCopy();
        co_return nullptr;
    }
    Texture2D* texture = Texture2D::FromPixels(*pixels);
    if (texture && nonReadable) texture->ReleasePixels();
    co_return texture;
}

}  // namespace Services
