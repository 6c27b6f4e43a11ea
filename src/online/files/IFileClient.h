#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "framework/Namespaces.h"

namespace Services {

using namespace Framework;

/// How far a client is with the list of the files that it can fetch.
enum class InitializationState { NotInitialized = 0, NoInternet = 1, Initializing = 2, Initialized = 3, Failed = 4 };
/// A local copy beside the listed file.
enum class FileState { None = 0, Ready = 1, Downloading = 2, RequireUpdate = 3 };

/// Turns a file into its final form, in place or beside it, and answers the path of the result.
using PreprocessDelegate = std::function<Task<std::string>(std::string path, CancellationToken token)>;
/// How many bytes have come, and how many were announced.
using ProgressDelegate = std::function<void(int64_t received, uint64_t length)>;

/// The request for one file. Make a new one for each: clients on the way to the file change its key.
struct GetFileParameters {
    explicit GetFileParameters(std::string key) : Key(std::move(key)) {}

    /// A relative path with "/" between its parts.
    std::string Key;
    ProgressDelegate ProgressCallback;
    /// Runs over a file that was just fetched.
    PreprocessDelegate Preprocess;
    /// A longer file is refused.
    uint64_t MostBytes = 32 << 20;
    /// Whether the file there can be used at all: a worker asks before a new one takes the place of the last copy.
    std::function<bool(const std::string& path)> IsUsable;
    /// The last copy or none, whatever the server has: nothing is fetched.
    bool OnlyLocal = false;

    // The client's answers beside the path:

    /// The copy is what the server has today. Any other one is worth a request later on.
    bool IsCurrent = false;
    /// Forgets this copy, for those who can't read it. The next request then
    /// fetches the file anew. Empty where there is nothing to forget.
    std::function<Task<>()> DropCopy;
};

/// The device is offline. Whoever asks a file client for something is ready to catch it.
class InternetNotReachableException : public std::runtime_error {
public:
    explicit InternetNotReachableException(const std::string& message = "Internet not reachable")
        : std::runtime_error(message) {}
};

/// Hands out files that are kept on a server, by key, as paths of local copies. Offline is no error: whoever asks gets
/// an older copy, or an empty path.
class IFileClient {
public:
    virtual ~IFileClient() = default;

    /// Tells the new state, on changes only.
    Event<InitializationState> InitStateChanged;
    virtual InitializationState GetInitState() const = 0;

    /// Learns which files there are. Nobody has to call it: the first request does. With force it asks again.
    virtual Task<> InitializeAsync(bool force, CancellationToken token = {}) = 0;
    /// The full path of the local copy. Empty where none can be had.
    virtual Task<std::string> GetFileAsync(std::shared_ptr<GetFileParameters> parameters,
                                           CancellationToken token = {}) = 0;
    /// Runs the step over the local copy; false where there is none.
    virtual Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancellationToken token = {}) = 0;
    virtual Task<FileState> GetFileState(std::string key, CancellationToken token = {}) = 0;
    /// All keys that begin with the text. Where the server's list can't be had, those of the local copies.
    virtual Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancellationToken token = {}) = 0;
    /// Deletes all local copies.
    virtual Task<> DeleteCache() = 0;
};

}  // namespace Services
