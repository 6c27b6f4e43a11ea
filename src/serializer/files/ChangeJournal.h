#pragma once

#include <functional>
#include <memory>

#include "engine/device/FileStream.h"

namespace Framework::Core {

/// How a save that changes several files is kept whole, by all who write into one store. The new content of each file
/// and a `ChangeList` lie beside the targets, in a folder of their own. Once the list is there the save counts, and
/// whoever takes the lock next carries out what is left of it.
namespace ChangeJournal {

inline constexpr const char* kFolder = "SaveInProgress";
inline constexpr const char* kList = "changes.json";
inline constexpr const char* kLock = "lock";

/// The folder belongs to one app at a time, also to one that only keeps its own settings while another one plays. An app
/// that is killed lets go of it; one that the tablet froze in the middle is not waited for for ever.
class Lock {
public:
    explicit Lock(std::unique_ptr<Engine::FileStream> file);

private:
    std::unique_ptr<Engine::FileStream> _file;
};

/// Waits for the disk side by side: it writes the files down in one go, which takes little longer than a single one.
void SyncAll(size_t count, const std::function<void(size_t index)>& sync);

}  // namespace ChangeJournal
}  // namespace Framework::Core
