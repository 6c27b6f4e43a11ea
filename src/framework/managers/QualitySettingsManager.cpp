#include "framework/managers/QualitySettingsManager.h"

#include <SDL_video.h>

#include "engine/core/World.h"

namespace Framework::Core::Managers {

void QualitySettingsManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    World::Get().targetFrameRate = TargetFramerate;
    // A child who only watches touches nothing for a long time.
    SDL_DisableScreenSaver();
}

}  // namespace Framework::Core::Managers
