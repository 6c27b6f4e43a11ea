#pragma once

#include <vector>

#include "engine/core/World.h"

namespace Engine {

class ParticleSystem;

/// Moves all living particles on, once a frame.
class ParticleRunner : public FrameSystem {
public:
    ParticleRunner() : FrameSystem({FramePhase::Particles}) {}
    void Join(ParticleSystem& system);
    void Leave(ParticleSystem& system);
    void Run(FramePhase phase) override;

private:
    std::vector<ParticleSystem*> _systems;  // none where one has left
};

}  // namespace Engine
