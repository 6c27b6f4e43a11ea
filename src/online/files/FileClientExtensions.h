#pragma once

#include "engine/graphics/Texture2D.h"
#include "engine/reflection/Type.h"
#include "online/files/IFileClient.h"

namespace Services {

/// Reads the record out of a client's file. False where there is no such file, or where it can't be read: then the log
/// tells why, and the copy is dropped, so that the next request fetches the file anew.
Task<bool> ReadJsonFile(IFileClient& client, std::string key, const Type& type, std::shared_ptr<void> record,
                        CancellationToken token, bool trySync);

/// A new record from a client's file, or none. It is read by a worker, unless `trySync` says otherwise.
template <class T>
Task<std::shared_ptr<T>> LoadObjectFromJsonAsync(IFileClient& client, std::string key, CancellationToken token = {},
                                                 bool trySync = false) {
    std::shared_ptr<T> record = std::make_shared<T>();
    if (!co_await ReadJsonFile(client, key, TypeOf<T>(), record, token, trySync)) record = nullptr;
    co_return record;
}

/// A picture from a client's file, which belongs to the caller, or none: also where the file holds no picture, or a
/// larger one than this device can show. Main thread only.
Task<Texture2D*> CreateTextureFromKeyAsync(IFileClient& client, std::string key, bool nonReadable,
                                           CancellationToken token = {});

}  // namespace Services
