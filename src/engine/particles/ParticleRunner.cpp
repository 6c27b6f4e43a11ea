/*
 * Keeps the systems that need moving and advances each by the frame's time. A departing system
 * leaves a null behind, so that indices hold until Run erases the nulls at its end.
 */
#include "engine/particles/ParticleRunner.h"

#include <algorithm>

#include "engine/core/Guard.h"
#include "engine/particles/ParticleSystem.h"

namespace Engine {

void ParticleRunner::Join(ParticleSystem& system) {
    if (!std::exchange(system._isListed, true)) _systems.push_back(&system);
}

void ParticleRunner::Leave(ParticleSystem& system) {
    // Only emptied: the list may be being walked.
    if (std::exchange(system._isListed, false)) std::ranges::replace(_systems, &system, nullptr);
}

void ParticleRunner::Run(FramePhase) {
    const float seconds = World::Get().clock.delta;
    // Systems that join during the walk wait for the next run, since the count is taken
    // beforehand.
    for (size_t i = 0, count = _systems.size(); i < count; ++i) {
        bool goesOn = false;
        if (ParticleSystem* system = _systems[i])
            Guarded(system, "Particles failed", [&] { goesOn = system->Advance(seconds); });
        if (_systems[i] && !goesOn) Leave(*_systems[i]);
    }
    std::erase(_systems, nullptr);
}

}  // namespace Engine
