#pragma once

#include "framework/managers/ManagerRunner.h"

namespace Framework::Core {

/// A small game that is played inside a room. While one runs, others hold back: no gift interrupts it.
class MiniGameBase : public Behaviour {
public:
    std::string GameName;
    bool IsPlaying = false;

    /// Tells the game's name.
    Event<std::string> OnGameStart;
    /// Tells the score and the highest one so far.
    Event<int32_t, int32_t> OnGameStop;

    WIRED virtual void StartGame();
    WIRED virtual void StopGame(int32_t score, int32_t highScore);

    /// A game that ends with its room runs no longer. Derived classes that override this call it.
    void OnDestroy() override;

private:
    ManagerRunner* FindRunner();

    int32_t _runs = 0;  // counted, and not stopped yet

    Ref<ManagerRunner> _managerRunner;
};

}  // namespace Framework::Core
