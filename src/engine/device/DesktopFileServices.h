#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/device/FileService.h"
#include "engine/device/FileServiceHost.h"

namespace Engine {

/// Apps of a desktop device that share their files. They are programs of their own, or parts of a test, and find each
/// other in a folder.
class DesktopFileServices {
public:
    explicit DesktopFileServices(std::string folder) : _folder(std::move(folder)) {}

    /// Shares a folder in the name of an app. Without a folder the app answers, but gives no service.
    void Start(const std::string& package, const std::string& folder);
    /// Whoever is bound hears of it, as when the app's process ends.
    void End(const std::string& package) { _hosts.erase(package); }

    std::vector<std::string> GetPackages() const;
    /// None where no such app runs.
    std::unique_ptr<ServiceBinding> Bind(const std::string& package, ServiceListener& listener) const;

private:
    std::string _folder;
    std::map<std::string, std::unique_ptr<FileServiceHost>> _hosts;
};

}  // namespace Engine
