#include "app/services/ServicesManager.h"

#include "app/services/ServiceFamily.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"

namespace Services {

void ServicesManager::OnCreate() {
    BaseManager::OnCreate();
    _state->store(State::Unknown);
    if (GetInstance() == this) RoomManager::shouldWaitWithRooms.Add(this, &ServicesManager::MustRoomsWait);
    Initialize();
}

void ServicesManager::Initialize() {
    if (IsInitialized) return;
    BaseManager::Initialize();
    _state->store(State::Initializing);
    IsInitialized = true;
    CheckServices(_state, Tag);
}

/// Whatever happens, the state comes to an end: rooms wait for it.
Task<> ServicesManager::CheckServices(SharedState state, std::string tag) {
    try {
        co_await OnWorker{};
        const auto status = ServiceFamily::Get().CheckAndFixDependencies();
        if (status == ServiceFamily::DependencyStatus::Available) {
            ServiceFamily::Get().EnableAnalyticsCollection();
            state->store(State::Initialized);
        } else {
            Framework::Debug::LogErrorCat(tag, "the services can't be used: ", static_cast<int>(status));
            state->store(State::InitializationError);
        }
    } catch (const std::exception& error) {
        Framework::Debug::LogErrorCat(tag, "the services can't be used: ", error.what());
        state->store(State::InitializationError);
    }
}

bool ServicesManager::IsInternetConnectionAvailable() { return Device::Get().GetNetwork() != Network::None; }

bool ApplicationHandler::IsAppInstalled(const std::string& identifier) { return Device::Get().IsInstalled(identifier); }
bool ApplicationHandler::OpenApp(const std::string& identifier) { return Device::Get().Launch(identifier); }

}  // namespace Services
