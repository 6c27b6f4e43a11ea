#pragma once

#include <atomic>

#include "app/GameInformations.h"
#include "app/hub/CoreAppInformation.h"
#include "app/hub/FileInterfaceConnection.h"

namespace Framework::Core::App {

/// The link to the hub app, which keeps the saves of all apps of the series while it can be reached; otherwise each app
/// has its own. It is made when the game starts, and looked at again each time the child comes back, or where it ends
/// before a room has opened: where the saves are elsewhere than before, the game starts anew there. These are two towns,
/// and nothing merges them.
class CoreAppConnectionHandler {
public:
    enum class ConnectionState { Connecting = 0, Connected = 1, Disconnected = 2, FailedToConnect = 3 };
    enum class CurrentStatus {
        Default = 0,
        WasAndIsConnected = 1,
        WasConnectedButNotAnymore = 2,
        WasNotConnectedButMaybeWillBeNow = 3,
        WasNotConnectedAndWillNotBeNow = 4,
    };

    /// Which app it is, and what the popups say. Empty where the build names none.
    static CoreAppConnectionData GetData();
    /// Whether it is this one, which needs no link.
    static bool IsCoreApp();
    /// The app's own files, which hold the saves without the link.
    static IFileInterface& GetLocalFiles();

    /// Makes the link, and tells by `StateChanged` whether there is one, before it returns.
    static void Initialize();
    /// Lets go of the other app. For the end of the program.
    static void End() { _instance = nullptr; }

    static ConnectionState GetState() { return _state; }
    static CurrentStatus GetCurrentStatus();
    /// True for a link.
    static inline Event<bool> StateChanged;

    // Popups ---------------------------------------------------------------------------------------------------------

    /// Asks for the hub app, or says that it does not answer; without force, each once. False where nothing was shown:
    /// all is well, or the grown-ups know.
    static bool TryToShowPopup(bool force);
    /// For what tablets can do only with the hub app. True where it must wait: a popup asks for that app.
    static bool MustAskForCoreApp();
    static void PopupCleared();
    /// Lets the managers go on.
    static void UnlockEvents();
    /// The hub app's page in the store, behind the gate for grown-ups.
    static void OpenStore();
    /// Leads to the page of an app in the catalogue. Set by those who keep that.
    static inline std::function<void(int32_t gameId)> sendToStore;

    ~CoreAppConnectionHandler() { DropConnection(); }

private:
    void TryToConnect();
    void DropConnection();
    void SetConnected(IFileInterface& files);
    void FocusReturned();
    void RoomsCantBeHad(bool areUnreadable);
    void FallBackToLocalFiles();
    void ReloadGame();

    static inline std::unique_ptr<CoreAppConnectionHandler> _instance;
    static inline std::atomic<ConnectionState> _state = ConnectionState::Connecting;

    FileInterfaceConnection::Pointer _connection;
    CoreAppInformation _coreAppInformation;
    bool _hasUnreadableRooms = false;  // the next start stays with the local files
    bool _isReloading = false;         // until the boot scene asks for the link again
    Subscription _pauses, _failures;
};

}  // namespace Framework::Core::App
