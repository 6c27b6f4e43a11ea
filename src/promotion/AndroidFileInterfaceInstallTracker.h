#pragma once

#include "app/hub/FileInterfaceConnection.h"
#include "promotion/IInstallTracker.h"

namespace Services {

/// The app that is left writes an entry among the files that it shares; the other one finds it there when it starts, and
/// takes it away.
class AndroidFileInterfaceInstallTracker : public IInstallTracker,
                                           public std::enable_shared_from_this<AndroidFileInterfaceInstallTracker> {
public:
    static constexpr const char* FolderName = "CrossPromoInstallTracker";
    /// How long all the other apps may take together.
    static inline int CancelationTokenWaitMiliseconds = 15000;

    /// Begins to connect to this app's own files.
    AndroidFileInterfaceInstallTracker();

    /// Replaces the last entry for the same app.
    Task<> AddInstallTrackEntry(InstallTrackEntry entry) override;
    Task<std::optional<InstallTrackEntry>> TryGetInstallTrackEntry() override;

private:
    using Connection = Framework::Core::App::FileInterfaceConnection;
    struct Search;
    static Task<> Look(std::shared_ptr<Search> search, std::string package);

    std::string _appIdentifier;
    Task<Connection::Pointer> _connectTask;
};

}  // namespace Services
