#pragma once

#include <vector>

#include "engine/animation/Animator.h"
#include "engine/core/World.h"

namespace Engine {

/// Moves all animated objects on, once a frame.
class AnimatorSystem : public FrameSystem {
public:
    AnimatorSystem() : FrameSystem({FramePhase::Animators}) {}
    void Join(Animator& animator) { _animators.push_back(&animator); }
    void Leave(Animator& animator);
    void Run(FramePhase phase) override;

private:
    std::vector<Animator*> _animators;  // none where one has left
    bool _hasEmpty = false;
};

}  // namespace Engine
