#pragma once

#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {

/// Something that foams when shampoo is held over it.
class IShampooInteractor {
public:
    virtual ~IShampooInteractor() = default;

    virtual bool CanApplyShampoo() = 0;
    /// With the foam of the bottle, or its own where that has none.
    virtual void PlayShampooParticles(ParticleSystemEntity* particleSystemEntity) = 0;
    /// At once, or little by little.
    virtual void StopShampooParticles(bool instant) = 0;
    /// Foam that dies away comes back.
    virtual void CancelStopShampooParticles() = 0;
};

}  // namespace Framework::Custom
