#include "engine/animation/AnimatorSystem.h"

#include <algorithm>

#include "engine/core/Guard.h"

namespace Engine {

void AnimatorSystem::Leave(Animator& animator) {
    // Only emptied: marks may switch animators off while the list is being walked.
    std::ranges::replace(_animators, &animator, nullptr);
    _hasEmpty = true;
}

void AnimatorSystem::Run(FramePhase) {
    if (std::exchange(_hasEmpty, false)) std::erase(_animators, nullptr);
    const Clock& clock = World::Get().clock;
    for (size_t i = 0, count = _animators.size(); i < count; ++i) {
        Animator* animator = _animators[i];
        if (!animator || animator->_isSettled) continue;
        const float passed =
            animator->updateMode == AnimatorUpdateMode::UnscaledTime ? clock.unscaledDelta : clock.delta;
        Guarded(animator, "An animation failed", [&] { animator->Advance(passed * animator->speed); });
    }
}

}  // namespace Engine
