/*
 * Names the file after the object instead of its identifier, with the extension for tasks.
 */
#include "rooms/sharing/ShareableTask.h"

#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Sharing {

std::string ShareableTask::GetNameAndExtensionOnDisk() { return GetName() + SaveManager::ShareableTasksExtension; }

}  // namespace Framework::Core::Sharing
