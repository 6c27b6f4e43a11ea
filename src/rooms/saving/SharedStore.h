#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// What the rooms tell those who look after the store that holds them: it may be another app's.
class SharedStore {
public:
    /// Runs before anything is read, with the names of the folder that the apps share and of the common save in it: an
    /// app that begins with nothing may take over what others have.
    static inline std::function<void(const std::string& folder, const std::string& save)> prepare;

    /// For seconds now, or at a door that therefore stays shut, the rooms can't be had, though this app is in front. True:
    /// they can't be read. Otherwise another app has them, or nobody answers.
    static inline Event<bool> OnRoomsWithheld;
    static void NoteThatRoomsAreWithheld(bool areUnreadable);
    static void NoteThatRoomsAreThere() { _waitsSince.reset(); }

private:
    static inline std::optional<std::chrono::steady_clock::time_point> _waitsSince;
};

}  // namespace Framework::Core
