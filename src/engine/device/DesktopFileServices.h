#pragma once

#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/device/FileService.h"

namespace Engine {

/// Apps of a desktop device that share their files: each is a folder. They answer from a thread of their own, as those
/// of a tablet do.
class DesktopFileServices {
public:
    ~DesktopFileServices();

    /// Without a folder it answers, but gives no service.
    void Start(const std::string& package, const std::string& folder);
    /// The app's process ends, and whoever is bound hears of it.
    void End(const std::string& package);

    std::vector<std::string> GetPackages() const;
    /// None where no such app runs.
    std::unique_ptr<ServiceBinding> Bind(const std::string& package, ServiceListener& listener);

private:
    class Binding;
    mutable std::mutex _lock;
    std::map<std::string, std::string> _folders;
    std::vector<Binding*> _bindings;
};

}  // namespace Engine
