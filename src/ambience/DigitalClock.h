#pragma once

#include "engine/text/TextMesh.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Shows what time it is, from 00:00 to 23:59. A tap may hide the figures.
class DigitalClock : public Behaviour {
public:
    Ref<TextMesh> clockText;
    /// Seconds from one look at the time to the next.
    int32_t updateTimeAfter = 60;

    WIRED void StartUpdateTime();
    WIRED void StopUpdateTime() { CancelCalls(&DigitalClock::UpdateTime); }
    WIRED void ShowTime() { SetShown(true); }
    WIRED void HideTime() { SetShown(false); }
    WIRED void ShowHideTime();

    void OnStart() override { StartUpdateTime(); }

private:
    void UpdateTime();
    void SetShown(bool isShown);
};

}  // namespace Framework::Custom
