#pragma once

#include <string>

#include "serializer/files/IFileInterface.h"

namespace Framework::Core::App {

/// Takes over the rooms that are there already when an app begins with an empty store: the hub app those of the sibling
/// that was played with last, a linked app its own from the time before the link. It runs before anything is read, and
/// whatever fails, the town opens.
class AndroidSaveDataHandler {
public:
    /// The folder that the apps share, and the save in it that says that there is a town.
    static void CopySaveFiles(const std::string& folderName, const std::string& saveFileName);

    static bool HaveSaveData(const IFileInterface& files, const std::string& folderName,
                             const std::string& saveFileName);
    static void CopySaveFromOthers(const std::string& folderName, const std::string& saveFileName,
                                   IFileInterface& local);
    static void CopyLocalSaveToCore(const std::string& folderName, const std::string& saveFileName,
                                    IFileInterface& core);
    /// Copies the whole folder; the save goes last, as it says that the rest is there. After an error nothing of it
    /// stays.
    static void CopyShareContents(IFileInterface& from, IFileInterface& to, const std::string& folderName,
                                  const std::string& saveFileName);
};

}  // namespace Framework::Core::App
