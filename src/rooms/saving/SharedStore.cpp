#include "rooms/saving/SharedStore.h"

#include "engine/core/Guard.h"

namespace Framework::Core {
namespace {
constexpr std::chrono::seconds kPatienceWithStore(3);
}

void SharedStore::NoteThatRoomsAreWithheld(bool areUnreadable) {
    const auto now = std::chrono::steady_clock::now();
    if (!_waitsSince) _waitsSince = now;
    if (now - *_waitsSince < kPatienceWithStore) return;
    _waitsSince.reset();
    Guarded(nullptr, "A listener failed while the rooms can't be had", [&] { OnRoomsWithheld(areUnreadable); });
}

}  // namespace Framework::Core
