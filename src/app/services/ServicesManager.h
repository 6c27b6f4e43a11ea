#pragma once

#include <atomic>

#include "app/services/BaseManager.h"
#include "engine/core/Task.h"

namespace Services {

/// Brings up the platform's services, once. Rooms wait until that has succeeded or failed; the game goes on either way.
class ServicesManager : public BaseManager<ServicesManager> {
public:
    enum class State { Unknown = 0, Initializing = 1, Initialized = 2, InitializationError = 3 };

    /// A worker may change it at any moment.
    State GetServicesLoadState() const { return _state->load(); }

    /// Promises nothing about any server.
    static bool IsInternetConnectionAvailable();

    void OnCreate() override;
    void Initialize() override;

private:
    using SharedState = std::shared_ptr<std::atomic<State>>;
    static Task<> CheckServices(SharedState state, std::string tag);
    bool MustRoomsWait() { return GetServicesLoadState() == State::Initializing; }

    SharedState _state = std::make_shared<std::atomic<State>>(State::Unknown);
};

/// Other apps on the device.
namespace ApplicationHandler {
/// False as well for one that can't be opened.
bool IsAppInstalled(const std::string& identifier);
/// False where the device refuses.
bool OpenApp(const std::string& identifier);
}  // namespace ApplicationHandler

}  // namespace Services
