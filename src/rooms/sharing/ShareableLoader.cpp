/*
 * Turns shared files into live objects, one file at a time. The header is read first and given to
 * the filter; only a file that passes is deserialized, activated and noted in the caller's list,
 * together with the room and path it came from. An exception on that way, even one from the
 * filter, ends this file alone: it goes through Report, and the loop moves on to the next.
 */
#include "rooms/sharing/ShareableLoader.h"

#include "engine/core/ErrorText.h"
#include "framework/core/Debug.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "serializer/streams/RuntimePrefab.h"

namespace Framework::Core::Sharing {

using namespace FastSerializer;

namespace {

// One for all loaders. As long as it is empty, faults go to the log only.
std::function<void(const std::string& fault)> faultReporter;

}  // namespace

void ShareableLoader::SetReporter(std::function<void(const std::string& fault)> reporter) {
    faultReporter = std::move(reporter);
}

void ShareableLoader::Report(const std::string& fault, const std::string& path) {
    Debug::LogException(std::runtime_error("$$$ " + fault + (path.empty() ? "" : " in " + path)));
    if (faultReporter) faultReporter("$$$ " + fault);
}

bool ShareableLoader::IsOnStage(const ShareableHeader& header) const {
    return _database.FindObjectFromRuntimeIdentifier(header.rootIdentifier) != nullptr;
}

std::vector<GameObject*> ShareableLoader::Load(const std::vector<std::string>& files, const Filter& filter) {
    std::vector<GameObject*> objects;
    for (const std::string& path : files) {
        try {
            const std::vector<uint8_t> content =
                FileInterfaceExtensions::ReadAllBytes(*AppFileInterface::GetFileInterface(), path);
            SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
            const ShareableHeader header = ShareableHeader::Read(reader);
            if (!filter(header)) continue;
            // Continues where the header ended, so the header has to be read from the same reader
            // first.
            DeserializationTree tree(reader, _database);
            auto* root =
                tree.LoadObject<GameObject>(header.rootIdentifier, &RuntimePrefab::LoadComponentsWithoutUnlinked);
            if (!root) continue;
            root->SetActive(true);
            _loaded.emplace_back(tree.GetLoadedObjects(), *root, header.roomIdentifier, path);
            objects.push_back(root);
        } catch (const std::exception& error) {
            Report(TellWithoutPaths(error), path);
        }
    }
    return objects;
}

}  // namespace Framework::Core::Sharing
