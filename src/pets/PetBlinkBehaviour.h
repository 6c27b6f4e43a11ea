#pragma once

#include "pets/PetBehaviour.h"

namespace Framework::Custom {

/// Shuts its eyes for a moment, now and then.
class PetBlinkBehaviour : public PetBehaviour, public IPetBlinkBehaviour {
public:
    // Seconds.
    static constexpr float BLINK_TIME_MIN = 0.1f, BLINK_TIME_MAX = 0.3f;
    static constexpr float BLINK_PAUSE_MIN = 2, BLINK_PAUSE_MAX = 6;

    explicit PetBlinkBehaviour(PetBase& pet) : PetBehaviour(pet) {}

    void StartBlinking() override;
    /// The eyes stay as they are.
    void StopBlinking() override;
    bool IsExecuting() const override { return _isExecuting; }

private:
    Routine Blink();

    bool _isExecuting = false;
    RoutineHandle _blinking;
};

}  // namespace Framework::Custom
