#pragma once

#include <functional>

#include "rooms/sharing/LoadedShareableData.h"
#include "rooms/sharing/ShareableFiles.h"

namespace Framework::Core::Sharing {

/// Goes through the shared folder and loads what passes a test. A file that can't be read is reported and skipped.
class ShareableLoader {
public:
    using Filter = std::function<bool(const ShareableHeader& header)>;

    ShareableLoader(RuntimeAssetDatabase& database, std::vector<LoadedShareableData>& loaded)
        : _database(database), _loaded(loaded) {}

    /// All trees that pass, in the order of their files. They are active, at the top of the active scene, and noted in
    /// the list of loaded ones.
    std::vector<GameObject*> Load(const std::vector<std::string>& files, const Filter& filter);
    /// Whether the object is in a loaded room already.
    bool IsOnStage(const ShareableHeader& header) const;

    /// Notes in the log what is wrong with a shared file, and tells whoever passes errors on to the app's makers. The
    /// file's name stays on the device.
    static void Report(const std::string& fault, const std::string& path = {});
    static void SetReporter(std::function<void(const std::string& fault)> reporter);

private:
    RuntimeAssetDatabase& _database;
    std::vector<LoadedShareableData>& _loaded;
};

}  // namespace Framework::Core::Sharing
