#include "framework/managers/MiniGameBase.h"

#include "framework/core/Debug.h"

namespace Framework::Core {

ManagerRunner* MiniGameBase::FindRunner() {
    if (!_managerRunner) _managerRunner = ManagerRunner::FindManagerRunner();
    return _managerRunner.Get();
}

void MiniGameBase::StartGame() {
    OnGameStart(GameName);
    IsPlaying = true;
    if (ManagerRunner* runner = FindRunner()) ++runner->RunningMiniGames;
}

void MiniGameBase::StopGame(int32_t score, int32_t highScore) {
    OnGameStop(score, highScore);
    IsPlaying = false;
    ManagerRunner* runner = FindRunner();
    if (!runner) return;
    if (runner->RunningMiniGames <= 0) {
        Debug::LogError("Trying to stop a MiniGame but RunningMiniGames <= 0 already. Something must have gone wrong.");
        runner->RunningMiniGames = 0;
    } else {
        --runner->RunningMiniGames;
    }
}

}  // namespace Framework::Core
