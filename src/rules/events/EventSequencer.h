#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Actions {

/// Plays a list of steps: each waits, tells its events, waits again, and leads to the next one or elsewhere. One that
/// was playing when the room was left goes on with its present step.
class EventSequencer final : public Behaviour {
public:
    /// What comes behind the last step. The numbers are stored.
    enum class EndBehaviour { Stop = 0, RewindAndStop = 1, RewindAndPlay = 2 };

    struct RECORD Module {
        /// Where a step leads. The numbers are stored.
        enum class EndBehaviour {
            Next = 0,
            Shift = 1,  // so many steps on, or back
            Jump = 2,   // to that one
            Stop = 3
        };

        /// Otherwise it tells nothing and doesn't wait.
        bool enabled = true;
        FrameworkEvent events;
        Event<> onEvents;
        EndBehaviour endBehaviour = EndBehaviour::Next;
        int32_t endValue = 0;
        // Seconds; drawn between the two where the second is larger.
        float startDelay = 0, startDelay2 = 0;
        float endDelay = 0, endDelay2 = 0;
    };

    /// The step to play, and the one that was finished last.
    int32_t current = 0;
    int32_t last = -1;
    std::vector<Module> modules;
    EndBehaviour endBehaviour = EndBehaviour::Stop;
    bool isPlaying = false;
    /// How long the present wait has lasted.
    float timer = 0;

    /// With `rewind` it begins anew where it stands at the last step.
    WIRED void Play(bool rewind);
    WIRED void Stop(bool rewind);
    WIRED void RewindAndPlay();
    WIRED void RewindAndStop();
    WIRED void Rewind() { current = 0; }
    WIRED void GoTo(int32_t index) { current = index; }
    WIRED void ResetTimer() { timer = 0; }

    void OnStart() override;

private:
    Routine PlaySteps();
    /// Brings the place into the list, as the end behaviour says. It may end the play.
    void SelectStep();
    /// Goes on as the step says that was played, wherever its event has led meanwhile.
    void Advance(const Module& step);

    RoutineHandle _routine;
};

}  // namespace Framework::Actions
