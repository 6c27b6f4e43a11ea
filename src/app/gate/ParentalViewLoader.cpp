/*
 * Owns the gate's system and makes it from the provider on first use.
 */
#include "app/gate/ParentalViewLoader.h"

namespace Framework::Custom {

const std::shared_ptr<ParentalViewSystem>& ParentalViewLoader::GetSystem() {
    if (!_system) _system = std::make_shared<ParentalViewSystem>(_prefabProvider);
    return _system;
}

void ParentalViewLoader::OnDestroy() {
    // Without a cancel, a gate already on screen keeps waiting for its answer.
    if (_system) _system->Dispose(false);
}

}  // namespace Framework::Custom
