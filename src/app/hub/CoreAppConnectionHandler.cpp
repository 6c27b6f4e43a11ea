#include "app/hub/CoreAppConnectionHandler.h"

#include "app/DeviceFacts.h"
#include "app/services/ServicesManager.h"
#include "app/ui/UIScreenManager.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/core/Debug.h"
#include "framework/managers/CoreAppPopupLock.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/saving/SharedStore.h"
#include "serializer/files/SimpleFileInterface.h"

namespace Framework::Core::App {
namespace {

bool IsCoreAppInstalled() {
    return Services::ApplicationHandler::IsAppInstalled(CoreAppConnectionHandler::GetData().CoreAppIdentifier);
}

bool IsRoomOnItsWay() {
    const auto* rooms = FindManager<Managers::RoomManager>();
    return rooms && (!rooms->GetCurrentRoom() || rooms->IsLoadingRoom());
}

}  // namespace

CoreAppConnectionData CoreAppConnectionHandler::GetData() {
    const GameInformations* build = GameInformations::GetInstance();
    return build ? build->Data : CoreAppConnectionData();
}
bool CoreAppConnectionHandler::IsCoreApp() {
    return Device::Get().GetPackage().identifier == GetData().CoreAppIdentifier;
}

IFileInterface& CoreAppConnectionHandler::GetLocalFiles() {
    static std::unique_ptr<SimpleFileInterface> files;
    const std::string folder = FrameworkDirectories::GetAndroidDirectory();
    if (!files || files->RootPath() != folder) files = std::make_unique<SimpleFileInterface>(folder);
    return *files;
}

// The link ----------------------------------------------------------------------------------------------------------

void CoreAppConnectionHandler::Initialize() {
    if (!_instance) _instance = std::make_unique<CoreAppConnectionHandler>();
    _instance->_pauses = Device::Get().OnPauseChanged.Add([](bool isPaused) {
        if (!isPaused && _instance) _instance->FocusReturned();
    });
    _instance->_failures = SharedStore::OnRoomsWithheld.Add([](bool areUnreadable) {
        if (_instance) _instance->RoomsCantBeHad(areUnreadable);
    });
    _instance->_isReloading = false;
    _instance->TryToConnect();
    CoreAppPopupLock::waitForCoreAppPopup = false;
}

void CoreAppConnectionHandler::TryToConnect() {
    _coreAppInformation = CoreAppInformationSaver::Load();
    DropConnection();
    if (!std::exchange(_hasUnreadableRooms, false))
        _connection = FileInterfaceConnection::TryCreate(GetData().CoreAppIdentifier);
    AndroidCoreAppFileInterface* files = _connection ? _connection->GetFileInterface() : nullptr;
    if (files) {
        SetConnected(*files);
        const auto lose = [] {
            _state = ConnectionState::Disconnected;
            StateChanged(false);
            // In an open room the child plays on until it leaves. One that is on its way would never come.
            if (_instance && IsRoomOnItsWay()) _instance->RoomsCantBeHad(false);
        };
        _connection->OnDisconnected.Add(nullptr, lose);
        _connection->OnNullBinding.Add(nullptr, lose);
        _connection->OnDied.Add(nullptr, lose);
    } else {
        _state = ConnectionState::FailedToConnect;
    }
    StateChanged(files != nullptr);
}

void CoreAppConnectionHandler::DropConnection() {
    if (!_connection) return;
    // It goes with the connection.
    if (dynamic_cast<AndroidCoreAppFileInterface*>(AppFileInterface::GetFileInterface()))
        AppFileInterface::SetFileInterface(Device::Exists() ? &GetLocalFiles() : nullptr);
    _connection = nullptr;
}

void CoreAppConnectionHandler::SetConnected(IFileInterface& files) {
    AppFileInterface::SetFileInterface(&files);
    Debug::LogInfo("Connected and FilteInterface set");
    _state = ConnectionState::Connected;
    _coreAppInformation = {};
    CoreAppInformationSaver::Save(_coreAppInformation);
}

CoreAppConnectionHandler::CurrentStatus CoreAppConnectionHandler::GetCurrentStatus() {
    IFileInterface* files = AppFileInterface::GetFileInterface();
    if (dynamic_cast<AndroidCoreAppFileInterface*>(files)) {
        try {
            const auto* saves = FindManager<Managers::SaveManager>();
            files->DirectoryExists(Files::Join({files->RootPath(), saves ? saves->GetRuntimeSharingVersion() : ""}));
            return CurrentStatus::WasAndIsConnected;
        } catch (const std::exception&) {
            return CurrentStatus::WasConnectedButNotAnymore;
        }
    }
    if (!dynamic_cast<SimpleFileInterface*>(files)) return CurrentStatus::Default;
    return IsCoreAppInstalled() ? CurrentStatus::WasNotConnectedButMaybeWillBeNow
                                : CurrentStatus::WasNotConnectedAndWillNotBeNow;
}

// The child comes back ----------------------------------------------------------------------------------------------

void CoreAppConnectionHandler::FocusReturned() {
    // The child may come and go several times before the next frame. The old rooms must not wake up in the new store.
    if (_isReloading) return;
    const UI::UIScreenManager* screens = UI::UIScreenManager::GetInstance();
    switch (GetCurrentStatus()) {
        case CurrentStatus::WasAndIsConnected:
            return UnlockEvents();
        case CurrentStatus::WasConnectedButNotAnymore:
            return FallBackToLocalFiles();
        case CurrentStatus::WasNotConnectedButMaybeWillBeNow:
            CoreAppPopupLock::waitForCoreAppPopup = true;
            TryToConnect();
            return _state == ConnectionState::Connected ? ReloadGame() : UnlockEvents();
        case CurrentStatus::WasNotConnectedAndWillNotBeNow:
            if (_coreAppInformation.installCoreAppPopupShowed && screens && screens->BigPopupCoreApp &&
                screens->BigPopupCoreApp->IsHidden())
                PopupCleared();
            return;
        case CurrentStatus::Default:
            return;
    }
}

/// Another app may simply be playing. But an other app that does not answer, or whose rooms can't be read for long,
/// must not keep the child from its town.
void CoreAppConnectionHandler::RoomsCantBeHad(bool areUnreadable) {
    const CurrentStatus status = GetCurrentStatus();
    _hasUnreadableRooms = areUnreadable && status == CurrentStatus::WasAndIsConnected;
    if (_hasUnreadableRooms || status == CurrentStatus::WasConnectedButNotAnymore) FallBackToLocalFiles();
}

void CoreAppConnectionHandler::FallBackToLocalFiles() {
    CoreAppPopupLock::waitForCoreAppPopup = true;
    AppFileInterface::SetFileInterface(&GetLocalFiles());
    ReloadGame();
}

void CoreAppConnectionHandler::ReloadGame() {
    Debug::LogInfo("Reload everything");
    ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    if (!runner) return;
    _isReloading = true;
    runner->ReloadGame();
}

// Popups ------------------------------------------------------------------------------------------------------------

bool CoreAppConnectionHandler::TryToShowPopup(bool force) {
    UI::UIScreenManager* screens = UI::UIScreenManager::GetInstance();
    if (!_instance || !screens || GetCurrentStatus() == CurrentStatus::WasAndIsConnected) return false;
    CoreAppInformation& information = _instance->_coreAppInformation;
    const CoreAppConnectionData data = GetData();
    if (IsCoreAppInstalled() && (force || !information.batteryPopupShowed)) {
        Debug::LogInfo("Hearthstead is installed");
        screens->ShowSmallCoreAppPopup(data.SmallPopupMessage, &PopupCleared);
        information.batteryPopupShowed = true;
    } else {
        if (!force && information.installCoreAppPopupShowed) return false;
        screens->ShowBigCoreAppPopup(true, data.BigPopupMessage, &PopupCleared, &OpenStore);
        information.installCoreAppPopupShowed = true;
    }
    CoreAppInformationSaver::Save(information);
    return true;
}

bool CoreAppConnectionHandler::MustAskForCoreApp() {
    return Device::Get().GetPlatform() == Platform::Android && !IsCoreApp() && TryToShowPopup(true);
}

void CoreAppConnectionHandler::PopupCleared() {
    CoreAppPopupLock::PopUpDisappeared();
    UnlockEvents();
}
void CoreAppConnectionHandler::UnlockEvents() {
    CoreAppPopupLock::waitForCoreAppPopup = false;
    CoreAppPopupLock::OnFocusUnlocked();
}
void CoreAppConnectionHandler::OpenStore() {
    if (sendToStore) sendToStore(GetData().CoreAppGameId);
}

}  // namespace Framework::Core::App
