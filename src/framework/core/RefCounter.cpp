/*
 * Counts the handles that are held: taking one raises the count, disposing of it lowers the count,
 * and listeners hear of both.
 */
#include "framework/core/RefCounter.h"

#include "engine/core/Guard.h"

namespace Framework::Utility {

RefCounter::Handle RefCounter::GetHandle() {
    Handle handle(_self);
    Change(+1);
    return handle;
}

void RefCounter::Change(int difference) {
    _refCount += difference;
    // Handles end in destructors, which no error may leave.
    Guarded(nullptr, "A handler of CountChanged failed", [this] { CountChanged(this, _refCount); });
}

RefCounter::Handle& RefCounter::Handle::operator=(Handle&& other) noexcept {
    if (this != &other) {
        Dispose();
        _machine = std::exchange(other._machine, {});
    }
    return *this;
}

void RefCounter::Handle::Dispose() {
    // The handle is emptied before the change, so a second call finds nothing to lock. The lock
    // also fails once the counter has gone with its shared pointer.
    if (const auto machine = std::exchange(_machine, {}).lock()) (*machine)->Change(-1);
}

}  // namespace Framework::Utility
