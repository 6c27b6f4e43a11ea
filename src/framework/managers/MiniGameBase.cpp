#include "framework/managers/MiniGameBase.h"

#include <algorithm>

#include "framework/core/Debug.h"

namespace Framework::Core {

ManagerRunner* MiniGameBase::FindRunner() {
    if (!_managerRunner) _managerRunner = ManagerRunner::FindManagerRunner();
    return _managerRunner.Get();
}

void MiniGameBase::StartGame() {
    OnGameStart(GameName);
    IsPlaying = true;
    ManagerRunner* runner = FindRunner();
    if (!runner) return;
    ++runner->RunningMiniGames;
    ++_runs;
}

void MiniGameBase::StopGame(int32_t score, int32_t highScore) {
    OnGameStop(score, highScore);
    IsPlaying = false;
    _runs = std::max(_runs - 1, 0);
    ManagerRunner* runner = FindRunner();
    if (!runner) return;
    if (runner->RunningMiniGames <= 0) {
        Debug::LogError("Trying to stop a MiniGame but RunningMiniGames <= 0 already. Something must have gone wrong.");
        runner->RunningMiniGames = 0;
    } else {
        --runner->RunningMiniGames;
    }
}

void MiniGameBase::OnDestroy() {
    if (_managerRunner) _managerRunner->RunningMiniGames = std::max(_managerRunner->RunningMiniGames - _runs, 0);
}

}  // namespace Framework::Core
