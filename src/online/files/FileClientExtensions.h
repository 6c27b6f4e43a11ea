#pragma once

#include "engine/graphics/Texture2D.h"
#include "engine/reflection/Json.h"
#include "online/files/IFileClient.h"

namespace Services {

/// Has the text of a client's file read. False where there is no such file, or where it can't be read: then the log
/// tells why. The last copy that could be read stays until there is another one.
Task<bool> ReadJsonFile(IFileClient& client, std::string key, std::function<bool(std::string_view text)> read,
                        CancellationToken token, bool trySync);

/// A new record from a client's file, or none. It is read by a worker, unless `trySync` says otherwise.
template <class T>
Task<std::shared_ptr<T>> LoadObjectFromJsonAsync(IFileClient& client, std::string key, CancellationToken token = {},
                                                 bool trySync = false) {
    const auto record = std::make_shared<std::shared_ptr<T>>();
    const std::function<bool(std::string_view)> read = [record](std::string_view text) {
        *record = std::make_shared<T>();
        return Json::Read(text, TypeOf<T>(), record->get());
    };
    const bool isRead = co_await ReadJsonFile(client, key, read, token, trySync);
    if (!isRead) record->reset();
    co_return *record;
}

/// A picture from a client's file, which belongs to the caller, or none: also where the file holds no picture, or one
/// of more than 2048 x 2048 pixels. The last copy that could be shown stays until there is another one. Main thread
/// only.
Task<Texture2D*> CreateTextureFromKeyAsync(IFileClient& client, std::string key, bool nonReadable,
                                           CancellationToken token = {});
/// The same for a request of the caller's own, who learns from it whether the picture is current. A larger picture than
/// the caller can show is shrunk before it takes the memory.
Task<Texture2D*> CreateTextureAsync(IFileClient& client, std::shared_ptr<GetFileParameters> request, bool nonReadable,
                                    CancellationToken token = {}, int longestSide = Pixels::kLargestSide);

/// Has the file of such a picture fetched, for a later look. False where it can't be had.
Task<bool> PreparePictureAsync(IFileClient& client, std::shared_ptr<GetFileParameters> request,
                               CancellationToken token = {});

}  // namespace Services
