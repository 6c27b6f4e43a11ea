#pragma once

#include <atomic>

#include "app/hub/AndroidCoreAppFileInterface.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"

namespace Framework::Core::App {

/// A connection to the file service of another app of the series. It ends with its last owner; what the other app says
/// later is heard by nobody. Apps that somebody else has signed are left alone: whatever they call themselves, their
/// saves would run in ours.
class FileInterfaceConnection : public ServiceListener, public std::enable_shared_from_this<FileInterfaceConnection> {
public:
    enum class ConnectionState { None = 0, Connected = 1, NotConnected = 2 };
    using Pointer = std::shared_ptr<FileInterfaceConnection>;

    /// How long an app may take to answer.
    static inline std::chrono::milliseconds patience{20000};

    /// Waits for the answer. None where there is no connection.
    static Pointer TryCreate(const std::string& packageName);
    /// The same without holding anything up, until the token is cancelled.
    static Task<Pointer> TryCreateAsync(std::string packageName, CancellationToken token);
    /// The installed apps that share their files; this one may be among them.
    static std::vector<std::string> GetOthersNames();
    /// Connections to all but this app, one after another.
    static std::vector<Pointer> GetOthers();

    explicit FileInterfaceConnection(std::string packageName) : _packageName(std::move(packageName)) {}
    ~FileInterfaceConnection() override { Dispose(); }
    void Dispose();

    const std::string& GetPackageName() const { return _packageName; }
    ConnectionState GetState() const { return _state; }
    /// None while there is no connection. It lives as long as this does.
    AndroidCoreAppFileInterface* GetFileInterface() const;

    /// What becomes of it later, told on the main thread.
    Event<> OnDisconnected, OnDied, OnNullBinding;

    // The system's calls, on a thread of its own.
    void Connected(std::shared_ptr<FileService> service) override;
    void NullBinding() override { End(&FileInterfaceConnection::OnNullBinding); }
    void Died() override { End(&FileInterfaceConnection::OnDied); }
    void Disconnected() override { End(&FileInterfaceConnection::OnDisconnected); }

private:
    using EndEvent = Event<> FileInterfaceConnection::*;
    static Pointer GetBound(const std::string& packageName);
    static Task<> Tell(std::weak_ptr<FileInterfaceConnection> connection, EndEvent event);
    void End(EndEvent event);

    std::string _packageName;
    std::atomic<ConnectionState> _state = ConnectionState::None;
    std::unique_ptr<AndroidCoreAppFileInterface> _fileInterface;  // set before the state says so
    std::unique_ptr<ServiceBinding> _nativeObject;
};

}  // namespace Framework::Core::App
