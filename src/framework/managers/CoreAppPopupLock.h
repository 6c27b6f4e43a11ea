#pragma once

#include "engine/core/Event.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// Holds the managers still while the link to the hub app is being looked at again. Whoever handles that link sets and
/// releases it.
class CoreAppPopupLock {
public:
    static inline bool waitForCoreAppPopup = false;
    /// Raised right after the lock was released.
    static inline Event<> OnFocusUnlocked;
    /// A popup about the hub app was closed, or nobody needs one any more: what it kept waiting goes on.
    static inline Event<> PopUpDisappeared;
};

}  // namespace Framework::Core
