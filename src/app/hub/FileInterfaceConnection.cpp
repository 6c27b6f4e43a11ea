#include "app/hub/FileInterfaceConnection.h"

#include <thread>

#include "app/GameInformations.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"

namespace Framework::Core::App {
namespace {

bool IsSignedBySeries(const std::string& certificate) {
    const Device& device = Device::Get();
    if (certificate == device.GetCertificate(device.GetPackage().identifier)) return true;
    const GameInformations* build = GameInformations::GetInstance();
    return build && std::find(build->SeriesCertificates.begin(), build->SeriesCertificates.end(), certificate) !=
                        build->SeriesCertificates.end();
}

}  // namespace

FileInterfaceConnection::Pointer FileInterfaceConnection::GetBound(const std::string& packageName) {
    const std::string certificate = Device::Get().GetCertificate(packageName);
    if (certificate.empty()) return nullptr;  // not installed
    if (!IsSignedBySeries(certificate)) {
        Debug::LogError(packageName + " shares files, but is no app of the series");
        return nullptr;
    }
    auto connection = std::make_shared<FileInterfaceConnection>(packageName);
    connection->_nativeObject = Device::Get().BindFileService(packageName, *connection);
    return connection->_nativeObject ? connection : nullptr;
}

FileInterfaceConnection::Pointer FileInterfaceConnection::TryCreate(const std::string& packageName) {
    const Pointer connection = GetBound(packageName);
    if (!connection) return nullptr;
    const auto start = std::chrono::steady_clock::now();
    while (connection->GetState() == ConnectionState::None && std::chrono::steady_clock::now() - start < patience)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    if (connection->GetState() == ConnectionState::None)
        Debug::LogErrorCat("Waited for connection for ", patience.count(), " ms but did not connect!");
    return connection->GetFileInterface() ? connection : nullptr;
}

Task<FileInterfaceConnection::Pointer> FileInterfaceConnection::TryCreateAsync(std::string packageName,
                                                                               CancellationToken token) {
    const Pointer connection = GetBound(packageName);
    if (!connection) co_return nullptr;
    co_await Until{[&] { return token.IsCancelled() || connection->GetState() != ConnectionState::None; }};
    co_return token.IsCancelled() || !connection->GetFileInterface() ? nullptr : connection;
}

std::vector<std::string> FileInterfaceConnection::GetOthersNames() { return Device::Get().FindFileServices(); }

std::vector<FileInterfaceConnection::Pointer> FileInterfaceConnection::GetOthers() {
    std::vector<Pointer> others;
    for (const std::string& name : GetOthersNames()) {
        if (name == Device::Get().GetPackage().identifier) continue;
        if (const Pointer connection = TryCreate(name))
            others.push_back(connection);
        else
            Debug::LogError("Failed to connect to:" + name);
    }
    return others;
}

void FileInterfaceConnection::Dispose() {
    _nativeObject = nullptr;  // nothing is heard any more
    _state = ConnectionState::NotConnected;
    if (_fileInterface) _fileInterface->Dispose();
}

AndroidCoreAppFileInterface* FileInterfaceConnection::GetFileInterface() const {
    return GetState() == ConnectionState::Connected ? _fileInterface.get() : nullptr;
}

void FileInterfaceConnection::Connected(std::shared_ptr<FileService> service) {
    _fileInterface = std::make_unique<AndroidCoreAppFileInterface>(_packageName, std::move(service));
    _state = ConnectionState::Connected;
}

void FileInterfaceConnection::End(EndEvent event) {
    _state = ConnectionState::NotConnected;
    if (_fileInterface) _fileInterface->Dispose();
    Tell(weak_from_this(), event);
}

/// The last owner may let go at any moment, and must not do so here, on the system's thread.
Task<> FileInterfaceConnection::Tell(std::weak_ptr<FileInterfaceConnection> connection, EndEvent event) {
    co_await OnMainThread{};
    if (const Pointer living = connection.lock()) ((*living).*event)();
}

}  // namespace Framework::Core::App
